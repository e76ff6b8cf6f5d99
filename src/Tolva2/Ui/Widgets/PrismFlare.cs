namespace Tolva2.Ui;

/// <summary>Sweeps its element, a band of light, over the whole width again and again.</summary>
public sealed class PrismFlare : Component
{
    /// <summary>From one width left of where the band hangs to one and a half right of it.</summary>
    const float StartCanvasWidths = -1;
    const float EndCanvasWidths = 1.5f;

    float _time;

    public float FlareDuration { get; init; } = 1;

    public float PauseDuration { get; init; } = 2;

    protected override void OnCreated() => Show();

    protected override void OnUpdate()
    {
        _time = (_time + Clock.UnscaledDelta) % (FlareDuration + PauseDuration);
        Show();
    }

    void Show()
    {
        var share = Math.Min(1, _time / FlareDuration);
        var x = Maths.Lerp(StartCanvasWidths, EndCanvasWidths, share) * Camera.CanvasSize.X;
        Get<Element>()!.AnchoredPosition = new(x, 0);
    }
}
