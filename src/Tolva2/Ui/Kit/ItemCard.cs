namespace Tolva2.Ui;

/// <summary>Something that can be had or worn, in a frame of the colour of its rarity.</summary>
public sealed class ItemCard : RaisedButton
{
    /// <summary>How wide and high the picture is.</summary>
    public const float ItemSize = 120;

    const float Corner = 30;

    /// <summary>What is shown in the frame.</summary>
    public Image Item { get; internal set; } = null!;

    /// <summary>The words below it: a name, a price, or what it takes to get it.</summary>
    public Label Label { get; internal set; } = null!;

    /// <summary>Includes tags that hang over the edges of the card, because the focus frame would cross them otherwise.</summary>
    protected override Rect FocusFrameArea
    {
        get
        {
            var (x, y, right, top) = (CanvasArea.X, CanvasArea.Y, CanvasArea.Right, CanvasArea.Top);
            for (var i = 0; i < Object.ChildCount; i++)
                if (
                    Object.Children[i] is { IsActive: true } part
                    && part.Get<Element>() is { } mark
                )
                {
                    var area = mark.CanvasArea;
                    (x, y) = (Math.Min(x, area.X), Math.Min(y, area.Y));
                    (right, top) = (Math.Max(right, area.Right), Math.Max(top, area.Top));
                }
            return new(x, y, right - x, top - y);
        }
    }

    /// <summary>What stands in the frame has its size already.</summary>
    protected override void OnLayout() { }

    protected override Picture BackgroundPicture =>
        ControlPictures.ThickPanel(IsPressed ? Colour.Darker(0.14f) : CurrentColour, Corner);
}
