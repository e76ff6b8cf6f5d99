using Newtonsoft.Json;
using Tolva2.ArenaItems;
using Tolva2.Characters;
using Tolva2.Match;
using Tolva2.Presentation;

namespace Tolva2.Powers;

/// <summary>Draws a tail behind its owner.</summary>
public abstract class TailPower<TSettings> : PowerBase<TSettings>
    where TSettings : PowerSettingsBase
{
    Tail _tail = null!;

    public override PowerEffectType EffectType => PowerEffectType.Timer;

    protected abstract int Length { get; }

    /// <summary>Gives a segment what others meet, and its look.</summary>
    protected abstract void Furnish(SceneObject segment);

    protected override void OnPowerInitialized()
    {
        var container = ServiceController
            .Get<GameplayContainerController>()!
            .GetContainer(GameplayContainerController.ContainerEnum.Train);
        var segments = new SceneObject[Length];
        for (var i = 0; i < segments.Length; i++)
        {
            segments[i] = new($"Segment {i}", container) { Layer = MatchLayers.Power };
            Furnish(segments[i]);
        }
        _tail = new SceneObject("Tail", container).Add(
            new Tail { Owner = Owner, Segments = segments }
        );
    }

    protected override void OnPowerActivated(bool isActive) => _tail.IsOut = isActive;

    protected internal override void OnPowerDestroyed() => _tail.Object.Destroy();
}

public sealed class RockTailPowerSettings : PowerSettingsBase
{
    [JsonProperty("rc")]
    public int RocksCount { get; init; } = 5;

    public override string UpgradableParameterValue => Format(RocksCount, "0");
}

/// <summary>Rocks that nobody but their owner can pass.</summary>
public sealed class RockTailPower : TailPower<RockTailPowerSettings>
{
    const float Size = 1.3f;

    public override PowerType Type => PowerType.RockTail;

    protected override int Length => Settings.RocksCount;

    protected override void Furnish(SceneObject segment)
    {
        var wall = segment.Add(new OutlineCollider { IsSolid = true });
        wall.SetBox(new(Size));
        Owner.Get<Body>()!.Ignore(wall);
        segment.Add(new RockView());
    }
}

/// <summary>A grey boulder.</summary>
public sealed class RockView : Visual
{
    const float Size = 100;

    public RockView() => Queue = ArenaQueues.Body;

    public override Bounds Bounds => Bounds.Around(Position.XY(), 2);

    protected override void Draw(DrawList list) =>
        list.Add(
            [Boulder.QuadIn(new(-Size / 2, -Size / 2, Size, Size), Colour.White)],
            Matrix3x2.CreateScale(1 / ArenaScale.UnitsPerWorldUnit)
                * Matrix3x2.CreateTranslation(Position.XY()),
            Colour.White
        );

    static Picture Boulder => Picture.Of("Boulder", Size, Size, drawing =>
        {
            drawing.Fill(
                Shape.Parse("M 6 62 L 22 24 L 58 10 L 92 36 L 95 74 L 70 95 L 24 92 Z"),
                "#5B647E"
            );
            drawing.Fill(
                Shape.Parse("M 6 56 L 22 20 L 58 6 L 92 32 L 94 62 L 68 80 L 24 78 Z"),
                "#98A3BD"
            );
            drawing.Fill(Shape.Parse("M 22 20 L 58 6 L 74 30 L 42 44 Z"), "#C9D2E6");
        });
}

public sealed class FireTailPowerSettings : PowerSettingsBase
{
    [JsonProperty("fc")]
    public int FireCount { get; init; }

    public override string UpgradableParameterValue => Format(FireCount, "0");
}

/// <summary>Fires that kill whoever runs into them.</summary>
public sealed class FireTailPower : TailPower<FireTailPowerSettings>
{
    const float Radius = 0.6f;

    public override PowerType Type => PowerType.FireTail;

    protected override int Length => Settings.FireCount;

    protected override void Furnish(SceneObject segment)
    {
        segment.Add(new CircleCollider { Radius = Radius });
        segment.Add(
            new PowerKillerCollider { Owner = Owner, DeathReason = DeathReason.fire_tail_power }
        );
        PowerEffects.Fire.Instantiate<PlayerVfxInstanceView>(segment).SetEmissionEnabled(true);
    }
}
