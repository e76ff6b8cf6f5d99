using System.Numerics;
using System.Runtime.CompilerServices;

namespace Tolva2.Engine;

/// <summary>Common animations of scene objects. If they are called on a component, they animate its scene object.</summary>
public static class ObjectTweens
{
    /// <summary>The last punch of each object's scale. A new one ends it.</summary>
    static readonly ConditionalWeakTable<SceneObject, Tween> ScaleOffsetTweens = [];

    /// <summary>The last punch or shake of each object's position. A new one ends it.</summary>
    static readonly ConditionalWeakTable<SceneObject, Tween> PositionOffsetTweens = [];

    public static ValueTween<Vector3> MoveTo(
        this EngineObject thing,
        Vector3 to,
        float seconds,
        Ease ease = Ease.OutQuad
    )
    {
        var body = thing.OwnerObject;
        return Own(
            thing,
            Tweens.To(() => body.Position, v => body.Position = v, to, seconds).Ease(ease)
        );
    }

    public static ValueTween<Vector3> ScaleTo(
        this EngineObject thing,
        Vector3 to,
        float seconds,
        Ease ease = Ease.OutQuad
    )
    {
        var body = thing.OwnerObject;
        return Own(
            thing,
            Tweens.To(() => body.LocalScale, v => body.LocalScale = v, to, seconds).Ease(ease)
        );
    }

    public static ValueTween<Vector3> ScaleTo(
        this EngineObject thing,
        float to,
        float seconds,
        Ease ease = Ease.OutQuad
    ) => thing.ScaleTo(new Vector3(to), seconds, ease);

    /// <summary>Rotates the object around the z axis to this angle, relative to its parent.</summary>
    public static ValueTween<float> RotateTo(
        this EngineObject thing,
        float degrees,
        float seconds,
        Ease ease = Ease.OutQuad
    )
    {
        var body = thing.OwnerObject;
        return Own(
            thing,
            Tweens
                .To(
                    () => body.LocalDegreesAboutZ,
                    v => body.LocalDegreesAboutZ = v,
                    degrees,
                    seconds
                )
                .Ease(ease)
        );
    }

    /// <summary>Moves the object to a position in one or more jumps.</summary>
    public static ValueTween<float> JumpTo(
        this EngineObject thing,
        Vector3 to,
        float height,
        int jumps,
        float seconds
    )
    {
        var body = thing.OwnerObject;
        var start = Vector3.Zero;
        var tween = Tweens.To(
            () =>
            {
                start = body.Position;
                return 0;
            },
            share =>
            {
                var inJump = share * jumps % 1;
                var lift = share >= 1 ? 0 : 4 * height * inJump * (1 - inJump);
                body.Position =
                    (share >= 1 ? to : Vector3.Lerp(start, to, share)) + Vector3.UnitY * lift;
            },
            1,
            seconds
        );
        return Own(thing, tween.Ease(Ease.Linear));
    }

    /// <summary>Makes the object larger for a moment. Its scale then swings back, less and less strongly.</summary>
    public static Tween PunchScale(
        this EngineObject thing,
        float strength,
        float seconds,
        int swingsPerSecond = 10,
        float elasticity = 1
    )
    {
        var body = thing.OwnerObject;
        return StartOffsetTween(
            thing,
            ScaleOffsetTweens,
            () => body.LocalScale,
            v => body.LocalScale = v,
            seconds,
            MakePunchOffset(new(strength), seconds, swingsPerSecond, elasticity)
        );
    }

    /// <summary>Pushes the object away from its position, to which it swings back.</summary>
    public static Tween PunchPosition(
        this EngineObject thing,
        Vector3 strength,
        float seconds,
        int swingsPerSecond = 10,
        float elasticity = 1
    )
    {
        var body = thing.OwnerObject;
        return StartOffsetTween(
            thing,
            PositionOffsetTweens,
            () => body.LocalPosition,
            v => body.LocalPosition = v,
            seconds,
            MakePunchOffset(strength, seconds, swingsPerSecond, elasticity)
        );
    }

    /// <summary>Shakes the object around its position, less and less strongly.</summary>
    public static Tween Shake(
        this EngineObject thing,
        Vector3 strength,
        float seconds,
        int shakesPerSecond = 10
    )
    {
        var body = thing.OwnerObject;
        var seed = Dice.Effects.Next(int.MaxValue);
        var places = Math.Max(1, (int)(shakesPerSecond * seconds));
        return StartOffsetTween(
            thing,
            PositionOffsetTweens,
            () => body.LocalPosition,
            v => body.LocalPosition = v,
            seconds,
            share => strength * (1 - share) * GetShakeOffset(seed, share * places)
        );
    }

    /// <summary>
    /// Starts a punch or shake. It first ends the last one of the same object, because it must begin and end at the object's
    /// normal scale or position.
    /// </summary>
    static Tween StartOffsetTween(
        EngineObject thing,
        ConditionalWeakTable<SceneObject, Tween> runningTweens,
        Func<Vector3> get,
        Action<Vector3> set,
        float seconds,
        Func<float, Vector3> getOffset
    )
    {
        var rest = Vector3.Zero;
        Tween swing = null!;
        var tween = Tweens.To(
            () =>
            {
                if (
                    runningTweens.TryGetValue(thing.OwnerObject, out var last) && !last.IsInSequence
                )
                    last.Kill(complete: true);
                runningTweens.AddOrUpdate(thing.OwnerObject, swing);
                rest = get();
                return 0;
            },
            share => set(share is <= 0 or >= 1 ? rest : rest + getOffset(share)),
            1,
            seconds
        );
        return swing = Own(thing, tween.Ease(Ease.Linear));
    }

    static Func<float, Vector3> MakePunchOffset(
        Vector3 strength,
        float seconds,
        int swingsPerSecond,
        float elasticity
    )
    {
        var swings = Math.Max(1, (int)(swingsPerSecond * seconds));
        return share =>
        {
            var wave = MathF.Sin(share * swings * MathF.PI) * (1 - share);
            return strength * (wave < 0 ? wave * elasticity : wave);
        };
    }

    static Vector3 GetShakeOffset(int seed, float time)
    {
        var place = (int)time;
        return Vector3.Lerp(Offset(seed, place), Offset(seed, place + 1), time - place);

        static Vector3 Offset(int seed, int place) =>
            new(Noise(seed + place * 3), Noise(seed + place * 3 + 1), Noise(seed + place * 3 + 2));
    }

    static float Noise(int n)
    {
        var bits = unchecked((uint)n * 2654435761u);
        bits ^= bits >> 15;
        bits = unchecked(bits * 2246822519u);
        return (bits >> 8) / (float)0x7FFFFF - 1;
    }

    static ValueTween<T> Own<T>(EngineObject thing, ValueTween<T> tween)
        where T : struct
    {
        tween.WithTarget(thing);
        return tween;
    }
}
