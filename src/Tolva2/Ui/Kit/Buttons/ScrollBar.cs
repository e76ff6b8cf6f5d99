namespace Tolva2.Ui;

/// <summary>A scroll bar at the right edge of a list. It can be dragged, and fades out when the list stands still.</summary>
public sealed class ScrollBar : Element
{
    /// <summary>Width that the bar takes at the edge of the list.</summary>
    internal const float ReservedWidth = 24;

    /// <summary>Width of the area that reacts to the pointer. It is wider than the visible bar, which is hard to hit.</summary>
    const float PointerTargetWidth = 48;

    const float Thickness = 14;
    const float MinThumbLength = 110;
    const float SecondsUntilFadeOut = 1;
    const float FadeIn = 0.15f;
    const float FadeOut = 0.2f;

    readonly ScrollView _list;
    readonly Image _thumb;
    double _movedAt = double.NegativeInfinity;
    bool _isShown;
    float _grabOffset;

    internal ScrollBar(ScrollView list)
    {
        _list = list;
        IsPointerTarget = true;
        Alpha = 0;
        // The anchors make the bar as high as the list once it is added to the list.
        Anchors = (Vector2.UnitX, Vector2.One);
        Pivot = new(1, 0.5f);
        SetSize(new(PointerTargetWidth, 0));
        Add(_thumb = new Image("Thumb"));
        _thumb.Anchors = (new(1, 0.5f), new(1, 0.5f));
        _thumb.Picture = ControlPictures.Pill(Palette.Ink.WithAlpha(0.55f), Thickness);
        // The picture of a pill is horizontal, but the thumb must be vertical.
        _thumb.Object.LocalRotation = Maths.RotationAboutZ(90);
    }

    public bool IsPressed { get; private set; }

    protected override bool HandlesDrag(Vector2 movement) => true;

    protected override void OnPointerDown(Vector2 canvasPosition)
    {
        IsPressed = true;
        var y = CanvasToLocal(canvasPosition).Y - _thumb.AnchoredPosition.Y;
        // After a press above or below the thumb, the middle of the thumb jumps to the pointer.
        _grabOffset = MathF.Abs(y) <= Length / 2 ? y : 0;
        Follow(canvasPosition);
    }

    protected override void OnDrag(Vector2 canvasPosition, Vector2 movement) =>
        Follow(canvasPosition);

    protected override void OnPointerUp(Vector2 canvasPosition, bool isInside) => IsPressed = false;

    protected override void OnPointerCancelled() => IsPressed = false;

    protected override void OnLateUpdate()
    {
        if (IsPressed || _list.IsScrolling)
            _movedAt = Clock.RealTime;
        SetShown(ThumbTravel > 0 && Clock.RealTime < _movedAt + SecondsUntilFadeOut);
        if (Alpha <= 0)
            return;
        _thumb.SetSize(new(Length, Thickness));
        _thumb.AnchoredPosition = new(
            -ReservedWidth / 2,
            (_list.NormalizedPosition.Y - 0.5f) * ThumbTravel
        );
    }

    float Length =>
        Math.Max(MinThumbLength, Height * Height / Math.Max(Height, _list.Content?.Height ?? 0));

    /// <summary>How far the thumb can move. 0 if the list is too short to scroll.</summary>
    float ThumbTravel => Height - Length;

    void Follow(Vector2 canvasPosition)
    {
        if (ThumbTravel > 0)
            _list.NormalizedPosition = _list.NormalizedPosition with
            {
                Y = (CanvasToLocal(canvasPosition).Y - _grabOffset) / ThumbTravel + 0.5f,
            };
    }

    void SetShown(bool isShown)
    {
        if (isShown == _isShown)
            return;
        _isShown = isShown;
        Tweens.Kill(this);
        this.FadeTo(isShown ? 1 : 0, isShown ? FadeIn : FadeOut);
    }
}
