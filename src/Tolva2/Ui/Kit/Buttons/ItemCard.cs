namespace Tolva2.Ui;

/// <summary>A button that shows a character or an outfit as a card, in the colour of its rarity.</summary>
public sealed class ItemCard : RaisedButton
{
    /// <summary>Width and height of the picture on the card.</summary>
    public const float ItemSize = 120;

    const float Corner = 30;
    const float Margin = 12;

    internal ItemCard(
        UiKit kit,
        string name,
        Picture item,
        Colour colour,
        string caption,
        Action? click,
        Vector2 size
    )
        : base(name, size, colour, click)
    {
        ContentPanel.IsHorizontal = false;
        ContentPanel.Spacing = 0;
        ContentPanel.Padding = new(0, Margin, 0, 0);
        var window = new Image("Window");
        window.SetSize(new(size.X - Margin * 2, size.Y - 108));
        window.Picture = ControlPictures.RoundedBox(Colour.White.WithAlpha(0.55f), 22);
        window.Add(Item = kit.Icon(item, ItemSize));
        Label = kit.Text(caption, TextStyles.On(colour, 36), size.X - Margin * 2, 82);
        With(window);
        With(Label);
    }

    /// <summary>The picture of the character or outfit.</summary>
    public Image Item { get; }

    /// <summary>The text below the picture, for example a name or what unlocks the character.</summary>
    public Label Label { get; }

    /// <summary>Includes labels that hang over the card's edges, because the focus frame would cross them otherwise.</summary>
    protected override Rect FocusFrameArea
    {
        get
        {
            var (x, y, right, top) = (CanvasArea.X, CanvasArea.Y, CanvasArea.Right, CanvasArea.Top);
            for (var i = 0; i < Object.ChildCount; i++)
                if (
                    Object.Children[i] is { IsActive: true } child
                    && child.Get<Element>() is { } element
                )
                {
                    var area = element.CanvasArea;
                    (x, y) = (Math.Min(x, area.X), Math.Min(y, area.Y));
                    (right, top) = (Math.Max(right, area.Right), Math.Max(top, area.Top));
                }
            return new(x, y, right - x, top - y);
        }
    }

    /// <summary>Does not shrink the contents as other buttons do, because they are made to fit the card.</summary>
    protected override void OnLayout() { }

    protected override Picture BackgroundPicture =>
        ControlPictures.ThickPanel(IsPressed ? Colour.Darker(0.14f) : CurrentColour, Corner);
}
