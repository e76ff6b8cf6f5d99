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
        PumpStrokeRadii = [.. settings.Waves.Select(wave => wave.WaveRadius)];
        SecondsPerPumpStroke = SecondsBeforeWave;
    }

    protected override Colour? FixedColour =>
        _type switch
        {
            TowerType.FreezeTower => Ice,
            TowerType.FireTower => Fire,
            _ => (Colour?)null,
        };

    protected override string ActivationSoundName => _settings.ActivationSoundName;

    public static Template MakeTowerTemplate(TowerType type, TowerSettings settings) =>
        MakePumpTemplate(() => new Tower(type, settings), type);

    protected override void OnStart()
    {
        base.OnStart();
        ReachPreview.Setup(FixedColour ?? CurrentGameMode?.MainPlayer?.LandColour ?? Colour.White);
        ReachPreview.SetScale(_settings.EffectRadius);
    }

    protected override bool CanBeUsedBy(Player player) =>
        player.IsLocalPlayer || _settings.IsUseableByOpponents;

    protected override void TrackPumpUse(Player player)
    {
        if (player.IsLocalPlayer)
            TrackingHelper.TrackTowerUse(
                _type,
                player.ZonePercent,
                ServiceController.Get<ZoneManager>().PlayersLeft() - 1,
                CurrentGameMode?.MatchDurationInSeconds ?? 0
            );
        base.TrackPumpUse(player);
    }

    protected override void ApplyPumpStroke(Player player, int strokeIndex)
    {
        if (strokeIndex == 0 && _settings.SafeZoneRadius > 0)
            ZoneUtilities.CreateCircleZone(
                player,
                Object,
                _settings.SafeZoneRadius,
                updatePercent: false,
                killPlayersInsideCreatedZone: false
            );
        Wave.SpawnWave(
            _type,
            player,
            Position,
            FixedColour ?? player.LandColour,
            _settings.Waves[strokeIndex],
            _settings.EffectDuration
        );
    }
}
