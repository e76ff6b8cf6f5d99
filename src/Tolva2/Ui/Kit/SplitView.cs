namespace Tolva2.Ui;

/// <summary>
/// Layout for a screen with a picture and details about it, such as texts and buttons. In a tall window, the details are above
/// and below the picture. In a wide one, the picture is at the left and the details are at the right. Both are as large as
/// possible, close together, and centred at the same height. Set the properties before the screen is shown.
/// </summary>
public sealed class SplitView : FullWidthElement
{
    const float MaxPictureScale = 2;

    /// <summary>Largest width of each half. In a wider window, both halves stay near the middle.</summary>
    const float MaxHalfWidth = 1750;

    /// <summary>Smallest free space at the left and right edges of a wide window.</summary>
    const float SideMargin = 70;

    /// <summary>Free space above and below both halves of a wide window. The header and the back button are above them.</summary>
    static readonly Insets Margin = new(0, 190, 0, 170);

    /// <summary>Replaces <see cref="Margin"/> if there is a list, which may reach closer to the bottom.</summary>
    static readonly Insets ListMargin = new(0, 190, 0, 60);

    /// <summary>Replaces <see cref="Margin"/> for the details if there is a nav bar, for which they leave space.</summary>
    static readonly Insets DetailsMarginAboveNavBar = new(0, 190, 0, 0);

    /// <summary>Replaces <see cref="Margin"/> for the picture and for a list if there is a nav bar below it.</summary>
    static readonly Insets MarginAboveNavBar = new(0, 160, 0, 330);

    const float MaxDetailsScale = 1.58f;

    /// <summary>Height that the details need in a wide window if nobody has limited it.</summary>
    const float DefaultDetailsHeight = 1248;

    /// <summary>Height that a list needs in a wide window. It can be low, because lists scroll.</summary>
    const float MinListHeight = 1150;

    /// <summary>Free space at the left and right of the details, before they are scaled.</summary>
    const float DetailsSideMargin = 40;

    /// <summary>Part of the free width that is between the picture and the details. The rest is at both sides.</summary>
    const float GapFraction = 0.2f;

    /// <summary>Smallest space between the details and a picture that reaches beyond the middle of the window.</summary>
    const float MinGap = 60;

    const float MoveToMiddleSeconds = 0.35f;

    readonly Element _pictureHolder;
    readonly Element _details;
    readonly Vector2 _pictureSize;
    float _pictureY;
    float _stackedPictureScale = 1;
    float _maxDetailsHeight = float.PositiveInfinity;
    float _detailsDrop;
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

    /// <summary>Raised after the picture and the details were arranged for a new window size.</summary>
    public event Action? LayoutChanged;

    /// <summary>
    /// Free space at the left and right of the picture in a wide window. If the right one is negative, the picture may reach beyond
    /// the middle, as far as the details leave room.
    /// </summary>
    public Insets PictureSideMargins { get; set; } = new(SideMargin, 0, SideMargin, 0);

    /// <summary>
    /// Part of the picture's width that is in use, from 0 to 1. In a wide window, the details stand close to that part.
    /// </summary>
    public float UsedPictureFraction
    {
        get;
        set
        {
            field = value;
            OnResized();
        }
    } = 1;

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

    /// <summary>
    /// Whether the picture begins at the same height as the details in a wide window, instead of being centred beside them. Looks
    /// better if both consist of cards.
    /// </summary>
    public bool AlignsTops { get; set; }

    /// <summary>How far the picture is moved down in a wide window, for example to keep it below the header.</summary>
    public float DownwardPictureOffset { get; set; }

    /// <summary>Free space beside the picture in a tall window, for example for buttons.</summary>
    public Insets PictureMarginWhenStacked { get; set; }

    /// <summary>A list among the details, or null. In a wide window, it takes the whole height of the right half.</summary>
    public Element? List
    {
        get;
        set => (field, _stackedListPlace) = (value, (value!.AnchoredPosition.Y, value.Height));
    }

