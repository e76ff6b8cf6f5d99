namespace Tolva2.Ui;

/// <summary>Shakes its element every few seconds, so that the player notices it.</summary>
[UnusedInGame(Reason = "elements hop, float or pulse instead")]
public sealed class ShakeComponent : Component
{
    const float Seconds = 0.5f;

    Coroutine? _shaking;

    public (float From, float To) SecondsToFirstShake { get; init; } = (1, 2);

    public (float From, float To) SecondsBetweenShakes { get; init; } = (2, 4);

    /// <summary>How far the element turns to each side, in degrees.</summary>
    public float Strength { get; init; } = 25;

    /// <summary>How much the element grows while it shakes: a random fraction of its size between these two.</summary>
    public (float From, float To) ScaleIncrease { get; init; } = (0.01f, 0.2f);

    protected override void OnEnabled() => _shaking = StartRoutine(ShakeRepeatedly());

    protected override void OnDisabled()
    {
        _shaking?.Stop();
        Tweens.Kill(this, complete: true);
    }

    IEnumerator<Wait> ShakeRepeatedly()
    {
        yield return Pause(SecondsToFirstShake);
        while (true)
        {
            this.Swing(Strength, Seconds);
            this.PunchScale(Dice.Effects.Between(ScaleIncrease.From, ScaleIncrease.To), Seconds)
                .On(TimeSource.Unscaled);
            yield return Pause(SecondsBetweenShakes);
        }
    }

    static Wait Pause((float From, float To) seconds) =>
        Wait.Seconds(Dice.Effects.Between(seconds.From, seconds.To), TimeSource.Unscaled);
}
