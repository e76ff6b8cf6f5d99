namespace Tolva2.Ui;

/// <summary>Background in the colours of a screen or an occasion, as large as the window.</summary>
public sealed class ThemedBackground(ScreenTheme theme) : FullCanvasElement("Backdrop")
{
    public ScreenTheme Theme { get; set; } = theme;

    protected override void Draw(Painter painter)
    {
        painter.FillOutsideCanvas(LocalArea, Theme.Top, Theme.Bottom);
        painter.Add(
            [new Quad(Atlas.WhiteRegion, LocalArea, Theme.Top, Theme.Bottom)],
            Vector2.Zero,
            Colour.White
        );
    }
}
