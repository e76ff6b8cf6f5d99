namespace Tolva2.Engine;

/// <summary>An element as wide as the window, even beyond the edges of the canvas. Children can use the whole width.</summary>
public class FullWidthElement(string? name = null) : Element(name)
{
    float? _beyond;

    /// <summary>Width of the window in canvas units.</summary>
    public static float WindowWidth =>
        GraphicsDevice.WindowSizeRelativeToCanvas.X * Camera.CanvasSize.X;

    /// <summary>
    /// Returns the scale for elements in a wide window, where sizes made for a phone look too small: the window's width divided
    /// by the canvas height, but at least 1 and at most <paramref name="maxScale"/>.
    /// </summary>
    public static float GetWideWindowScale(float maxScale) =>
        Math.Clamp(WindowWidth / Camera.CanvasSize.Y, 1, maxScale);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        FitToWindow();
    }

    protected override void OnUpdate() => FitToWindow();

    /// <summary>Adapts the element to a window that shows this many canvas units on each side of the canvas.</summary>
    protected virtual void OnExtraWidthChanged(float extraPerSide) =>
        FillParent(new(-extraPerSide, 0, -extraPerSide, 0));

    /// <summary>
    /// Adapts the element to the current width of the window. This happens in each frame anyway. Call this method only if the
    /// size must be right before the element is active.
    /// </summary>
    protected void FitToWindow()
    {
        var beyond = (WindowWidth - Camera.CanvasSize.X) / 2;
        if (beyond == _beyond)
            return;
        _beyond = beyond;
        OnExtraWidthChanged(beyond);
    }
}
