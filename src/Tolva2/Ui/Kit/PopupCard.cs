namespace Tolva2.Ui;

/// <summary>
/// The card of a popup. Its contents are in a column. A wide window has room for a wider card with the picture beside them.
/// </summary>
public sealed class PopupCard : StackPanel
{
    /// <summary>Free space at the left and right of the contents.</summary>
    public const float SideMargin = 48;

    /// <summary>Width of the contents in a tall window.</summary>
    public const float ContentWidth = 804;

    const float BottomMargin = 60;

    readonly float _topMargin;
    PopupPicture? _picture;
    float _wideContentWidth = ContentWidth;

    internal PopupCard(float width, float topMargin)
        : base("Card")
    {
        _topMargin = topMargin;
        (Spacing, ResizesToChildren, IsPointerTarget) = (36, (false, true), true);
        Padding = new(SideMargin, topMargin, SideMargin, BottomMargin);
        SetSize(new(width, 0));
    }

    /// <summary>Whether the window is wide enough for a wide card.</summary>
    public static bool IsWindowWide => SplitView.FitsSideBySide(FullWidthElement.WindowWidth);

    /// <summary>Adds a picture, which is the first of the contents, or beside them in a wide window.</summary>
    internal void AddPicture(PopupPicture picture) => Add(_picture = picture);

    /// <summary>Sets the width of the contents in a wide window, for example for two columns.</summary>
    public PopupCard WithWideContent(float width)
    {
        _wideContentWidth = width;
        return this;
    }

    protected override void OnLayout()
    {
        if (_picture is not null)
            LayOutWithPicture(_picture);
        else
        {
            if (_wideContentWidth != ContentWidth)
                Width = 2 * SideMargin + (IsWindowWide ? _wideContentWidth : ContentWidth);
            base.OnLayout();
        }
    }

    void LayOutWithPicture(PopupPicture picture)
    {
        picture.IgnoresLayout = IsWindowWide;
        var left = SideMargin;
        if (IsWindowWide)
            left += picture.WidthBesideText + SideMargin;
        else
            picture.SetSize(picture.SizeAboveText);
        Width = left + ContentWidth + SideMargin;
        Padding = new(left, _topMargin, SideMargin, BottomMargin);
        base.OnLayout();
        if (!IsWindowWide)
            return;
        var missingHeight = picture.MinHeightBesideText - (Height - _topMargin - BottomMargin);
        if (missingHeight > 0)
        {
            var margin = missingHeight / 2;
            Padding = new(left, _topMargin + margin, SideMargin, BottomMargin + margin);
            base.OnLayout();
        }
        picture.SetSize(new(picture.WidthBesideText, Height - _topMargin - BottomMargin));
        picture.At(Vector2.Zero, SideMargin, BottomMargin);
    }

    protected override void OnUpdate()
    {
        // A new window size does not always start a layout.
        if (_picture is not null && _picture.IgnoresLayout != IsWindowWide)
            OnLayout();
    }
}
