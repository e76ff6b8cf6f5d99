using Tolva2.Ui;

namespace Tolva2.Wardrobe;

/// <summary>
/// Places the preview above the tabs and the list of skins or, in a wide window, larger and to the left of them.
/// </summary>
sealed class WardrobeLayout : FullWidthElement
{
    /// <summary>Free space beside the cards in the list of skins.</summary>
    public const float CardsSideMargin = 30;

    const float TopMargin = 145;

    /// <summary>Free space above the tabs in a wide window, where they are beside the header.</summary>
    const float TabsTop = 56;
    const float Gap = 20;
    const float MaxPreviewScale = 1.6f;
    const float MaxTabsScale = 1.5f;

    /// <summary>Free space to the right of the list of skins in a wide window.</summary>
    const float SideMargin = 100;

    /// <summary>Width of the preview in a wide window, as a fraction of the window's width.</summary>
    const float PreviewFraction = 0.48f;

    const float BottomMargin = NavBarController.BarHeight;

    /// <summary>Space for the name of the worn skin, which is above the preview in a wide window.</summary>
    const float NameHeight = 190;

    readonly Element _preview;
    readonly Element _tabs;
    readonly CardGrid _skinList;

    /// <summary>Width of the tabs in a tall window. In a wide one, they are enlarged in proportion to it.</summary>
    readonly float _usualTabsWidth;

    public WardrobeLayout(Element preview, Element tabs, CardGrid skinList)
        : base("Wardrobe")
    {
        (_preview, _tabs, _skinList) = (preview, tabs, skinList);
        _usualTabsWidth = tabs.Width;
        Add(skinList);
        Add(tabs);
        Add(preview);
        FitToWindow();
        OnResized();
    }

    /// <summary>Raised after everything was arranged for a new window size.</summary>
    public event Action? LayoutChanged;

    /// <summary>Whether the preview is beside the list of skins, instead of above it.</summary>
    public bool IsSideBySide => SplitView.FitsSideBySide(Width);

    protected override void OnResized()
    {
        if (_skinList is null || Height == 0)
            return;
        if (IsSideBySide)
            ArrangeSideBySide(Width * PreviewFraction);
        else
        {
            _preview.Object.LocalScale = Vector3.One;
            _preview.On(ElementLayout.Top, y: -TopMargin - _preview.Height / 2);
            PlaceList(0, TopMargin + _preview.Height + Gap, 0);
        }
        Safely.Raise(LayoutChanged);
    }

    void ArrangeSideBySide(float previewWidth)
    {
        var scale = Math.Min(MaxPreviewScale, previewWidth / _preview.Width);
        _preview.Object.LocalScale = new(scale);
        _preview.On(
            ElementLayout.Middle,
            (previewWidth - Width) / 2,
            (BottomMargin - TopMargin - NameHeight * scale) / 2
        );
        PlaceList(previewWidth, TabsTop, SideMargin);
    }

    /// <summary>Places the list of skins, and the tabs above it. The tabs are as wide as the cards.</summary>
    void PlaceList(float left, float top, float right)
    {
        var cardsWidth = Width - left - right - 2 * CardsSideMargin;
        var scale = Math.Min(cardsWidth / _usualTabsWidth, MaxTabsScale);
        var tabsHeight = _tabs.Height * scale;
        _tabs.Object.LocalScale = new(scale);
        _tabs.On(ElementLayout.Top, (left - right) / 2, -top - tabsHeight / 2);
        _skinList.FillParent(new(left, top + tabsHeight + Gap, right, BottomMargin));
        _tabs.Width = _skinList.RowWidth / scale;
    }
}
