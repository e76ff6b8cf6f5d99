namespace Tolva2.Ui;

/// <summary>Moves a light across its button or image every few seconds, so that the player notices it.</summary>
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
            Get<RaisedButton>()?.Shine();
            if (Get<Image>() is { Picture: { } picture } image)
                image.Shine(picture);
            yield return Wait.Seconds(SecondsBetweenShines, TimeSource.Unscaled);
        }
    }
}
