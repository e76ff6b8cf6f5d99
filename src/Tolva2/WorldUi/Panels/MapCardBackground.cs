using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.WorldUi;

/// <summary>
/// White background of a card on the map. In the lower corners of a wide window, the card stands on the window's edge, like the
/// nav bar. Above the nav bar, it floats.
/// </summary>
sealed class MapCardBackground : Element
{
    readonly Image _floating;
    readonly Image _docked;

    public MapCardBackground(float width)
        : base("Card")
    {
        Add(_floating = new Image("Floating"));
        _floating.Picture = ControlPictures.Panel(Colour.White, 40);
        _floating.FillParent();
        Add(_docked = NavBarImages.Back());
        _docked.Width = width;
        IsDocked = false;
    }

    /// <summary>Distance of a docked card from the lower edge of the window, so that it is centred on its background.</summary>
    public static float GetDockedOffsetY(float cardHeight) =>
        (NavBarController.BarHeight - cardHeight) / 2;

    public bool IsDocked
    {
        set
        {
            _floating.Object.IsActive = !value;
            _docked.Object.IsActive = value;
            _docked.At(Top, y: GetDockedOffsetY(Height));
        }
    }
}
