using Tolva2.ArenaItems;
using Tolva2.Characters;
using Tolva2.Geometry;
using Tolva2.Match;
using Tolva2.Powers;

namespace Tolva2.Stage;

/// <summary>Match in which the player can try any power, with bots placed so that the power affects them.</summary>
static class PowerTestMatch
{
    const int MaxLevel = 18;
    const float PreviewSeconds = 0.3f;

    /// <summary>Seconds from the release of a power to its screenshot. By then, the player has run out of their land.</summary>
    const float DefaultScreenshotDelay = 0.8f;
    const float PlayerLandRadius = 5;

    /// <summary>Distance in world units from the centre of the player's land to the point where the player starts.</summary>
    const float StartDistance = 3;
    const int ScreenshotsPerSequence = 8;
    const float SecondsBetweenScreenshots = 0.3f;
    const string MovementLock = "stage";

    /// <summary>Land of each bot, and its position in the screenshot, relative to the centre of the player's land.</summary>
    static readonly (Vector2 Land, float Radius, Vector2 Owner)[] Neighbours =
    [
        (new(7, 12), 3.5f, new(3, 8)),
        (new(-7, 8), 3, new(-7, 8)),
        (new(-4, 17), 3, new(-4, 17)),
        (new(8, 1), 2.5f, new(8, 1)),
    ];

    /// <summary>Positions of keys for powers that find or attract them, relative to the centre of the player's land.</summary>
    static readonly Vector2[] Keys = [new(-6, 13), new(5, 5), new(7, 17), new(-22, 4)];

    static readonly (PowerType Power, Vector2 Place)[] GroupScreenshotPowers =
    [
        (PowerType.PaintCircle, new(0, 5)),
        (PowerType.ElectricField, new(7, 12)),
        (PowerType.FlameThrower, new(-7, 9)),
        (PowerType.PaintThrow, new(-5, -6)),
        (PowerType.ShieldedArea, new(-3, 17)),
        (PowerType.ShockField, new(8, 1)),
        (PowerType.PaintMines, new(5, -8)),
    ];

    /// <summary>Seconds from release to screenshot for powers that look best earlier or later than most.</summary>
    static readonly Dictionary<PowerType, float> ScreenshotDelays = new()
    {
        [PowerType.FasterInPaintedTerritory] = 0.3f,
        [PowerType.FasterInNeutralTerritory] = 1.2f,
        [PowerType.InstantDash] = 0.1f,
        [PowerType.ShockWave] = 0.35f,
        [PowerType.ElectricTerrain] = 0.6f,
        [PowerType.MuddyTerrain] = 0.6f,
        [PowerType.TerritoryViscosity] = 0.6f,
        [PowerType.ElectricField] = 0.9f,
    };

    /// <summary>Powers that work only on the player's own land. The player runs through it for their screenshots.</summary>
    static readonly PowerType[] OwnLandPowers =
    [
        PowerType.FasterInPaintedTerritory,
        PowerType.ElectricTerrain,
        PowerType.MuddyTerrain,
        PowerType.TerritoryViscosity,
    ];

    /// <summary>
    /// Where the first bot must stand to be affected by these powers, relative to the centre of the player's land.
    /// </summary>
    static readonly Dictionary<PowerType, Vector2> FirstNeighbourPositions = new()
    {
        [PowerType.ElectricTerrain] = new(2, 3.4f),
        [PowerType.MuddyTerrain] = new(2, 3.4f),
        [PowerType.TerritoryViscosity] = new(2, 3.4f),
        [PowerType.ElectricField] = new(2.5f, 11),
        [PowerType.StaticElectricField] = new(3, 11),
        [PowerType.PaintCone] = new(1, 11),
        [PowerType.PaintHose] = new(0.5f, 16),
        [PowerType.PaintThrow] = new(0, 18),
        [PowerType.FlameThrower] = new(0.3f, 16),
        [PowerType.ShockField] = new(1.5f, 12),
    };

    /// <summary>Selects the player's hero by name, such as "cubby".</summary>
    public static void Select(string characterName)
    {
        var characters = ServiceController.Get<CharactersManager>();
        characters.SelectCharacter(
            characters.GetCharacterById($"{characterName.ToLowerInvariant()}_char")
                ?? throw new StageException($"There is no hero '{characterName}'")
        );
    }

