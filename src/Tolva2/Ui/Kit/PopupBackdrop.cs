namespace Tolva2.Ui;

/// <summary>The dark veil below a popup. It keeps the pointer from what lies below, and may be clicked.</summary>
public sealed class PopupBackdrop : Button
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
