namespace Tolva2.Ui;

/// <summary>Darkens everything behind it in the whole window. It is invisible until code fades it in.</summary>
public sealed class DarkOverlay : FullCanvasElement
{
    public DarkOverlay()
        : base("Veil") => (Alpha, IgnoresPointer) = (0, true);

    protected override void Draw(Painter painter) => painter.Fill(LocalArea, Palette.Ink);
}
