namespace Tolva2.Ui;

/// <summary>The picture of a popup, on a coloured ground with light rays. Its content is scaled to fit.</summary>
public sealed class PopupPicture : Element
{
    /// <summary>Free space around a content on a coloured ground.</summary>
    const float GroundMargin = 26;
    const float CornerRadius = 40;
    const float MaxScale = 1.6f;

    /// <summary>Limits for the smallest height of the picture beside a text.</summary>
    static readonly (float Min, float Max) MinHeightRange = (500, 640);

    readonly Element _content;
    readonly Element _holder;
    readonly float _margin;

    /// <param name="ground">Colour behind the content, or null if the content has its own ground.</param>
    internal PopupPicture(Element content, Colour? ground, float widthBesideText)
        : base("Picture")
    {
        WidthBesideText = widthBesideText;
        _content = content;
        if (ground is { } colour)
        {
            _margin = GroundMargin;
            var rays = new LightRaysPanel(CornerRadius, (colour, Colour.White));
            Add(rays);
            rays.FillParent();
        }
        // Only this holder is scaled, so that the content can have its own animations.
        Add(_holder = new Element("Stage"));
        _holder.Add(content);
        SetSize(SizeAboveText);
    }

    /// <summary>Width of the picture in a wide window, where the text is beside it.</summary>
    public float WidthBesideText { get; set; }

    /// <summary>Smallest height of the picture in a wide window. It is higher if the text beside it is.</summary>
    public float MinHeightBesideText =>
        Math.Clamp(SizeAboveText.Y, MinHeightRange.Min, MinHeightRange.Max);

    /// <summary>Size of the picture in a tall window, where the text is below it.</summary>
    public Vector2 SizeAboveText => new(PopupCard.ContentWidth, _content.Height + 2 * _margin);

    protected override void OnLayout()
    {
        var room = Size - new Vector2(2 * _margin);
        var scale = Math.Min(room.X / _content.Width, room.Y / _content.Height);
        _holder.Object.LocalScale = new(Math.Clamp(scale, 0.1f, MaxScale));
    }
}
