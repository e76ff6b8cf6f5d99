using Tolva2.Match;

namespace Tolva2.BattleRoyale;

/// <summary>Gives each character of a battle royale its own start position, on one of three rings.</summary>
public sealed class BattleRoyaleZoneManager : ZoneManager
{
    const int RingCount = 3;
    const float OuterRingBorderDistance = 20;
    const float RingSpacing = 30;

    static readonly Template Character = PlayerTemplates.MakePlayerTemplate(
        () => new Player(),
        player => new BattleRoyaleAiController(player),
        () => new GameplayTrain()
    );

    readonly List<Vector2> _spawnSlots = [];

    protected override Template PlayerTemplate => Character;

    /// <summary>
    /// The player starts with as much land as a bot. The upgrade for more land at the start has no effect in this mode.
    /// </summary>
    protected override float LocalPlayerStartLandRadius =>
        FeatureManager.Configuration.Gameplay.Config.ZoneStartRadius;

    static BattleRoyaleConfig Config => FeatureManager.Configuration.BattleRoyale.Config;

    public override void OnServiceInitialize()
    {
        base.OnServiceInitialize();
        // Called twice: for this service, and for BattleRoyaleZoneManagerProvider, which provides the same object.
        if (_spawnSlots.Count > 0)
            return;
        var perRing = (Config.BotCount + RingCount) / RingCount;
        var step = 360f / perRing;
        for (var ring = 0; ring < RingCount; ring++)
        for (var slot = 0; slot < perRing; slot++)
        {
            // The positions on the middle ring are shifted, so that they face the gaps of the other rings.
            var angle = 90 + (slot + ring % 2 / 2f) * step;
            var radius = Config.ArenaRadius - OuterRingBorderDistance - RingSpacing * ring;
            _spawnSlots.Add(Maths.Direction(angle) * radius);
        }
        Dice.Game.Shuffle(_spawnSlots);
    }

    public override Vector2 GetAvailablePosition(float radius, float safeZoneRadius)
    {
        if (_spawnSlots.Count == 0)
            return Vector2.Zero;
        var place = _spawnSlots[^1];
        _spawnSlots.RemoveAt(_spawnSlots.Count - 1);
        return place;
    }
}

/// <summary>Provides the <see cref="BattleRoyaleZoneManager"/> to code that asks for a <see cref="ZoneManager"/>.</summary>
public sealed class BattleRoyaleZoneManagerProvider : AbstractServiceProvider
{
    public override Type BindingType => typeof(ZoneManager);

    public override bool IsLazy => false;

    public override IService? Get() => ServiceController.TryGet<BattleRoyaleZoneManager>();
}
