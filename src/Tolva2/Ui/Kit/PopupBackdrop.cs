namespace Tolva2.Ui;

/// <summary>The dark area behind a popup. It blocks clicks on everything behind it, and can be clicked itself.</summary>
public sealed class PopupBackdrop() : Button("Shade")
{
    const float Darkness = 0.6f;

    protected override bool IsFocusable => false;

    protected override void Draw(Painter painter)
    {
        var dark = Palette.Ink.WithAlpha(Darkness);
        painter.Fill(LocalArea, dark);
        painter.FillOutsideCanvas(LocalArea, dark, dark);
    }
}