    /// <summary>Replaces the player's powers by this one, fully charged.</summary>
    public static void GivePlayerChargedPower(string powerName, int level)
    {
        if (!Enum.TryParse<PowerType>(powerName, ignoreCase: true, out var type))
            throw new StageException(
                $"There is no power '{powerName}'. Powers: {string.Join(", ", PowersFactory.Types)}"
            );
        var own = GetPlayerController();
        own.PowerController.ClearPowers();
        own.AddPower(type, level);
        own.PowerController.SetPowersCharge(1);
        own.PowerController.OnChargeComplete();
    }

    /// <summary>Gives two random powers to each character that appears from now on, and releases them automatically.</summary>
    public static void GiveEverybodyRandomPowers()
    {
        FeatureManager.Configuration.CharacterPowers.Config.PowersTriggerType = (int)
            PowersTriggerType.Auto;
        CharacterPowersTutorialScreenView.SetSeenFlagTrue();
        PowerType[] types = [.. PowersFactory.Types];
        EventBus.PlayerSpawned += player =>
            player.CharacterChosen += _ =>
            {
                var character = player.Get<CharacterController>()!;
                character.SetCharacter(MakeDummyCharacter(player));
                var first = Dice.Game.Next(types.Length);
                var second = first + 1 + Dice.Game.Next(types.Length - 1);
                foreach (var power in new[] { first, second })
                    character.AddPower(
                        types[power % types.Length],
                        level: 1 + Dice.Game.Next(MaxLevel)
                    );
            };
    }

    static DummyCharacterModel MakeDummyCharacter(PlayerBase player) =>
        new(
            new() { CharacterId = "powerful", Class = CharacterClassType.Speed },
            new(),
            player.SkinModel!,
            Level: 1
        );

    /// <summary>Shows one power after another in the same place, and takes screenshots.</summary>
    /// <param name="powerNames">
    /// Powers to show, each in a sequence of screenshots. If empty, all powers get one screenshot each.
    /// </param>
    public static async Task SavePowerScreenshots(string folder, string[] powerNames)
    {
        Directory.CreateDirectory(folder);
        while (ServiceController.TryGet<ZoneManager>() is not { MainPlayer.IsStarted: true })
            await Wait.NextFrame;
        var zones = ServiceController.Get<ZoneManager>();
        zones.QuickSpawnsEndTime = float.PositiveInfinity;
        var centre = zones.MainPlayer!.Position.XY();
        foreach (var type in PowersFactory.Types)
        {
            if (
                powerNames.Length > 0
                && !powerNames.Contains($"{type}", StringComparer.OrdinalIgnoreCase)
            )
                continue;
            await PlaceCharactersAndChargePower(type, level: 1, centre);
            if (powerNames.Length > 0)
            {
                await SaveScreenshotSequence(Path.Combine(folder, $"{type}"));
                continue;
            }
            await Steps.PressKey(Key.Space);
            await Wait.Seconds(ScreenshotDelays.GetValueOrDefault(type, DefaultScreenshotDelay));
            await GameHost.TakeScreenshot(Path.Combine(folder, $"{type}.png"));
        }
        if (powerNames.Length == 0)
            await SaveScreenshotOfSimultaneousPowers(folder, zones, centre);
    }

    /// <summary>Places all characters where the effect of this power shows best, and charges it for the player.</summary>
    public static async Task PlaceCharactersAndChargePower(
        PowerType power,
        int level,
        Vector2 playerLandCentre
    )
    {
        var zones = ServiceController.Get<ZoneManager>();
        while (zones.GetNbPlayers(excludePlayer: true, excludePending: true) < Neighbours.Length)
            await Wait.NextFrame;
        PlaceCharacters(zones, playerLandCentre, power);
        SpawnKeyPickups(playerLandCentre);
        GivePlayerChargedPower($"{power}", level);
        await Wait.Seconds(PreviewSeconds);
    }

