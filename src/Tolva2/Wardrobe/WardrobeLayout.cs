using Tolva2.Ui;

namespace Tolva2.Wardrobe;

/// <summary>Places the preview above the list of skins or, in a wide window, larger and to the left of it.</summary>
sealed class WardrobeLayout : FullWidthElement
{
    const float TopMargin = 125;
    const float Gap = 20;
    const float MaxPreviewScale = 1.6f;

    /// <summary>Free space to the right of the list of skins in a wide window.</summary>
    const float SideMargin = 150;

    const float BottomMargin = NavBarController.BarHeight;

    readonly Element _preview;
    readonly Element _skinList;

    public WardrobeLayout(Element preview, Element skinList)
        : base("Wardrobe")
    {
        (_preview, _skinList) = (preview, skinList);
        Add(skinList);
        Add(preview);
        FitToWindow();
        OnResized();
    }

    protected override void OnResized()
    {
        if (_skinList is null || Height == 0)
            return;
        var half = Width / 2;
        if (Width < 2 * Camera.CanvasSize.X)
        {
            _preview.Object.LocalScale = Vector3.One;
            _preview.On(ElementLayout.Top, y: -TopMargin - _preview.Height / 2);
            _skinList.FillParent(new(0, TopMargin + _preview.Height + Gap, 0, BottomMargin));
            return;
        }
        _preview.Object.LocalScale = new(Math.Min(MaxPreviewScale, half / _preview.Width));
        _preview.On(ElementLayout.Middle, -half / 2, (BottomMargin - TopMargin) / 2);
        _skinList.FillParent(new(half, TopMargin, SideMargin, BottomMargin));
    }
}
