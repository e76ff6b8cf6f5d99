using Tolva2.Characters;
using Tolva2.Match;

namespace Tolva2.Powers;

/// <summary>Gives a character in the match the powers of its hero, charges them and activates them.</summary>
public sealed class CharacterController : Component
{
    readonly CachedService<PowerOwnersRegistry> _match = new();

    PowerUIProgressView? _gauge;

    public required PlayerBase Player { get; init; }

    /// <summary>Hero that is played, or null if the character has no powers.</summary>
    public ICharacterModel? CharacterModel { get; private set; }

    public PowersController PowerController { get; private set; } = new(new());

    public IPowersCharger? PowersCharger { get; private set; }

    public IPowersTrigger? PowersTrigger { get; private set; }

    /// <summary>Colour of all effects: that of the character's land, to show whose powers they are.</summary>
    public Colour MainColor => Player.LandColour;

    /// <summary>Parent of the effects around the character. It moves and hides with the character.</summary>
    public SceneObject EffectsContainer { get; private set; } = null!;

    public bool IsInitialized => CharacterModel is not null;

    public CharacterConfig Config => CharacterModel?.Config ?? new();

    /// <summary>Adds a power. Does nothing if the character already has it, or plays without powers.</summary>
    public void AddPower(PowerType type, int level)
    {
        if (!IsInitialized)
            return;
        if (PowerController.HasPower(type))
        {
            Log.Warning($"CharacterController: Player {Player.Name} already has power {type}");
            return;
        }
        try
        {
            if (PowersFactory.CreatePower(this, type, level) is { } power)
                PowerController.AddPower(power);
        }
        catch (Exception fault)
        {
            Log.Error($"The power {type} cannot start. {Player.Name} plays without it", fault);
        }
    }

    public void ChargePowersInstantly()
    {
        if (IsInitialized)
            PowerController.SetPowersCharge(1);
    }

    /// <summary>Makes the powers charge faster from now on: twice as fast with a multiplier of 2.</summary>
    public void MultiplyPowersCharge(float multiplier) => PowersCharger?.Multiplier *= multiplier;

    protected override void OnCreated()
    {
        Player.CharacterChosen += SetCharacter;
        Player.Revive += OnRevive;
        Player.Respawned += OnRespawned;
        Player.Hidden += isHidden => EffectsContainer.AliveOrNull()?.IsActive = !isHidden;
        EventBus.BonusGameplayStartEnd += OnBonusGameStartedOrEnded;
    }

    protected override void OnUpdate()
    {
        // Clock.Delta is 0 while the game stands still, as in the settings. Keys pressed then are not meant for the powers.
        if (!IsInitialized || Player.IsMatchPaused || Clock.Delta <= 0)
            return;
        var wasCharged = PowerController.IsCharged;
        PowersCharger!.Update();
        if (!wasCharged && PowerController.IsCharged)
            PowerController.OnChargeComplete();
        if (PowerController.IsCharged && PowersTrigger!.IsActivated())
            UsePowers();
        else
            PowerController.Update();
        Player.HasRecentlyUsedPower = PowerController.HasRecentlyUsedPower;
        _gauge ??= ShowPowerGauge();
    }

    protected override void OnDestroyed()
    {
        EventBus.BonusGameplayStartEnd -= OnBonusGameStartedOrEnded;
        ClearCharacter();
    }

    /// <summary>Switches to another hero and its powers. Null or a classic skin (not a hero) means no powers.</summary>
    public void SetCharacter(ICharacterModel? character)
    {
        ClearCharacter();
        if (Player.IsLocalPlayer)
            GameplayTrackingHelper.LocalPlayerCharacterPowersUsedCount = 0;
        if (character is null or { IsLegacy: true })
            return;
        CharacterModel = character;
        EffectsContainer = new("Powers", Player.Object);
        PowerController = new(character.Config);
        EffectsContainer.Add(new PowersVFXController(this));
        foreach (var (type, level) in GetInitialPowers(character))
            if (PowersFactory.Types.Contains(type))
                AddPower(type, level);
        PowersCharger = PowerOwnersRegistry.CreateCharger(this);
        PowersTrigger = PowerOwnersRegistry.CreateTrigger(this);
        _match.Get().Add(this);
    }

    /// <summary>Returns the powers that the hero has at its level. Testers can choose other powers for the player.</summary>
    IEnumerable<(PowerType Type, int Level)> GetInitialPowers(ICharacterModel character) =>
        Player.IsLocalPlayer && CharactersManager.IsDebugPowersEnabled
            ? CharactersManager
                .DebugPowers.Where(type => type != PowerType.None)
                .Select(type => (type, character.Level))
            : character
                .PowerModels.Where(power => power.Level > 0)
                .Select(power => (power.Type, power.Level));

    void ClearCharacter()
    {
        if (!IsInitialized)
            return;
        _match.Get().Remove(this);
        CharacterModel = null;
        PowersCharger?.Dispose();
        PowersTrigger?.Dispose();
        PowerController.ClearPowers();
        EffectsContainer.Destroy();
        _gauge.AliveOrNull()?.Follow(null);
        _gauge = null;
    }

    /// <summary>Shows the gauge above the character, and returns it. Returns null if no gauge can be shown now.</summary>
    PowerUIProgressView? ShowPowerGauge()
    {
        if (Config.Class == CharacterClassType.None)
            return null;
        var gauge = Player.UIContainer?.GetOrCreateElement<PowerUIProgressView>(
            PowerUIProgressView.PoolKey
        );
        gauge?.Follow(this);
        return gauge;
    }

    void UsePowers()
    {
        PowerController.Activate();
        PowersCharger!.Reset();
        if (!Player.IsLocalPlayer)
            return;
        GameplayTrackingHelper.LocalPlayerCharacterPowersUsedCount++;
        EventBus.FirePowersActivated(
            CharacterModel as CharacterModel,
            PowerController.ActivePowers.Count
        );
    }

    void OnRevive(IPlayer player, IPlayer? killer) => PowerController.Pause(true);

    void OnRespawned() => PowerController.Pause(false);

    /// <summary>Removes the powers when a bonus game (the round for prizes after a victory) starts.</summary>
    void OnBonusGameStartedOrEnded(bool isStarting)
    {
        if (!isStarting || !IsInitialized)
            return;
        Player.SetFinished();
        ClearCharacter();
    }
}
