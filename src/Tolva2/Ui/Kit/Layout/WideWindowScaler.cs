namespace Tolva2.Ui;

/// <summary>Enlarges its object in a wide window, where sizes made for a phone look too small.</summary>
public sealed class WideWindowScaler : Component
{
    /// <summary>Maximum scale of elements in the middle of the screen during a match, where they hide the arena.</summary>
    public const float MaxScaleInMatch = 1.25f;

    /// <summary>Space that remains around <see cref="ElementToFit"/>.</summary>
    const float Margin = 80;

    float _currentScale = 1;

    public required float MaxScale { get; init; }

    /// <summary>Child that limits the scale, because it must still fit into the window. Null for no limit.</summary>
    public Element? ElementToFit { get; init; }

    /// <summary>How far <see cref="ElementToFit"/> rests above or below the middle of the window, before it is scaled.</summary>
    public float DistanceFromMiddle { get; init; }

    protected override void OnEnabled() => ScaleToWindow();

    protected override void OnUpdate() => ScaleToWindow();

    void ScaleToWindow()
    {
        var scale = FullWidthElement.GetWideWindowScale(MaxScale);
        if (ElementToFit is not null)
            scale = Math.Clamp(GetScaleThatFits(ElementToFit.Size), 1, scale);
        if (scale != _currentScale)
            Object.LocalScale = new(_currentScale = scale);
    }

    float GetScaleThatFits(Vector2 size) =>
        Math.Min(
            (Camera.CanvasSize.Y - 2 * Margin) / (size.Y + 2 * DistanceFromMiddle),
            (FullWidthElement.WindowWidth - 2 * Margin) / size.X
        );
}
