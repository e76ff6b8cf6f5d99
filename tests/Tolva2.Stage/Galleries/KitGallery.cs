using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>
/// Every control in every state. OPEN shows a popup, LISTS long ones, CLAIM lets coins fly to their counter, PLAY shows what was
/// won, and the cards show a figure.
/// </summary>
static class KitGallery
{
    static readonly Colour Quiet = "#93A3CC";
    static readonly Colour Epic = "#A65BFF";
    static readonly Colour Common = "#7FB2E8";

    public static void Register() => Scenes.Register("Kit", Build);

    internal static void Build()
    {
        var camera = new SceneObject("Camera") { LocalPosition = new(0, 0, -20) }.Add(
            new Camera { Size = 20.01f }
        );
        new SceneObject("Sea").Add(new SeaView { Camera = camera });
        var canvas = UserInterface.AddCanvas("Canvas");
        var kit = new Kit();
        var pages = kit.Pager(
            Camera.Canvas.X,
            Camera.Canvas.Y,
            Controls(kit, Show),
            PagesGallery.Pages(kit),
            PagesGallery.Growth(kit),
            PagesGallery.Shapes(kit),
            TimelinePage.Build(kit, Show),
            GiftsPage.Build(kit)
        );
        pages.ClipsChildren = false;
        canvas.Add(pages);
        canvas.Add(PageDots.Make(pages).At(Placing.Bottom));
        StateReport.Add("kit", () => new { coins = canvas.Object.GetBelow<Counter>()?.Value });

        void Show(Func<Kit, Action, Element> page) => KitPages.Open(kit, canvas, page);
    }

    static Element Controls(Kit kit, Action<Func<Kit, Action, Element>> show)
    {
        var coins = kit.Counter("CO", Icons.Coin, 158);
        coins.Show(950);
        var gems = kit.Counter("GE", Icons.Gem, 150);
        gems.Show(12);
        var free = kit.Button("FREE", Palette.Go, width: 300);
        kit.Badge(free, "1");
        free.Click += free.Shine;
        var steps = kit.Bar("Steps", Palette.Gold, 622);
        steps.SetShare(0.4f);
        steps.Label.Text = "8 / 20";
        var claim = kit.Button("CLAIM", Palette.Gain, width: 290);
        claim.Click += KitPages.Coins(claim, coins).Play;
        var page = Left(
            29,
            kit.Text("Buttons: loud, gain, own, quiet, locked, pressed", Lettering.Caption),
            kit.Row(
                kit.Button("PLAY", Palette.Go, () => show(KitPages.Prizes), 330),
                claim,
                kit.Button("OPEN", Palette.You, () => show(KitPages.Settings), 300)
            ),
            kit.Row(
                kit.Button("LISTS", Quiet, () => show(ListPages.Lists), 330, 124),
                Locked(kit.Button("LEVEL 5", Quiet, width: 290, height: 124)),
                Held(kit.Button("HELD", Palette.You, width: 300, height: 124))
            ),
            kit.Text("Price: what it costs stands on the button", Lettering.Caption),
            kit.Row(
                kit.PriceButton("Coins", new(Currency.CO, 1200), Palette.Gain, width: 330),
                kit.PriceButton("Gems", new(Currency.GE, 15), Epic, width: 290),
                free
            ),
            kit.Text("Switch, slider, bar, tabs, counters", Lettering.Caption),
            kit.Row(
                kit.Switch("On", true, _ => { }),
                kit.Switch("Off", false, _ => { }),
                kit.Slider("Volume", 0.62f, _ => { }, 624)
            ),
            kit.Row(steps, Tight(kit.Row(coins, gems))),
            kit.Tabs(["Common", "Rare", "Epic"], 1, _ => { }),
            kit.Text("Cards: common, rare, epic, legendary; worn, new, locked", Lettering.Caption),
            Cards(kit, () => show(FigurePage.Build)),
            kit.Text("Row, toast, chest", Lettering.Caption),
            kit.Row(
                Left(
                    24,
                    Mission(kit),
                    kit.Pill("Opens after your third match", Palette.Ink.WithAlpha(0.9f))
                ),
                kit.Icon(Icons.Chest("#C97A2B"), 240)
            )
        );
        return page;

        StackPanel Left(float spacing, params ReadOnlySpan<Element> parts)
        {
            var column = kit.Column(parts);
            (column.ChildAlignment, column.Spacing) = (new(0, 0.5f), spacing);
            return column;
        }
    }

    static Element Cards(Kit kit, Action showFigure)
    {
        var worn = kit.ItemCard("Cube1", Icons.Cube("#22C08A"), Common, "Level 1", showFigure);
        kit.Tag(worn, "ON", Palette.You);
        var fresh = kit.ItemCard("Cube2", Icons.Cube(Epic), Palette.Gain, "Level 3", showFigure);
        kit.Badge(fresh, "!");
        return Tight(
            kit.Row(
                worn,
                fresh,
                kit.ItemCard("Cube3", Icons.Cube("#FF7AC3"), Epic, "Level 5", showFigure),
                kit.ItemCard("Cube4", Icons.Cube("#4A5578"), Palette.Go, "Country 12", showFigure)
            )
        );
    }

    static Element Mission(Kit kit)
    {
        var steps = kit.Bar("Progress", Palette.Gain, 354, 40);
        steps.SetShare(0.7f);
        return kit.Panel(
            640,
            kit.Icon(Icons.Cube(Palette.Danger), 60),
            kit.Column(
                kit.Text("Paint 30 % in a match", Lettering.Strong with { Size = 32 }),
                steps
            ),
            kit.Amount(38, new(Currency.CO, 40))
        );
    }

    static Element Tight(StackPanel row)
    {
        row.Spacing = 16;
        return row;
    }

    static Button Locked(Button button)
    {
        button.IsLocked = true;
        return button;
    }

    static Button Held(Button button)
    {
        button.OnPointerDown(Vector2.Zero);
        return button;
    }
}
