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
        var sceneObject = thing.OwnerObject;
        return WithTargetObject(
            thing,
            Tweens
                .To(() => sceneObject.Position, v => sceneObject.Position = v, to, seconds)
                .Ease(ease)
        );
    }

    public static ValueTween<Vector3> ScaleTo(
        this EngineObject thing,
        Vector3 to,
        float seconds,
        Ease ease = Ease.OutQuad
    )
    {
        var sceneObject = thing.OwnerObject;
        return WithTargetObject(
            thing,
            Tweens
                .To(() => sceneObject.LocalScale, v => sceneObject.LocalScale = v, to, seconds)
                .Ease(ease)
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
        var sceneObject = thing.OwnerObject;
        return WithTargetObject(
            thing,
            Tweens
                .To(
                    () => sceneObject.LocalDegreesAboutZ,
                    v => sceneObject.LocalDegreesAboutZ = v,
                    degrees,
                    seconds
                )
                .Ease(ease)
        );
    }

    /// <summary>Makes the object jump to a position.</summary>
    public static ValueTween<float> JumpTo(
        this EngineObject thing,
        Vector3 to,
        float height,
        float seconds
    )
    {
        var sceneObject = thing.OwnerObject;
        var start = Vector3.Zero;
        var tween = Tweens.To(
            () =>
            {
                start = sceneObject.Position;
                return 0;
            },
            fraction =>
            {
                var lift = 4 * height * fraction * (1 - fraction);
                sceneObject.Position = Vector3.Lerp(start, to, fraction) + Vector3.UnitY * lift;
            },
            1,
            seconds
        );
        return WithTargetObject(thing, tween.Ease(Ease.Linear));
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
        var sceneObject = thing.OwnerObject;
        return StartOffsetTween(
            thing,
            ScaleOffsetTweens,
            () => sceneObject.LocalScale,
            v => sceneObject.LocalScale = v,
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
        var sceneObject = thing.OwnerObject;
        return StartOffsetTween(
            thing,
            PositionOffsetTweens,
            () => sceneObject.LocalPosition,
            v => sceneObject.LocalPosition = v,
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
        var sceneObject = thing.OwnerObject;
        var seed = Dice.Effects.Next(int.MaxValue);
        var places = Math.Max(1, (int)(shakesPerSecond * seconds));
        return StartOffsetTween(
            thing,
            PositionOffsetTweens,
            () => sceneObject.LocalPosition,
            v => sceneObject.LocalPosition = v,
            seconds,
            fraction => strength * (1 - fraction) * GetShakeOffset(seed, fraction * places)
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
            fraction => set(fraction is <= 0 or >= 1 ? rest : rest + getOffset(fraction)),
            1,
            seconds
        );
        return swing = WithTargetObject(thing, tween.Ease(Ease.Linear));
    }

    static Func<float, Vector3> MakePunchOffset(
        Vector3 strength,
        float seconds,
        int swingsPerSecond,
        float elasticity
    )
    {
        var swings = Math.Max(1, (int)(swingsPerSecond * seconds));
        return fraction =>
        {
            var wave = MathF.Sin(fraction * swings * MathF.PI) * (1 - fraction);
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

    static float Noise(int seed)
    {
        var bits = unchecked((uint)seed * 2654435761u);
        bits ^= bits >> 15;
        bits = unchecked(bits * 2246822519u);
        return (bits >> 8) / (float)0x7FFFFF - 1;
    }

    static ValueTween<T> WithTargetObject<T>(EngineObject thing, ValueTween<T> tween)
        where T : struct
    {
        tween.WithTarget(thing);
        return tween;
    }
}
