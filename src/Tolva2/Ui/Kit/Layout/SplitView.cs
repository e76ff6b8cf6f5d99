namespace Tolva2.Ui;

/// <summary>
/// Layout for a screen with a picture and details about it, such as texts and buttons. In a tall window, the details are above
/// and below the picture. In a wide one, the picture is at the left and the details are at the right, both as large as possible.
/// Set the properties before the screen is shown.
/// </summary>
public sealed class SplitView : FullWidthElement
{
    const float MaxPictureScale = 2;
    const float MaxDetailsScale = 1.58f;

    /// <summary>Largest width of each half. In a wider window, both halves stay near the middle.</summary>
    const float MaxHalfWidth = 1750;

    /// <summary>Smallest free space at the left and right of the picture and of the details in a wide window.</summary>
    const float SideMargin = 40;

    /// <summary>Free space at the top of a wide window, for the header, and as much at the bottom.</summary>
    const float TopMargin = 190;

    /// <summary>Height that the details need in a wide window if nobody has limited it.</summary>
    const float DefaultDetailsHeight = 1248;

    /// <summary>Part of the free width of a wide window that is at each side. The rest is between picture and details.</summary>
    const float FreeWidthAtEachSide = 0.35f;

    const float MoveToMiddleSeconds = 0.35f;

    readonly Element _pictureHolder;
    readonly Element _details;
    readonly Vector2 _pictureSize;
    float _pictureY;
    float _stackedPictureScale = 1;
    float _maxDetailsHeight = float.PositiveInfinity;
    (float Bottom, float Height) _stackedListPlace;

    public SplitView(Element picture, float pictureY, Element details)
        : base("Sides")
    {
        (_pictureSize, _pictureY) = (picture.Size, pictureY);
        // The layout moves and scales only this holder, so that the picture can have its own animations.
        Add(_pictureHolder = new Element("Stage"));
        _pictureHolder.SetSize(picture.Size);
        _pictureHolder.Add(picture);
        picture.FillParent();
        Add(_details = details);
        FitToWindow();
    }

    /// <summary>Width of the widest element among the details. Narrow details can be enlarged more in a wide window.</summary>
    public float DetailsWidth { get; set; } = 1000;

    /// <summary>
    /// Whether the picture and a list leave space for the nav bar in a wide window. Details without a list must have that space
    /// at their lower edge.
    /// </summary>
    public bool IsAboveNavBar
    {
        get;
        set
        {
            field = value;
            OnResized();
        }
    }

    /// <summary>Free space beside the picture in a tall window, for example for buttons.</summary>
    public Insets PictureMarginWhenStacked { get; set; }

    /// <summary>A list among the details, or null. In a wide window, it takes the whole height of the right half.</summary>
    public Element? List
    {
        get;
        set => (field, _stackedListPlace) = (value, (value!.AnchoredPosition.Y, value.Height));
    }

