using Newtonsoft.Json;
using Tolva2.Characters;
using Tolva2.Match;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Powers;

/// <summary>Base class for powers that give their owner a tail made of segments.</summary>
/// <param name="addSegmentParts">Adds the collider and the look to a segment of the tail.</param>
public abstract class TailPower<TSettings>(
    CharacterController character,
    TSettings settings,
    int segmentCount,
    Action<SceneObject> addSegmentParts
) : PowerBase<TSettings>(character, settings)
    where TSettings : PowerSettingsBase
{
    readonly Tail _tail = MakeTail(character.Player, segmentCount, addSegmentParts);

    public override PowerEffectType EffectType => PowerEffectType.Timer;

    protected override void OnPowerActivated(bool isActive) => _tail.ShouldBeExtended = isActive;

    /// <summary>Hides the tail while the owner is dead, so that it does not stay where the owner died.</summary>
    protected override void OnPowerPaused(bool isPaused) =>
        _tail.ShouldBeExtended = IsActive && !isPaused;

    protected internal override void OnPowerDestroyed() => _tail.Object.Destroy();

    static Tail MakeTail(PlayerBase owner, int segmentCount, Action<SceneObject> addSegmentParts)
    {
        var container = ServiceController
            .Get<GameplayContainerController>()
            .GetContainer(GameplayContainerController.ContainerEnum.Train);
        var segments = new SceneObject[segmentCount];
        for (var i = 0; i < segments.Length; i++)
        {
            segments[i] = new($"Segment {i}", container) { Layer = MatchPhysicsLayers.Power };
            addSegmentParts(segments[i]);
        }
        return new SceneObject("Tail", container).Add(
            new Tail { Owner = owner, Segments = segments }
        );
    }
}

public sealed class RockTailPowerSettings : PowerSettingsBase
{
    [JsonProperty("rc")]
    public int RocksCount { get; init; } = 5;

    public override string UpgradableParameterValue => Format(RocksCount);
}

/// <summary>Power that gives its owner a tail of rocks, which other characters cannot pass.</summary>
public sealed class RockTailPower(CharacterController character, RockTailPowerSettings settings)
    : TailPower<RockTailPowerSettings>(character, settings, settings.RocksCount, segment =>
        AddRock(segment, character.Player)
    )
{
    const float Size = 1.3f;

    public override PowerType Type => PowerType.RockTail;

    static void AddRock(SceneObject segment, PlayerBase owner)
    {
        var wall = segment.Add(new PolygonCollider { BlocksMovement = true });
        wall.SetBox(new(Size));
        owner.Body.IgnoreCollisionsWith(wall);
        segment.Add(new RockView());
    }
}

public sealed class RockView : Visual
{
    const float PictureSize = 100;
    const float Size = 1.7f;

    public RockView() => RenderQueue = ArenaRenderQueues.GroundObject;

    public override Bounds Bounds => Bounds.Around(Position.XY(), 2);

    protected override void Draw(DrawList list) =>
        list.AddPicture(
            Boulder,
            new(Size),
            Matrix4x4.CreateTranslation(Position.XY().WithZ(0)),
            Colour.White
        );

    static Picture Boulder => Picture.GetOrMake("Boulder", PictureSize, PictureSize, drawing =>
        {
            var rock = Shape.Parse("M 8 64 L 22 26 L 56 10 L 90 34 L 93 70 L 70 92 L 26 90 Z");
            drawing.DrawShadow(rock, Palette.Ink.WithAlpha(0.3f), 4, 8);
            drawing.Stroke(rock, "#3D4560", 8);
            drawing.Fill(rock, "#5B647E");
            drawing.Fill(
                Shape.Parse("M 8 58 L 22 22 L 56 8 L 90 32 L 92 58 L 68 77 L 26 75 Z"),
                "#98A3BD"
            );
            drawing.Fill(Shape.Parse("M 22 22 L 56 8 L 74 32 L 42 46 Z"), "#C9D2E6");
        });
}

public sealed class FireTailPowerSettings : PowerSettingsBase
{
    /// <summary>How many flames the tail consists of.</summary>
    [JsonProperty("fc")]
    public int FireCount { get; init; }

    public override string UpgradableParameterValue => Format(FireCount);
}

/// <summary>Power that gives its owner a tail of fires, which kill other characters.</summary>
public sealed class FireTailPower(CharacterController character, FireTailPowerSettings settings)
    : TailPower<FireTailPowerSettings>(character, settings, settings.FireCount, segment =>
        AddFire(segment, character.Player)
    )
{
    const float Radius = 0.6f;

    public override PowerType Type => PowerType.FireTail;

    static void AddFire(SceneObject segment, PlayerBase owner)
    {
        segment.Add(new CircleCollider { Radius = Radius });
        segment.Add(
            new PowerKillerCollider { Owner = owner, DeathReason = DeathReason.fire_tail_power }
        );
        segment.Add(new FireView());
    }
}
