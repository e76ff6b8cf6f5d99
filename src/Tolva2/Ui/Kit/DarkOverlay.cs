namespace Tolva2.Ui;

/// <summary>Darkens everything behind it in the whole window. It is invisible until code fades it in.</summary>
public sealed class DarkOverlay : FullWidthElement
{
    public DarkOverlay()
        : base("Veil") => (Alpha, IgnoresPointer) = (0, true);

    /// <summary>Covers the canvas and the window beside it, even if the parent is smaller.</summary>
    protected override void OnExtraWidthChanged(float extraPerSide) =>
        SetSize(Camera.CanvasSize + new Vector2(2 * extraPerSide, 0));

    protected override void Draw(Painter painter) => painter.Fill(LocalArea, Palette.Ink);
}
