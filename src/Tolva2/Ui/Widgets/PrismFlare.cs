namespace Tolva2.Ui;

/// <summary>Moves its element, a band of light, across the screen again and again.</summary>
public sealed class PrismFlare : Component
{
    /// <summary>Position at which the band starts, relative to its anchor.</summary>
    const float StartCanvasWidths = -1;

    /// <summary>Position at which the band ends, relative to its anchor.</summary>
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
