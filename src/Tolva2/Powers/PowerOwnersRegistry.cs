using Tolva2.Match;

namespace Tolva2.Powers;

/// <summary>How the player's powers are charged. Bots always use <see cref="Time"/>.</summary>
public enum PowersChargerType
{
    Time = 0,
    Territory = 1,
    OutsideTerritory = 2,
    Orbs = 3,
}

/// <summary>How the player activates charged powers. Bots always use <see cref="Auto"/>.</summary>
public enum PowersTriggerType
{
    Release = 0,
    DoubleTap = 1,
    Auto = 2,
}

/// <summary>Lists the characters in the match that have powers, and sets up how their powers charge and start.</summary>
public sealed class PowerOwnersRegistry : IService
{
    /// <summary>
    /// Charge of the player's powers. It is kept here because a revive after losing all land creates a new character.
    /// </summary>
    (float Multiplier, bool IsCharged) _localPlayerCharge = (1, false);

    public List<CharacterController> Controllers { get; } = [];

    /// <summary>All shielded areas of the match, even those whose wall is not up now.</summary>
    public List<ShieldedAreaView> ShieldedAreas { get; } = [];

    public CharacterController? LocalPlayerCharacter =>
        Controllers.Find(character => character.Player.IsLocalPlayer);

    static CharacterPowersConfig Config => FeatureManager.Configuration.CharacterPowers.Config;

    public void OnServiceInitialize()
    {
        if (!Config.IsEnabled)
            return;
        EventBus.PlayerSpawned += static player =>
            player.Object.Add(new CharacterController { Player = player });
        EventBus.GameStartedAllModes += _ => _localPlayerCharge = (1, false);
        var breakTimePickup = BreakTimePickup.MakeSpawnee();
        EventBus.GameModeLoaded += _ =>
            ServiceController.TryGet<SpawnManager>()?.RegisterSpawnee(breakTimePickup);
    }

    /// <summary>Makes the player's powers charge faster for this match. With fullCharge, they are also ready at once.</summary>
    public void MultiplyPowersCharge(float multiplier, bool fullCharge)
    {
        if (LocalPlayerCharacter is not { } own)
            return;
        own.MultiplyPowersCharge(multiplier);
        if (fullCharge)
            own.ChargePowersInstantly();
    }

    public void Add(CharacterController character)
    {
        Controllers.Add(character);
        if (!character.Player.IsLocalPlayer)
            return;
        character.MultiplyPowersCharge(_localPlayerCharge.Multiplier);
        if (_localPlayerCharge.IsCharged)
            character.ChargePowersInstantly();
    }

    public void Remove(CharacterController character)
    {
        Controllers.Remove(character);
        if (character.Player.IsLocalPlayer)
            _localPlayerCharge = (
                character.PowersCharger!.Multiplier,
                character.PowerController.IsCharged
            );
    }

    /// <summary>Makes the charger that is configured for the player. Powers of bots always charge with time.</summary>
    public static IPowersCharger CreateCharger(CharacterController character) =>
        GetConfiguredOption(character, PowersChargerType.Time, Config.PowersChargerType) switch
        {
            PowersChargerType.Territory => new TerritoryPowersCharger(character),
            PowersChargerType.OutsideTerritory => new OutsideTerritoryPowersCharger(character),
            PowersChargerType.Orbs => new OrbPowersCharger(character),
            _ => new TimePowersCharger(character),
        };

    public static IPowersTrigger CreateTrigger(CharacterController character) =>
        GetConfiguredOption(character, PowersTriggerType.Auto, Config.PowersTriggerType) switch
        {
            PowersTriggerType.Release => new ReleaseTrigger(character.Player),
            PowersTriggerType.DoubleTap => new DoubleTapTrigger(character.Player),
            _ => new AutoTrigger(character),
        };

    static T GetConfiguredOption<T>(
        CharacterController character,
        T botOption,
        int localPlayerOption
    )
        where T : struct, Enum =>
        character.Player.IsLocalPlayer
            ? Enum.GetValues<T>().GetClamped(localPlayerOption, botOption)
            : botOption;
}
