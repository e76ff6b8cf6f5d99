namespace Tolva2.Match;

/// <summary>Makes a character faster or slower, once at a time, and takes back exactly that.</summary>
public sealed class SpeedChange
{
    PlayerSpeedModel? _changed;
    int _id = PlayerSpeedModel.None;

    public bool IsOn => _changed?.HasMultiplier(_id) is true;

    /// <param name="factor">Changes nothing where it is not above 0.</param>
    /// <param name="turningFactor">The same for turning, where that is another factor.</param>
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

    /// <summary>It goes on with another factor.</summary>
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
