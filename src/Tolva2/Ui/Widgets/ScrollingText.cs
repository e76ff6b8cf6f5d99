namespace Tolva2.Ui;

/// <summary>A line of text that scrolls from right to left in an endless loop.</summary>
[UnusedInGame(Reason = "no text is too long for its place")]
public sealed class ScrollingText : Element
{
    const float Gap = 80;

    readonly TextLayout _layout = new();

    public ScrollingText() => ClipsChildren = true;

    public string Text { get; set; } = "";

    public TextStyle Style { get; init; } = new();

    public float UnitsPerSecond { get; init; } = 200;

    protected override void Draw(Painter painter)
    {
        _layout.Set(
            Text,
            Style,
            float.PositiveInfinity,
            float.PositiveInfinity,
            parsesMarkup: false
        );
        if (_layout.Size.X <= 0)
            return;
        var length = _layout.Size.X + Gap;
        var y = LocalArea.Centre.Y - _layout.Size.Y / 2;
        for (var x = -(Clock.UnscaledTime * UnitsPerSecond % length); x < Width; x += length)
            painter.Add(_layout.Quads, new(LocalArea.X + x, y), Colour.White);
    }
}
