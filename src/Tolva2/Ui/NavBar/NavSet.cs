using Tolva2.ArenaItems;
using Tolva2.CharacterUi;
using Tolva2.Economy;
using Tolva2.Journey;
using Tolva2.Missions;
using Tolva2.Screens;

namespace Tolva2.Ui;

/// <summary>A tab of the nav bar and the screen that it stands for.</summary>
/// <param name="Name">The term of its title, by which the game finds the way to the screen.</param>
public sealed record NavSet(string Name, Type ScreenType, Picture Icon, bool IsHidden = false)
{
    /// <summary>The icon on the ground of the chosen tab.</summary>
    public Picture ChosenIcon { get; init; } = Icon;

    /// <summary>The first one is the shop, whichever shop that is. Those that others show for their screens start hidden.</summary>
    public static readonly NavSet[] All =
    [
        new("Shop", typeof(ShopScreenView), Icons.Coin),
        new("Skins", typeof(SkinsScreenView), Icons.Cube("#FF7AC3")),
        new("Heroes", typeof(CharacterSelectionScreenView), Icons.Crown, IsHidden: true),
        new("Home", typeof(HomeScreenView), Icons.Cube(Palette.You))
        {
            ChosenIcon = Icons.Cube(Colour.White),
        },
        new("PowerUps", typeof(PowerupsScreenView), Bolt),
        new("Missions", typeof(MissionsScreenView), Target, IsHidden: true),
        new("World", typeof(WorldScreenView), Icons.Globe),
        new("World", typeof(JourneyScreenView), Icons.Globe, IsHidden: true),
    ];

    static Picture Bolt => Picture.Of("Icon Bolt", 100, 100, drawing =>
        {
            var bolt = Shape.Parse("M 58 6 L 20 56 H 45 L 36 94 L 80 40 H 53 Z");
            drawing.Line(bolt, "#D98A00", 10);
            drawing.Fill(bolt, Palette.Gold);
        });

    static Picture Target => Picture.Of("Icon Target", 100, 100, drawing =>
        {
            drawing.Fill(Shape.Circle(50, 54, 42), Palette.Danger.Darker());
            drawing.Fill(Shape.Circle(50, 50, 42), Palette.Danger);
            drawing.Fill(Shape.Circle(50, 50, 28), Colour.White);
            drawing.Fill(Shape.Circle(50, 50, 14), Palette.Danger);
        });
}
