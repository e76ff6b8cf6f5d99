namespace Tolva2.Ui;

/// <summary>Lets a light run over its button now and then, so that it is not overlooked.</summary>
public sealed class ShineComponent : Component
{
    const float FirstWait = 0.2f;
    const float NextWait = 6;

    Routine? _shining;

    protected override void OnEnabled() => _shining = StartRoutine(Run());

    protected override void OnDisabled() => _shining?.Stop();

    IEnumerator<Wait> Run()
    {
        yield return Wait.Seconds(FirstWait, Pace.Unscaled);
        while (true)
        {
            Get<RaisedButton>()!.Shine();
            yield return Wait.Seconds(NextWait, Pace.Unscaled);
        }
    }
}
