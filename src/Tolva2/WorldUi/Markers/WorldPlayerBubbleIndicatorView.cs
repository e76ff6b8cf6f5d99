using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.WorldUi;

/// <summary>Button at the edge of the screen that moves the camera back when the player's character is off-screen.</summary>
public sealed class WorldPlayerBubbleIndicatorView : MapPin
{
    const float Diameter = 120;

    /// <summary>Size of the pin's picture, whose round head has the <see cref="Diameter"/>.</summary>
    const float PinSize = 206;

    readonly Image _face;

    public WorldPlayerBubbleIndicatorView(SceneObject player)
        : base("BackToPlayer")
    {
        SetSize(new(Diameter));
        Order = MapBuilder.OrderBelowScreens;
        (Visibility, Target) = (PinVisibility.OffScreen, player);
        var kit = new UiKit();
        DirectionArrow = kit.Icon(WorldPickableCountryIndicatorView.Pin, PinSize);
        Add(DirectionArrow.On(ElementLayout.Middle));
        Add(
            _face = kit.Icon(Icons.Cube(Palette.PlayerBlue), Diameter * 0.66f)
                .On(ElementLayout.Middle)
        );
    }

    /// <summary>The skin of the player's character, whose face is on the button.</summary>
    public SkinModel? Skin
    {
        set => _face.Picture = value?.Icon;
    }
}
