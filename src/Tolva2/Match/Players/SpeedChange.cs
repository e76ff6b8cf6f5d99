namespace Tolva2.Match;

/// <summary>
/// Makes a character faster or slower, until <see cref="End"/> is called. Until then, a second <see cref="Begin"/> has no effect.
/// </summary>
public sealed class SpeedChange
{
    PlayerSpeedModel? _changed;
    int _id = PlayerSpeedModel.None;

    public bool IsOn => _changed?.HasMultiplier(_id) is true;

    /// <summary>Changes the speed gradually, within <paramref name="smoothSeconds"/> seconds.</summary>
    /// <param name="factor">Multiplies the running speed. A factor of 0 or less has no effect at all.</param>
    /// <param name="turningFactor">Multiplies the turning speed. Null uses <paramref name="factor"/> for turning too.</param>
    public void Begin(
        PlayerSpeedModel speed,
        float factor,
        float smoothSeconds,
        Ease ease = Ease.InOutQuad,
        float? turningFactor = null
    )
    {
        if (IsOn || factor <= 0)
            return;
        _changed = speed;
        _id = speed.AddMultiplier(factor, turningFactor ?? factor, smoothSeconds, ease);
    }

    /// <summary>Replaces the factor while the speed is changed.</summary>
    public void Change(float factor)
    {
        if (IsOn && factor > 0)
            _changed!.UpdateMultiplier(_id, factor, factor);
    }

    public void End(float smoothSeconds = 0, Ease ease = Ease.InOutQuad)
    {
        if (IsOn)
            _changed!.RemoveMultiplier(_id, smoothSeconds, ease);
        _changed = null;
    }
}
