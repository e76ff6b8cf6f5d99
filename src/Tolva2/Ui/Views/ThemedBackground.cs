namespace Tolva2.Ui;

/// <summary>Background as large as the window: water, or another theme.</summary>
public sealed class ThemedBackground() : FullCanvasElement("Backdrop")
{
    public ScreenTheme Theme { get; set; } = ScreenTheme.Water;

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