    /// <summary>Width that stays free at both edges of a wide window, for example for buttons.</summary>
    public float ReservedWidth
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            OnResized();
        }
    }

    /// <summary>
    /// Whether there are no details at the moment. In a wide window, the picture is in the middle then, instead of beside an empty
    /// half.
    /// </summary>
    public bool IsPictureAlone
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            var oldPosition = _pictureHolder.AnchoredPosition;
            OnResized();
            var newPosition = _pictureHolder.AnchoredPosition;
            _pictureHolder.AnchoredPosition = oldPosition;
            _pictureHolder.GlideTo(newPosition, MoveToMiddleSeconds);
        }
    }

    /// <summary>Whether a window is wide enough for the picture and the details side by side.</summary>
    public static bool FitsSideBySide(float windowWidth) => windowWidth >= 2 * Camera.CanvasSize.X;

    /// <summary>Whether the details are beside the picture, instead of above and below it.</summary>
    public bool IsSideBySide { get; private set; }

    Vector2 PicturePositionWhenStacked =>
        new((PictureMarginWhenStacked.Left - PictureMarginWhenStacked.Right) / 2, _pictureY);

    /// <summary>
    /// Moves and scales the picture in a tall window, for example to make room for more details. <paramref name="pictureY"/> is
    /// the height of the picture's middle above the middle of the window. In a wide window, the picture does not move.
    /// </summary>
    public void MovePicture(float pictureY, float scale = 1, float seconds = 0)
    {
        if (_pictureY == pictureY && _stackedPictureScale == scale)
            return;
        (_pictureY, _stackedPictureScale) = (pictureY, scale);
        if (IsSideBySide)
            return;
        Tweens.Kill(_pictureHolder);
        _pictureHolder.GlideTo(PicturePositionWhenStacked, seconds);
        _pictureHolder.GrowTo(scale, seconds);
    }

    /// <summary>
    /// Limits the height of the details in a wide window, so that the upper and the lower ones are not too far apart. Include the
    /// height of details that appear later, because buttons should not move then.
    /// </summary>
    public SplitView LimitDetailsHeight(float maxHeight)
    {
        _maxDetailsHeight = maxHeight;
        OnResized();
        return this;
    }

    /// <summary>Whether an element belongs to the picture of a wide window, with details beside it.</summary>
    public static bool IsBesideDetails(Element element) =>
        element.Object.GetInParents<SplitView>() is { IsSideBySide: true };

    protected override void OnResized()
    {
        if (Height == 0)
            return;
        Tweens.Kill(_pictureHolder);
        IsSideBySide = FitsSideBySide(Width);
        if (IsSideBySide)
            ArrangeSideBySide(Math.Min(Width / 2 - ReservedWidth, MaxHalfWidth));
        else
            ArrangeStacked();
    }

    void ArrangeSideBySide(float halfWidth)
    {
        var bottom = IsAboveNavBar ? NavBarController.ReservedHeight : TopMargin;
        var pictureRoom = new Vector2(halfWidth - 2 * SideMargin, Height - TopMargin - bottom);
        var pictureScale = Math.Min(
            Math.Min(pictureRoom.X / _pictureSize.X, pictureRoom.Y / _pictureSize.Y),
            MaxPictureScale
        );
        _pictureHolder.SetSize(_pictureSize * pictureScale);
        _pictureHolder.Object.LocalScale = Vector3.One;

        var detailsBottom = IsAboveNavBar && List is null ? 0 : bottom;
        var detailsRoom = Height - TopMargin - detailsBottom;
        var detailsScale = Math.Min(
            (halfWidth - 2 * SideMargin) / DetailsWidth,
            Math.Min(
                detailsRoom / Math.Min(_maxDetailsHeight, DefaultDetailsHeight),
                MaxDetailsScale
            )
        );
        var detailsHeight = Math.Min(_maxDetailsHeight, detailsRoom / detailsScale);
        _details.SetSize(new(Camera.CanvasSize.X, detailsHeight));
        _details.Object.LocalScale = new(detailsScale);
        PlaceList(0, detailsHeight);

        var (pictureWidth, detailsWidth) = (_pictureHolder.Width, DetailsWidth * detailsScale);
        var margin = (2 * halfWidth - pictureWidth - detailsWidth) * FreeWidthAtEachSide;
        _pictureHolder.AnchoredPosition = new(
            IsPictureAlone ? 0 : margin + pictureWidth / 2 - halfWidth,
            (bottom - TopMargin) / 2
        );
        _details.AnchoredPosition = new(
            halfWidth - margin - detailsWidth / 2,
            (detailsBottom - TopMargin) / 2
        );
    }

    void ArrangeStacked()
    {
        var margin = PictureMarginWhenStacked;
        _pictureHolder.SetSize(
            _pictureSize - new Vector2(margin.Left + margin.Right, margin.Top + margin.Bottom)
        );
        _pictureHolder.AnchoredPosition = PicturePositionWhenStacked;
        _pictureHolder.Object.LocalScale = new(_stackedPictureScale);
        _details.SetSize(Camera.CanvasSize);
        _details.AnchoredPosition = Vector2.Zero;
        _details.Object.LocalScale = Vector3.One;
        PlaceList(_stackedListPlace.Bottom, _stackedListPlace.Height);
    }

    void PlaceList(float bottom, float height)
    {
        if (List is null)
            return;
        List.Height = height;
        List.AnchoredPosition = List.AnchoredPosition with { Y = bottom };
    }
}