    /// <summary>Takes a screenshot of seven characters that use different powers at the same time.</summary>
    static async Task SaveScreenshotOfSimultaneousPowers(
        string folder,
        ZoneManager zones,
        Vector2 playerLandCentre
    )
    {
        FeatureManager.Configuration.LimitBots.Initialize(
            new()
            {
                LimitBots_Min = GroupScreenshotPowers.Length,
                LimitBots_Max = GroupScreenshotPowers.Length,
            }
        );
        while (
            zones.GetNbPlayers(excludePlayer: false, excludePending: true)
            < GroupScreenshotPowers.Length
        )
            await Wait.NextFrame;
        PlaceCharacters(zones, playerLandCentre, PowerType.PaintThrow);
        foreach (var (player, (power, place)) in zones.Players.ToArray().Zip(GroupScreenshotPowers))
        {
            player.SetInvincible(true);
            player.SetMovementEnabled(false, MovementLock);
            PlacePlayerWithLand(player, playerLandCentre + place, landRadius: 2);
            var character = player.Get<CharacterController>()!;
            character.SetCharacter(MakeDummyCharacter(player));
            character.AddPower(power, MaxLevel);
        }
        await Wait.Seconds(PreviewSeconds);
        foreach (var player in zones.Players.ToArray())
            player.Get<CharacterController>()!.PowerController.Activate();
        await Wait.Seconds(DefaultScreenshotDelay);
        await GameHost.TakeScreenshot(Path.Combine(folder, "Together.png"));
    }

    /// <summary>Takes a screenshot before the power is released, and several at equal intervals afterwards.</summary>
    static async Task SaveScreenshotSequence(string pathPrefix)
    {
        await GameHost.TakeScreenshot($"{pathPrefix} 0.png");
        await Steps.PressKey(Key.Space);
        for (var i = 1; i < ScreenshotsPerSequence; i++)
        {
            await Wait.Seconds(SecondsBetweenScreenshots);
            await GameHost.TakeScreenshot($"{pathPrefix} {i}.png");
        }
    }

    static CharacterController GetPlayerController()
    {
        var powers = ServiceController.Get<PowerOwnersRegistry>();
        if (!FeatureManager.Configuration.CharacterPowers.Config.IsEnabled)
            throw new StageException("The configuration switches powers off");
        if (powers.LocalPlayerCharacter is null)
            SelectDefaultCharacter();
        return powers.LocalPlayerCharacter
            ?? throw new StageException("The player is not in the arena yet");
    }

    /// <summary>Selects a hero, because a player with a classic skin has no powers.</summary>
    static void SelectDefaultCharacter()
    {
        Select("cubby");
        ServiceController.Get<ZoneManager>().MainPlayer?.ChooseCharacterAndSkin();
    }

    static void PlaceCharacters(ZoneManager zones, Vector2 playerLandCentre, PowerType power)
    {
        var player = zones.MainPlayer!;
        player.SetInvincible(true);
        Input.FeedStick(Vector2.UnitY);
        PlacePlayerWithLand(player, playerLandCentre, PlayerLandRadius);
        player.Position += new Vector3(
            0,
            OwnLandPowers.Contains(power) ? -StartDistance : StartDistance,
            0
        );
        // Setting the hero again removes the effects of the previous power.
        GetPlayerController().SetCharacter(player.Character);
        player.Object.DegreesAboutZ = 0;
        // Kills by the previous power have made the player faster.
        player.SpeedModel.AdditiveLinearSpeed = 0;
        var others = zones.Players.FindAll(other => other is { IsAI: true, IsDead: false });
        foreach (var other in others)
        {
            other.SetMovementEnabled(false, MovementLock);
            other.Get<CharacterController>()!.SetCharacter(null);
        }
        foreach (var (other, (land, radius, place)) in others.Zip(Neighbours))
        {
            var owner =
                other == others[0]
                    ? FirstNeighbourPositions.GetValueOrDefault(power, place)
                    : place;
            PlacePlayerWithLand(other, playerLandCentre + land, radius);
            other.MoveTo((playerLandCentre + owner).WithZ(0), DefaultScreenshotDelay);
        }
    }

    static void SpawnKeyPickups(Vector2 playerLandCentre)
    {
        foreach (var old in Scenes.FindComponents<KeyCollectable>())
            old.OnDespawn();
        foreach (var place in Keys)
            KeyCollectable.Template.Instantiate<KeyCollectable>().OnSpawn(playerLandCentre + place);
    }

    static void PlacePlayerWithLand(Player player, Vector2 position, float landRadius)
    {
        player.Position = position.WithZ(0);
        player.Trail.Clear();
        player.PlayerZone!.GenerateZoneMesh(
            Circles.MakeOutline(position, landRadius),
            checkOverflow: false
        );
    }
}