    /// <summary>Width that the details leave free at the right edge of a wide window, for example for buttons.</summary>
    public float ReservedRightWidth
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            OnResized();
        }
    } = SideMargin;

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

    /// <summary>Current scale of the picture. In a wide window it is 1, because the picture is resized instead.</summary>
    public float PictureScale => _pictureHolder.Object.LocalScale.X;

    Vector2 PicturePositionWhenStacked =>
        new((PictureMarginWhenStacked.Left - PictureMarginWhenStacked.Right) / 2, _pictureY);

    /// <summary>
    /// Moves and scales the picture in a tall window, for example to make room for more details. <paramref name="pictureY"/> is
    /// the height of the picture's middle above the middle of the window. In a wide window, the picture does not move.
    /// </summary>
    public void MovePicture(float pictureY, float scale = 1, float seconds = 0)
    {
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

    /// <summary>
    /// Moves the details down in a wide window, for example until a button appears below them. <paramref name="distance"/> is
    /// measured before the details are scaled.
    /// </summary>
    public void LowerDetails(float distance, float seconds = 0)
    {
        var way = distance - _detailsDrop;
        _detailsDrop = distance;
        if (!IsSideBySide || way == 0)
            return;
        Tweens.Kill(_details, complete: true);
        var offset = new Vector2(0, -way * _details.Object.LocalScale.Y);
        _details.GlideTo(_details.AnchoredPosition + offset, seconds);
    }

    /// <summary>Whether an element belongs to the picture of a wide window, with details beside it.</summary>
    public static bool IsBesideDetails(Element element) =>
        element.Object.GetInParents<SplitView>() is { IsSideBySide: true };

    protected override void OnResized()
    {
        if (Height == 0)
            return;
        Tweens.Kill(_pictureHolder);
        Tweens.Kill(_details);
        IsSideBySide = FitsSideBySide(Width);
        if (IsSideBySide)
            ArrangeSideBySide(Math.Min(Width / 2, MaxHalfWidth));
        else
            ArrangeStacked();
        Safely.Raise(LayoutChanged);
    }

    void ArrangeSideBySide(float halfWidth)
    {
        var margin = (List is not null, IsAboveNavBar) switch
        {
            (true, true) => MarginAboveNavBar,
            (true, false) => ListMargin,
            (false, true) => DetailsMarginAboveNavBar,
            (false, false) => Margin,
        };
        var reservedWidth = Math.Max(0, ReservedRightWidth - (Width / 2 - halfWidth));
        var scale = GetDetailsScale(halfWidth - reservedWidth, Height - margin.Top - margin.Bottom);
        var height = Math.Min(_maxDetailsHeight, (Height - margin.Top - margin.Bottom) / scale);
        PlaceSide(_details, new(Camera.CanvasSize.X, height), 0, margin);
        _details.Object.LocalScale = new(scale);
        _details.AnchoredPosition -= new Vector2(0, _detailsDrop * scale);
        PlaceList(0, height);
        var widthBesideDetails =
            2 * halfWidth - reservedWidth - PictureSideMargins.Left - DetailsWidth * scale - MinGap;
        PlacePicture(
            PictureSideMargins.Right < 0
                ? Math.Min(halfWidth, widthBesideDetails + GetTotalMargin(PictureSideMargins).X)
                : halfWidth,
            IsAboveNavBar ? MarginAboveNavBar : margin
        );
        MoveTogether(-halfWidth + PictureSideMargins.Left, halfWidth - reservedWidth);
        if (AlignsTops)
            _pictureHolder.AnchoredPosition += new Vector2(
                0,
                GetTop(_details) - GetTop(_pictureHolder)
            );
        if (IsPictureAlone)
            _pictureHolder.AnchoredPosition = _pictureHolder.AnchoredPosition with { X = 0 };
    }

    /// <summary>Returns the largest scale at which the details fit into this width and height.</summary>
    float GetDetailsScale(float availableWidth, float availableHeight)
    {
        var neededHeight = Math.Min(
            _maxDetailsHeight,
            List is null ? DefaultDetailsHeight : MinListHeight
        );
        return Math.Min(
            availableWidth / (DetailsWidth + 2 * DetailsSideMargin),
            Math.Min(availableHeight / neededHeight, MaxDetailsScale)
        );
    }

    /// <summary>Puts the picture and the details close together, in the middle between these two horizontal positions.</summary>
    void MoveTogether(float left, float right)
    {
        var pictureWidth = _pictureHolder.Width * UsedPictureFraction;
        var detailsWidth = DetailsWidth * _details.Object.LocalScale.X;
        var freeWidth = right - left - pictureWidth - detailsWidth;
        // If there is too little room, the picture may reach below the details, but neither leaves its side.
        var gap = Math.Max(
            freeWidth < 0
                ? freeWidth
                : Math.Max(freeWidth * GapFraction, Math.Min(freeWidth, MinGap)),
            PictureSideMargins.Right
        );
        var sideMargin = (freeWidth - gap) / 2;
        _pictureHolder.AnchoredPosition = _pictureHolder.AnchoredPosition with
        {
            X = left + sideMargin + pictureWidth / 2,
        };
        _details.AnchoredPosition = _details.AnchoredPosition with
        {
            X = right - sideMargin - detailsWidth / 2,
        };
    }

    static float GetTop(Element side) =>
        side.AnchoredPosition.Y + side.Height * side.Object.LocalScale.Y / 2;

    void PlacePicture(float widthWithMargin, Insets margin)
    {
        var availableSize =
            new Vector2(widthWithMargin, Height)
            - GetTotalMargin(PictureSideMargins)
            - GetTotalMargin(margin);
        var scale = Math.Min(availableSize.X / _pictureSize.X, availableSize.Y / _pictureSize.Y);
        PlaceSide(_pictureHolder, _pictureSize * Math.Min(scale, MaxPictureScale), 0, margin);
        _pictureHolder.AnchoredPosition -= new Vector2(0, DownwardPictureOffset);
        _pictureHolder.Object.LocalScale = Vector3.One;
    }

    void PlaceList(float bottom, float height)
    {
        if (List is null)
            return;
        List.Height = height;
        List.AnchoredPosition = List.AnchoredPosition with { Y = bottom };
    }

    void ArrangeStacked()
    {
        PlaceSide(
            _pictureHolder,
            _pictureSize - GetTotalMargin(PictureMarginWhenStacked),
            0,
            default
        );
        _pictureHolder.AnchoredPosition = PicturePositionWhenStacked;
        _pictureHolder.Object.LocalScale = new(_stackedPictureScale);
        PlaceSide(_details, Camera.CanvasSize, 0, default);
        _details.Object.LocalScale = Vector3.One;
        PlaceList(_stackedListPlace.Bottom, _stackedListPlace.Height);
    }

    static void PlaceSide(Element side, Vector2 size, float x, Insets margin)
    {
        side.SetSize(size);
        side.AnchoredPosition = new(x, (margin.Bottom - margin.Top) / 2);
    }

    static Vector2 GetTotalMargin(Insets margin) =>
        new(margin.Left + margin.Right, margin.Top + margin.Bottom);
}
