namespace Tolva2.Ui;

/// <summary>The dark area behind a popup. It blocks clicks on everything behind it, and can be clicked itself.</summary>
public sealed class PopupBackdrop : Button
{
    public PopupBackdrop()
        : base("Shade") => IsMultiplied = true;

    protected override bool IsFocusable => false;

    protected override void Draw(Painter painter)
    {
        painter.Fill(LocalArea, Palette.Dusk);
        painter.FillOutsideCanvas(LocalArea, Palette.Dusk, Palette.Dusk);
    }
}
