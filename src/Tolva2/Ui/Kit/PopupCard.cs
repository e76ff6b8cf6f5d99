using System.Diagnostics.CodeAnalysis;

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

    internal const float ContentSpacing = 36;

    /// <summary>Smallest width of the contents beside a picture. They are as wide as their widest text or button needs.</summary>
    const float MinWidthBesidePicture = 580;

    const float BottomMargin = 60;

    readonly float _topMargin;
    PopupPicture? _picture;

    /// <summary>Free space above and below a text that is lower than the picture beside it.</summary>
    float _extraMargin;

    /// <summary>Width of the contents when they were last placed beside the picture.</summary>
    float _widthBesidePicture;

    /// <summary>Width of the contents in a wide window, or null if the card always keeps its width.</summary>
    float? _wideContentWidth;

    /// <summary>Whether the window was wide when the contents were last placed.</summary>
    bool _isLaidOutForWideWindow;

    internal PopupCard(float width, float topMargin)
        : base("Card")
    {
        _topMargin = topMargin;
        (Spacing, ResizesToChildren, IsPointerTarget) = (ContentSpacing, (false, true), true);
        Padding = new(SideMargin, topMargin, SideMargin, BottomMargin);
        SetSize(new(width, 0));
        Object.Add(new PopupArrival());
    }

    /// <summary>Whether the window is wide enough for a wide card.</summary>
    public static bool IsWindowWide => SplitView.FitsSideBySide(FullWidthElement.WindowWidth);

    [MemberNotNullWhen(true, nameof(_picture))]
    bool IsPictureShown => _picture is { Object.IsActive: true };

    /// <summary>
    /// Adds a picture, which is the first of the contents, or beside them in a wide window. It can be hidden until the popup needs it.
    /// </summary>
    internal void AddPicture(PopupPicture picture) => Add(_picture = picture);

    /// <summary>Sets the width of the contents in a wide window, for example for two columns.</summary>
    public PopupCard WithWideContent(float width)
    {
        _wideContentWidth = width;
        return this;
    }

    /// <summary>Places the contents where they belong, after an animation has moved them.</summary>
    internal void PlaceContents() => OnLayout();

    protected override void OnLayout()
    {
        _isLaidOutForWideWindow = IsWindowWide;
        if (IsPictureShown)
            LayOutWithPicture(_picture);
        else
        {
            if (_wideContentWidth is { } wideWidth)
                Width = 2 * SideMargin + (IsWindowWide ? wideWidth : ContentWidth);
            base.OnLayout();
        }
    }

    void LayOutWithPicture(PopupPicture picture)
    {
        // Setting this property always starts another layout.
        if (picture.IgnoresLayout != IsWindowWide)
            picture.IgnoresLayout = IsWindowWide;
        if (IsWindowWide)
        {
            LayOutBesidePicture(picture);
            return;
        }
        picture.SetSize(picture.SizeAboveText);
        Width = ContentWidth + 2 * SideMargin;
        Padding = new(SideMargin, _topMargin, SideMargin, BottomMargin);
        base.OnLayout();
    }

    void LayOutBesidePicture(PopupPicture picture)
    {
        var left = SideMargin + picture.WidthBesideText + SideMargin;
        _widthBesidePicture = GetWidthBesidePicture();
        Width = left + _widthBesidePicture + SideMargin;
        PlaceText(left);
        var textHeight = Height - Padding.Top - Padding.Bottom;
        var extraMargin = Math.Max(0, picture.MinHeightBesideText - textHeight) / 2;
        if (extraMargin != _extraMargin)
        {
            _extraMargin = extraMargin;
            PlaceText(left);
        }
        var size = new Vector2(picture.WidthBesideText, Height - _topMargin - BottomMargin);
        picture.SetSize(size);
        picture.On(Vector2.Zero, SideMargin + size.X / 2, BottomMargin + size.Y / 2);
    }

    float GetWidthBesidePicture()
    {
        var width = MinWidthBesidePicture;
        for (var i = 0; i < Object.ChildCount; i++)
            if (
                Object.Children[i] is { IsActive: true } child
                && child.Get<Element>() is { IgnoresLayout: false } element
            )
                width = Math.Max(width, element is Label label ? label.TextSize.X : element.Width);
        return Math.Min(width, ContentWidth);
    }

    void PlaceText(float left)
    {
        Padding = new(left, _topMargin + _extraMargin, SideMargin, BottomMargin + _extraMargin);
        base.OnLayout();
    }

    protected override void OnUpdate()
    {
        // A new window size or text does not always start a layout.
        if (
            _isLaidOutForWideWindow != IsWindowWide
            || (IsWindowWide && IsPictureShown && _widthBesidePicture != GetWidthBesidePicture())
        )
            OnLayout();
    }
}
