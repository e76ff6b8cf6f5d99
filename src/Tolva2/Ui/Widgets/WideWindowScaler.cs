namespace Tolva2.Ui;

/// <summary>Makes something larger in a wide window, which shows it smaller than a phone does.</summary>
public sealed class WideWindowScaler : Component
{
    /// <summary>Of what stands in the middle of a match, where one still wants to see the arena.</summary>
    public const float MaxScaleInMatch = 1.25f;

    /// <summary>Above and below what must be seen whole.</summary>
    const float Margin = 50;

    float _currentScale = 1;

    public required float MaxScale { get; init; }

    /// <summary>Stands in the middle of what grows, which ends where this would not fit into the height any more.</summary>
    public Element? ElementToFit { get; init; }

    protected override void OnEnabled() => ScaleToWindow();

    protected override void OnUpdate() => ScaleToWindow();

    void ScaleToWindow()
    {
        var growth = FullWidthElement.GetWideWindowScale(MaxScale);
        if (ElementToFit is not null)
            growth = Math.Clamp(
                (Camera.CanvasSize.Y - 2 * Margin) / ElementToFit.Height,
                1,
                growth
            );
        if (growth != _currentScale)
            Object.LocalScale = new(_currentScale = growth);
    }
}
