using Tolva2.Match;

namespace Tolva2.ArenaItems;

/// <summary>Wave that spreads from a tower and affects each character it touches once. Subclasses define the effect.</summary>
public abstract class Wave(Player user, WaveConfiguration configuration)
    : ExpandingWaveView(user, configuration.WaveRadius, SecondsToGrow)
{
    const float SecondsToGrow = 0.6f;

    readonly HashSet<Player> _playersEffected = [];

    protected Player TowerUser => (Player)Owner;

    /// <summary>Sends a wave out of a tower. The wave can also add or remove land within its radius.</summary>
    /// <param name="effectSeconds">How long a character stays affected after the wave has touched it.</param>
    public static void SpawnWave(
        TowerType tower,
        Player user,
        Vector3 centre,
        Colour colour,
        WaveConfiguration configuration,
        float effectSeconds
    )
    {
        Wave wave = tower switch
        {
            TowerType.FreezeTower => new FreezerWave(user, configuration, effectSeconds),
            TowerType.FireTower => new FireWave(user, configuration),
            _ => new ColorPumpWave(user, configuration, effectSeconds),
        };
        new SceneObject("Wave").Add(wave);
        wave.StartSpreading(centre, colour);
        if (configuration.UseCutZone)
            ZoneUtilities.CutCircleZone(user, wave.Object, configuration.WaveRadius);
        if (configuration.UseDrawZone)
            ZoneUtilities.CreateCircleZone(
                user,
                wave.Object,
                configuration.WaveRadius,
                updatePercent: true,
                killPlayersInsideCreatedZone: false
            );
    }

    protected abstract void OnPlayerEffected(Player player, bool isTrail);

    protected override void OnFadedOut() => Object.Destroy();

    protected override void OnContactBegan(Collider own, Collider other)
    {
        if (!configuration.UseCustomPlayerEffect)
            return;
        var trail = configuration.UseCustomPlayerEffectOnTrailCollision
            ? other.Get<TrailCollider>()
            : null;
        var player = other.Get<Player>() ?? trail?.Owner as Player;
        if (player is { CanBeHurt: true } && player != Owner && _playersEffected.Add(player))
            OnPlayerEffected(player, isTrail: trail is not null);
    }
}
