using Tolva2.Ui;

namespace Tolva2.Wardrobe;

/// <summary>The preview above the shelves; in a wide window it stands beside them, and is larger.</summary>
sealed class WardrobeFrame : FullWidthElement
{
    const float Top = 125;
    const float Gap = 20;
    const float LargestStage = 1.6f;

    /// <summary>Beside the cards, as much as beside the preview.</summary>
    const float Side = 150;

    /// <summary>Above the tabs of the menu.</summary>
    const float Foot = NavBarController.BarHeight;

    Element _stage = null!;
    Element _shelves = null!;

    public static WardrobeFrame Make(Element stage, Element shelves)
    {
        var frame = New<WardrobeFrame>("Wardrobe");
        (frame._stage, frame._shelves) = (stage, shelves);
        frame.Add(shelves);
        frame.Add(stage);
        frame.FitToWindow();
        frame.OnResized();
        return frame;
    }

    protected override void OnResized()
    {
        if (_shelves is null || Height == 0)
            return;
        var half = Width / 2;
        if (Width < 2 * Camera.CanvasSize.X)
        {
            _stage.Object.LocalScale = Vector3.One;
            _stage.On(ElementLayout.Top, y: -Top - _stage.Height / 2);
            _shelves.FillParent(new(0, Top + _stage.Height + Gap, 0, Foot));
            return;
        }
        _stage.Object.LocalScale = new(Math.Min(LargestStage, half / _stage.Width));
        _stage.On(ElementLayout.Middle, -half / 2, (Foot - Top) / 2);
        _shelves.FillParent(new(half, Top, Side, Foot));
    }
}
