using Newtonsoft.Json;
using Tolva2.ArenaItems;
using Tolva2.Characters;
using Tolva2.Match;

namespace Tolva2.Powers;

public sealed class PaintThrowPowerSettings : PowerSettingsBase
{
    [JsonProperty("r")]
    public float Radius { get; init; }

    public override string UpgradableParameterValue => Format(Radius, decimals: 1);
}

/// <summary>
/// Power that throws a bag of paint far ahead. It kills the characters at the place where it lands, and those whose trails are
/// there.
/// </summary>
public sealed class PaintThrowPower(CharacterController character, PaintThrowPowerSettings settings)
    : PowerBase<PaintThrowPowerSettings>(character, settings)
{
    const float Distance = 12.5f;

    SceneObject? _bag;

    public override PowerType Type => PowerType.PaintThrow;

    public override PowerEffectType EffectType => PowerEffectType.Instance;

    public override float TrackingDelay => ThrownPaintBag.Seconds + base.TrackingDelay;

    protected internal override void OnChargeComplete() =>
        ShowRangePreview(Settings.Radius, forwardOffset: Distance);

    protected override void OnPowerActivated(bool isActive)
    {
        if (!isActive)
            return;
        _bag.AliveOrNull()?.Destroy();
        var target = OwnerPosition + OwnerHeading * Distance;
        _bag = ThrownPaintBag.Throw(Owner, target, Settings.Radius, GroundEffectsContainer, () =>
            OnPaintBagLanded(target)
        );
    }

    protected internal override void OnPowerDestroyed() => _bag.AliveOrNull()?.Destroy();

    void OnPaintBagLanded(Vector2 position)
    {
        PaintSplash.Show(GroundEffectsContainer, position, Settings.Radius, Character.MainColor);
        if (Settings.Radius > 0)
            Blast.Spawn(
                position,
                Settings.Radius,
                Owner,
                DeathReason.paint_throw_power,
                GroundEffectsContainer
            );
    }
}

/// <summary>Bag of paint that flies in an arc to a marked place. It touches nobody on the way.</summary>
public sealed class ThrownPaintBag(
    Vector2 start,
    Vector2 target,
    PaintBallView look,
    SceneObject mark,
    Action onLanded
) : Component
{
    public const float Seconds = 1;

    const float Radius = 0.9f;
    const float Height = 3;

    float _age;

    public static SceneObject Throw(
        PlayerBase owner,
        Vector2 target,
        float radius,
        SceneObject container,
        Action onLanded
    )
    {
        var thing = new SceneObject("Thrown", container) { Position = owner.Position };
        var look = thing.Add(new PaintBallView { Radius = Radius, Tint = owner.LandColour });
        var mark = new SceneObject("Mark", container) { Position = target.WithZ(0) }.Add(
            new ColoredAreaOfEffectView()
        );
        mark.Setup(ColoredAreaOfEffectView.GetDangerColour(owner));
        mark.SetScale(radius);
        mark.AnimateFill(Seconds);
        thing.Add(new ThrownPaintBag(owner.Position.XY(), target, look, mark.Object, onLanded));
        return thing;
    }

    protected override void OnPhysicsStep()
    {
        _age += Clock.Step / Seconds;
        Position = Vector2.Lerp(start, target, Math.Min(_age, 1)).WithZ(0);
        look.Height = Height * MathF.Sin(Math.Min(_age, 1) * MathF.PI);
        if (_age < 1)
            return;
        Object.Destroy();
        onLanded();
    }

    protected override void OnDestroyed() => mark.Destroy();
}

/// <summary>Explosion that kills other characters in a circle. It exists only for a moment.</summary>
public sealed class Blast : Component
{
    bool _hasTouched;

    public static void Spawn(
        Vector2 position,
        float radius,
        PlayerBase owner,
        DeathReason reason,
        SceneObject container
    )
    {
        var thing = new SceneObject("Blast", container)
        {
            Layer = MatchPhysicsLayers.Power,
            Position = position.WithZ(0),
        };
        thing.Add(new CircleCollider { Radius = radius });
        thing.Add(
            new PowerKillerCollider
            {
                Owner = owner,
                DeathReason = reason,
                KillsOwnersOfTouchedTrails = true,
                TakesOnlyConnectedLand = true,
            }
        );
        thing.Add(new Blast());
    }

    protected override void OnPhysicsStep()
    {
        if (_hasTouched)
            Object.Destroy();
        _hasTouched = true;
    }
}
