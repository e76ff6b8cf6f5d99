using Tolva2.Match;

namespace Tolva2.BattleRoyale;

/// <summary>Gives each of the fifty a place of its own, on three rings.</summary>
public sealed class BattleRoyaleZoneManager : ZoneManager
{
    const int RingCount = 3;
    const float OuterRingBorderDistance = 20;
    const float RingSpacing = 30;

    static readonly Template Character = PlayerTemplates.MakePlayerTemplate(
        () => new Player(),
        () => new BattleRoyaleAiController(),
        () => new GameplayTrain()
    );

    readonly List<Vector2> _spawnSlots = [];

    protected override Template PlayerTemplate => Character;

    /// <summary>Nobody begins with more than the others.</summary>
    protected override float LocalPlayerStartLandRadius =>
        FeatureManager.Configuration.Gameplay.Config.ZoneStartRadius;

    static BattleRoyaleConfig Config => FeatureManager.Configuration.BattleRoyale.Config;

    public override void OnServiceInitialize()
    {
        base.OnServiceInitialize();
        // It is a service itself, and what its provider answers.
        if (_spawnSlots.Count > 0)
            return;
        var perRing = (Config.BotCount + RingCount) / RingCount;
        var step = 360f / perRing;
        for (var ring = 0; ring < RingCount; ring++)
        for (var slot = 0; slot < perRing; slot++)
        {
            // Those of the middle ring look between the others.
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

/// <summary>Answers with the characters of this match when somebody asks for those of any.</summary>
public sealed class BattleRoyaleZoneManagerProvider : AbstractServiceProvider
{
    public override Type BindingType => typeof(ZoneManager);

    public override bool IsLazy => false;

    public override IService? Get() => ServiceController.TryGet<BattleRoyaleZoneManager>();
}
