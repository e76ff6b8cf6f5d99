namespace Tolva2.Ui;

/// <summary>Moves a light across its button every few seconds, so that the player notices the button.</summary>
public sealed class ShineComponent : Component
{
    const float SecondsToFirstShine = 0.2f;
    const float SecondsBetweenShines = 6;

    Coroutine? _shining;

    protected override void OnEnabled() => _shining = StartRoutine(ShineRepeatedly());

    protected override void OnDisabled() => _shining?.Stop();

    IEnumerator<Wait> ShineRepeatedly()
    {
        yield return Wait.Seconds(SecondsToFirstShine, TimeSource.Unscaled);
        while (true)
        {
            Get<RaisedButton>()!.Shine();
            yield return Wait.Seconds(SecondsBetweenShines, TimeSource.Unscaled);
        }
    }
}
