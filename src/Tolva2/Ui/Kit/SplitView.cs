namespace Tolva2.Ui;

/// <summary>
/// A screen of a picture and of what is said and pressed about it. In a tall window both share the canvas. In a wide one the
/// picture has the left half, up to twice as large, and the words have the right one. Its properties are set before it is shown.
/// </summary>
public sealed class SplitView : FullWidthElement
{
    const float MaxPictureScale = 2;

    /// <summary>Around the picture: the wallet stands above it, and the tabs of the menu below.</summary>
    static readonly Insets PictureMargin = new(70, 160, 70, 330);

    /// <summary>Around the words: the way out stands above them.</summary>
    static readonly Insets DetailsMargin = new(0, 190, 0, 170);

    /// <summary>A list goes on behind the lower edge, and needs no air there.</summary>
    static readonly Insets ListMargin = new(0, 190, 0, 60);

    const float MaxDetailsScale = 1.25f;

    Element _pictureHolder = null!;
    Element _details = null!;
    Vector2 _pictureSize;
    float _height;
    float _scale = 1;
    float _maxDetailsHeight = float.PositiveInfinity;
    (float Foot, float Height) _stackedListPlace;

    /// <summary>The window has another shape.</summary>
    public event Action? LayoutChanged;

    /// <summary>In a window wider than two of these, both stay together.</summary>
    public float MaxHalfWidth { get; set; } = 1750;

    /// <summary>How much lower a picture stands beside the words that reaches up to the wallet, and has no tabs below it.</summary>
    public float DownwardPictureOffset { get; set; }

    /// <summary>What a picture among the words leaves free at its sides, for what hangs there.</summary>
    public Insets StackedPictureMargin { get; set; }

    /// <summary>One of the words. Beside the picture it takes the whole height.</summary>
    public Element? List
    {
        get;
        set => (field, _stackedListPlace) = (value, (value!.AnchoredPosition.Y, value.Height));
    }

    /// <summary>What hangs on the right side of a wide window takes so much from the words.</summary>
    public float ReservedRightWidth { get; set; }

    /// <summary>Whether a window has room for both beside each other.</summary>
    public static bool FitsSideBySide(float windowWidth) => windowWidth >= 2 * Camera.CanvasSize.X;

    /// <summary>Whether the picture and the words stand beside each other.</summary>
    public bool IsSideBySide { get; private set; }

    /// <summary>How large the picture stands there now, in shares of its own size.</summary>
    public float PictureScale => _pictureHolder.Object.LocalScale.X;

    Vector2 StackedPicturePosition =>
        new((StackedPictureMargin.Left - StackedPictureMargin.Right) / 2, _height);

    public static SplitView Make(Element picture, float pictureY, Element details)
    {
        var sides = New<SplitView>("Sides");
        (sides._pictureSize, sides._height) = (picture.Size, pictureY);
        // The picture has movements of its own.
        sides.Add(sides._pictureHolder = New<Element>("Stage"));
        sides._pictureHolder.SetSize(picture.Size);
        sides._pictureHolder.Add(picture);
        picture.FillParent();
        sides.Add(sides._details = details);
        sides.FitToWindow();
        return sides;
    }

    /// <summary>Makes room for words: the picture goes to another height above the middle, where it stands among them.</summary>
    public void MovePicture(float pictureY, float scale = 1, float seconds = 0)
    {
        (_height, _scale) = (pictureY, scale);
        if (IsSideBySide)
            return;
        Tweens.Kill(_pictureHolder);
        _pictureHolder.GlideTo(StackedPicturePosition, seconds);
        _pictureHolder.GrowTo(scale, seconds);
    }

    /// <summary>
    /// Beside the picture, the words hang on the top and the foot of so much instead of the whole side. Words that are still to come
    /// have their room there, too: what can be pressed does not move.
    /// </summary>
    public SplitView LimitDetailsHeight(float maxHeight)
    {
        _maxDetailsHeight = maxHeight;
        OnResized();
        return this;
    }

    /// <summary>Whether an arrow leads from the picture, or something in it, to the words beside it.</summary>
    public static bool ArrowKeyLeadsToDetails(Element picture, Vector2 direction) =>
        direction.X > 0 && picture.Object.GetInParents<SplitView>() is { IsSideBySide: true };

    protected override void OnResized()
    {
        if (_details is null || Height == 0)
            return;
        Tweens.Kill(_pictureHolder);
        IsSideBySide = FitsSideBySide(Width);
        if (IsSideBySide)
            Part(Math.Min(Width / 2, MaxHalfWidth));
        else
            ArrangeStacked();
        Safely.Raise(LayoutChanged);
    }

    void Part(float halfWidth)
    {
        var room = new Vector2(halfWidth, Height) - GetTotalMargin(PictureMargin);
        var growth = Math.Min(room.X / _pictureSize.X, room.Y / _pictureSize.Y);
        PlaceSide(
            _pictureHolder,
            _pictureSize * Math.Min(growth, MaxPictureScale),
            -halfWidth / 2,
            PictureMargin
        );
        _pictureHolder.AnchoredPosition -= new Vector2(0, DownwardPictureOffset);
        _pictureHolder.Object.LocalScale = Vector3.One;
        var taken = Math.Max(0, ReservedRightWidth - (Width / 2 - halfWidth));
        var scale = Math.Min((halfWidth - taken) / Camera.CanvasSize.X, MaxDetailsScale);
        var margin = List is null ? DetailsMargin : ListMargin;
        var height = Math.Min(_maxDetailsHeight, (Height - margin.Top - margin.Bottom) / scale);
        PlaceSide(_details, new(Camera.CanvasSize.X, height), (halfWidth - taken) / 2, margin);
        _details.Object.LocalScale = new(scale);
        PlaceList(0, height);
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
        PlaceSide(_pictureHolder, _pictureSize - GetTotalMargin(StackedPictureMargin), 0, default);
        _pictureHolder.AnchoredPosition = StackedPicturePosition;
        _pictureHolder.Object.LocalScale = new(_scale);
        PlaceSide(_details, Camera.CanvasSize, 0, default);
        _details.Object.LocalScale = Vector3.One;
        PlaceList(_stackedListPlace.Foot, _stackedListPlace.Height);
    }

    static void PlaceSide(Element side, Vector2 size, float x, Insets margin)
    {
        side.SetSize(size);
        side.AnchoredPosition = new(x, (margin.Bottom - margin.Top) / 2);
    }

    static Vector2 GetTotalMargin(Insets margin) =>
        new(margin.Left + margin.Right, margin.Top + margin.Bottom);
}
