using Tolva2.Ui;

namespace Tolva2.CharacterUi;

/// <summary>
/// Layout for a screen with a collection: tabs above a list of cards, and a picture at the left of both. A tall window shows the
/// picture above them, or not at all.
/// </summary>
public sealed class CollectionLayout : FullWidthElement
{
    /// <summary>Part of a wide window's width that the picture takes.</summary>
    const float PictureFraction = 0.44f;
    const float MaxPictureScale = 1.6f;

    /// <summary>Free space above everything, where the header is. In a wide window, the header is only above the picture.</summary>
    const float HeaderHeight = 145;
    const float TabsTopInWideWindow = 56;
    const float RightMarginInWideWindow = 100;
    const float Gap = 20;

    readonly Element _picture;
    readonly TabBar _tabs;
    readonly CardGrid _cards;
    readonly bool _isPictureAboveTabs;

    /// <param name="isPictureAboveTabs">Whether a tall window shows the picture.</param>
    public CollectionLayout(
        Element picture,
        TabBar tabs,
        CardGrid cards,
        bool isPictureAboveTabs = false
    )
        : base("Collection")
    {
        _picture = picture;
        _tabs = tabs;
        _cards = cards;
        _isPictureAboveTabs = isPictureAboveTabs;
        cards.StaysInsideParent = true;
        Add(cards);
        Add(tabs);
        Add(picture);
        FitToWindow();
        OnResized();
    }

    protected override void OnResized()
    {
        if (_cards is null || Height == 0)
            return;
        var isWide = SplitView.FitsSideBySide(Width);
        _picture.Object.IsActive = isWide || _isPictureAboveTabs;
        if (isWide)
        {
            var left = Width * PictureFraction;
            _picture.Object.LocalScale = new(Math.Min(MaxPictureScale, left / _picture.Width));
            _picture.On(
                ElementLayout.Middle,
                (left - Width) / 2,
                (NavBarController.BarHeight - HeaderHeight) / 2
            );
            PlaceCards(left, TabsTopInWideWindow, RightMarginInWideWindow);
            return;
        }
        _picture.Object.LocalScale = Vector3.One;
        _picture.On(ElementLayout.Top, y: -HeaderHeight - _picture.Height / 2);
        PlaceCards(0, HeaderHeight + (_isPictureAboveTabs ? _picture.Height + Gap : 0), 0);
    }

    /// <summary>Places the list of cards, and the tabs above it, which are as wide as the cards.</summary>
    void PlaceCards(float left, float top, float right)
    {
        _tabs.On(ElementLayout.Top, (left - right) / 2, -top - _tabs.Height / 2);
        _cards.FillParent(new(left, top + _tabs.Height + Gap, right, NavBarController.BarHeight));
        _tabs.Width = _cards.RowWidth;
    }
}
