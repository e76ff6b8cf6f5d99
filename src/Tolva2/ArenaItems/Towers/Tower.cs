using Tolva2.Match;
using Tolva2.Sdk;

namespace Tolva2.ArenaItems;

/// <summary>Building that sends out waves. They win land for the character hiding inside, or freeze or kill others.</summary>
public sealed class Tower : GenericColorPumpItem<Player>
{
    const float SecondsBeforeWave = 0.8f;

    static readonly Colour Ice = "#62CDF5";
    static readonly Colour Fire = "#FF6A2B";

    readonly TowerType _type;
    readonly TowerSettings _settings;

    Tower(TowerType type, TowerSettings settings)
    {
        (_type, _settings) = (type, settings);
        PaintedRadii = [.. settings.Waves.Select(wave => wave.WaveRadius)];
        PumpSeconds = SecondsBeforeWave;
    }

    protected override Colour? OwnColour =>
        _type switch
        {
            TowerType.FreezeTower => Ice,
            TowerType.FireTower => Fire,
            _ => (Colour?)null,
        };

    protected override string Sound => _settings.ActivationSoundName;

    public static Template TemplateOf(TowerType type, TowerSettings settings) =>
        TemplateOf(() => new Tower(type, settings), type);

    protected override void OnStart()
    {
        base.OnStart();
        Preview.Setup(OwnColour ?? Mode?.MainPlayer?.LandColour ?? Colour.White);
        Preview.SetScale(_settings.EffectRadius);
    }

    protected override bool Admits(Player player) =>
        player.IsLocalPlayer || _settings.IsUseableByOpponents;

    protected override void Report(Player player)
    {
        if (player.IsLocalPlayer)
            TrackingHelper.TrackTowerUse(
                _type,
                player.ZonePercent,
                ServiceController.Get<ZoneManager>().PlayersLeft() - 1,
                Mode?.MatchDurationInSeconds ?? 0
            );
        base.Report(player);
    }

    protected override void Act(Player player, int stroke)
    {
        if (stroke == 0 && _settings.SafeZoneRadius > 0)
            ZoneUtilities.CreateCircleZone(
                player,
                Object,
                _settings.SafeZoneRadius,
                updatePercent: false,
                killPlayersInsideCreatedZone: false
            );
        Wave.Send(
            _type,
            player,
            Position,
            OwnColour ?? player.LandColour,
            _settings.Waves[stroke],
            _settings.EffectDuration
        );
    }
}
