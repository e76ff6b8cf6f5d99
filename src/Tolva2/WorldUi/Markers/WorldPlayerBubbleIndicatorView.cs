using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.WorldUi;

/// <summary>Button at the edge of the screen that moves the camera back when the player's character is off-screen.</summary>
public sealed class WorldPlayerBubbleIndicatorView : MapPin
{
    const float Diameter = 120;

    readonly Image _face;

    public WorldPlayerBubbleIndicatorView(SceneObject player)
        : base("BackToPlayer")
    {
        SetSize(new(Diameter));
        Order = MapBuilder.OrderBelowScreens;
        (Visibility, Target) = (PinVisibility.OffScreen, player);
        var kit = new UiKit();
        var arrow = kit.Icon(Arrow, Diameter * 1.5f);
        Add(arrow.On(ElementLayout.Middle));
        Add(kit.Icon(BubbleBackground, Diameter).On(ElementLayout.Middle));
        Add(
            _face = kit.Icon(Icons.Cube(Palette.PlayerBlue), Diameter * 0.66f)
                .On(ElementLayout.Middle)
        );
        DirectionArrow = arrow;
    }

    /// <summary>The skin of the player's character, whose face is on the button.</summary>
    public SkinModel? Skin
    {
        get;
        set
        {
            field = value;
            _face.Picture = value?.Icon;
        }
    }

    static Picture BubbleBackground =>
        Picture.GetOrMake(
            "Bubble",
            100,
            100,
            drawing =>
            {
                drawing.DrawShadow(Shape.Circle(50, 50, 46), Palette.Ink.WithAlpha(0.3f), 5, 6);
                drawing.Fill(Shape.Circle(50, 50, 48), Palette.Amber);
                drawing.Fill(Shape.Circle(50, 50, 40), Colour.White);
            },
            overhang: 14
        );

    static Picture Arrow =>
        Picture.GetOrMake("Bubble arrow", 100, 100, drawing =>
            drawing.Fill(Shape.Polygon(new(32, 26), new(50, 4), new(68, 26)), Palette.Amber)
        );
}
