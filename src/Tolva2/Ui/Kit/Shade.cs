namespace Tolva2.Ui;

/// <summary>The dark veil below a popup. It keeps the pointer from what lies below, and may be clicked.</summary>
public sealed class Shade : Button
{
    const float Darkness = 0.6f;

    protected override bool TakesFocus => false;

    protected override void Draw(Painter painter)
    {
        var dark = Palette.Ink.WithAlpha(Darkness);
        painter.Fill(Inside, dark);
        painter.CoverSurroundings(Inside, dark, dark);
    }
}
