namespace Tolva2.Match;

/// <summary>Makes characters faster but less agile on their own land, and slower on the land of others.</summary>
public sealed class PaintResistanceController : IService
{
    public void OnServiceInitialize()
    {
        if (FeatureManager.Configuration.PaintResistance.Config.IsEnabled)
            EventBus.PlayerSpawned += static player =>
                player.Object.Add(new PaintResistance { Player = player });
    }
}

/// <summary>Changes the speed of one character when it enters or leaves land.</summary>
public sealed class PaintResistance : Component
{
    const float MinTurningFactor = 0.5f;

    readonly SpeedChange _ownLandSpeedChange = new();
    readonly SpeedChange _foreignLandSpeedChange = new();

    public required PlayerBase Player { get; init; }

    static PaintResistanceConfig Config => FeatureManager.Configuration.PaintResistance.Config;

    protected override void OnCreated()
    {
        Player.EnteredZone += OnEnteredZone;
        Player.ExitedZone += OnExitedZone;
    }

    /// <summary>
    /// Asks each time whether the feature is unlocked, because bots enter the arena before the match that unlocks it.
    /// </summary>
    void OnEnteredZone(IPlayer player, bool isOwn)
    {
        if (!FeatureManager.Configuration.PaintResistance.IsEnabled)
            return;
        if (isOwn)
            SpeedUpOnOwnLand();
        else
            _foreignLandSpeedChange.Begin(
                Player.SpeedModel,
                Player.IsLocalPlayer
                    ? Config.PlayerSpeedDecreaseInTerritory
                    : Config.BotSpeedDecreaseInTerritory,
                Config.SpeedSmoothDuration
            );
    }

    void OnExitedZone(IPlayer player, bool isOwn)
    {
        if (isOwn)
            _ownLandSpeedChange.End(Config.SpeedSmoothDuration);
        else if (!Player.IsInEnemyZone)
            _foreignLandSpeedChange.End(Config.SpeedSmoothDuration);
    }

    void SpeedUpOnOwnLand()
    {
        var factor = Player.IsLocalPlayer
            ? Config.PlayerSpeedIncreaseInOwnTerritory
            : Config.BotSpeedIncreaseInOwnTerritory;
        _ownLandSpeedChange.Begin(
            Player.SpeedModel,
            factor,
            Config.SpeedSmoothDuration,
            turningFactor: Math.Clamp(2 - factor, MinTurningFactor, 1)
        );
    }
}
