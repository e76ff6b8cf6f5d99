namespace Tolva2.Engine;

/// <summary>Creates tweens, and updates all of them in each frame.</summary>
public static class Tweens
{
    static readonly List<Tween> All = [];

    public static ValueTween<float> To(
        Func<float> get,
        Action<float> set,
        float to,
        float seconds
    ) => Start(new ValueTween<float>(get, set, to, seconds, Interpolators.Interpolate));

    public static ValueTween<Vector2> To(
        Func<Vector2> get,
        Action<Vector2> set,
        Vector2 to,
        float seconds
    ) => Start(new ValueTween<Vector2>(get, set, to, seconds, Interpolators.Interpolate));

    public static ValueTween<Vector3> To(
        Func<Vector3> get,
        Action<Vector3> set,
        Vector3 to,
        float seconds
    ) => Start(new ValueTween<Vector3>(get, set, to, seconds, Interpolators.Interpolate));

    public static ValueTween<Colour> To(
        Func<Colour> get,
        Action<Colour> set,
        Colour to,
        float seconds
    ) => Start(new ValueTween<Colour>(get, set, to, seconds, Interpolators.Interpolate));

    /// <summary>Animates a number from one value to another. The first value is set immediately.</summary>
    public static ValueTween<float> FromTo(
        float from,
        float to,
        float seconds,
        Action<float> set
    ) => To(() => from, set, to, seconds).From(from);

    public static Sequence Sequence() => Start(new Sequence());

    /// <summary>Ends all tweens of this target, except those inside a sequence.</summary>
    public static void Kill(object target, bool complete = false) =>
        KillWhere(target, byId: false, complete);

    public static void KillById(object id, bool complete = false) =>
        KillWhere(id, byId: true, complete);

    public static bool IsTweening(object target)
    {
        foreach (var tween in All)
            if (!tween.IsInSequence && !tween.IsOver && tween.Target == target)
                return true;
        return false;
    }

    internal static T Start<T>(T tween)
        where T : Tween
    {
        All.Add(tween);
        return tween;
    }

    internal static void Update()
    {
        DelayedCall.RunDueCalls();
        var count = All.Count;
        for (var i = 0; i < count; i++)
        {
            var tween = All[i];
            if (tween.IsInSequence)
                continue;
            try
            {
                tween.Advance(Clock.GetDelta(tween.TimeSource));
            }
            catch (Exception e)
            {
                Log.Error(
                    $"A tween failed, and was ended. Its target: {tween.Target ?? "none"}",
                    e
                );
                tween.Kill();
            }
        }
        All.RemoveAll(static tween => tween.IsOver || tween.IsInSequence);
    }

    internal static void Reset()
    {
        All.Clear();
        DelayedCall.Reset();
    }

    static void KillWhere(object targetOrId, bool byId, bool complete)
    {
        for (var i = 0; i < All.Count; i++)
            if (!All[i].IsInSequence && Equals(byId ? All[i].Id : All[i].Target, targetOrId))
                All[i].Kill(complete);
    }
}
