using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>Scene "UiKit": every element of the <see cref="UiKit"/> in all its states. Buttons open more pages.</summary>
static class UiKitGallery
{
    static readonly Colour Quiet = "#93A3CC";
    static readonly Colour Epic = "#A65BFF";
    static readonly Colour Common = "#7FB2E8";

    public static void Register() => Scenes.Register("UiKit", BuildScene);

    internal static void BuildScene()
    {
        var camera = new SceneObject("Camera") { LocalPosition = new(0, 0, -20) }.Add(
            new Camera { Size = 20.01f }
        );
        new SceneObject("Sea").Add(new SeaView { Camera = camera });
        var canvas = UserInterface.AddCanvas("Canvas");
        var kit = new UiKit();
        var pages = kit.Pager(
            Camera.CanvasSize.X,
            Camera.CanvasSize.Y,
            BuildControls(kit, Show),
            UiKitGalleryPages.BuildPagerPage(kit),
            UiKitGalleryPages.BuildAnimationsPage(kit),
            UiKitGalleryPages.BuildDistortionsPage(kit),
            TimelinePage.Build(kit, Show),
            MilestoneGiftsPage.Build(kit)
        );
        pages.ClipsChildren = false;
        canvas.Add(pages);
        canvas.Add(new PageDots(pages).At(ElementLayout.Bottom));
        GameStateReport.Add("kit", () =>
            new { coins = canvas.Object.GetInChildren<Counter>()?.Value }
        );

        void Show(Func<UiKit, Action, Element> page) => UiKitGalleryPopups.Open(kit, canvas, page);
    }

    static Element BuildControls(UiKit kit, Action<Func<UiKit, Action, Element>> showPage)
    {
        var coins = kit.Counter("CO", Icons.Coin, 158);
        coins.Show(950);
        var gems = kit.Counter("GE", Icons.Gem, 150);
        gems.Show(12);
        var free = kit.Button("FREE", Palette.Amber, width: 300);
        kit.Badge(free, "1");
        free.Click += free.Shine;
        var steps = kit.ProgressBar("Steps", Palette.Gold, 622);
        steps.SetFillFraction(0.4f);
        steps.Label.Text = "8 / 20";
        var claim = kit.Button("CLAIM", Palette.Green, width: 290);
        claim.Click += UiKitGalleryPopups.MakeCoinBurst(claim, coins).Play;
        var page = Left(
            29,
            kit.Text("Buttons: loud, gain, own, quiet, locked, pressed", TextStyles.Caption),
            kit.Row(
                kit.Button("PLAY", Palette.Amber, () => showPage(UiKitGalleryPopups.Prizes), 330),
                claim,
                kit.Button(
                    "OPEN",
                    Palette.PlayerBlue,
                    () => showPage(UiKitGalleryPopups.Settings),
                    300
                )
            ),
            kit.Row(
                kit.Button("LISTS", Quiet, () => showPage(ScrollingListsPage.Build), 330, 124),
                Locked(kit.Button("LEVEL 5", Quiet, width: 290, height: 124)),
                HoldDown(kit.Button("HELD", Palette.PlayerBlue, width: 300, height: 124))
            ),
            kit.Text("Price: what it costs stands on the button", TextStyles.Caption),
            kit.Row(
                kit.PriceButton("Coins", new(Currency.CO, 1200), width: 330),
                kit.PriceButton("Gems", new(Currency.GE, 15), width: 290),
                free
            ),
            kit.Text("Switch, slider, bar, tabs, counters", TextStyles.Caption),
            kit.Row(
                kit.ToggleSwitch("On", true, _ => { }),
                kit.ToggleSwitch("Off", false, _ => { }),
                kit.Slider("Volume", 0.62f, _ => { }, 624)
            ),
            kit.Row(steps, WithTightSpacing(kit.Row(coins, gems))),
            kit.Tabs(["Common", "Rare", "Epic"]),
            kit.Text("Cards: common, rare, epic, legendary; worn, new, locked", TextStyles.Caption),
            Cards(kit, () => showPage(CharacterFigurePage.Build)),
            kit.Text("Row, toast, chest", TextStyles.Caption),
            kit.Row(
                Left(
                    24,
                    Mission(kit),
                    kit.PillLabel("Opens after your third match", Palette.Ink.WithAlpha(0.9f))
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

    static Element Cards(UiKit kit, Action showFigure)
    {
        var worn = kit.ItemCard("Cube1", Icons.Cube("#22C08A"), Common, "Level 1", showFigure);
        kit.AddTopEdgeLabel(worn, "ON", Palette.PlayerBlue);
        var fresh = kit.ItemCard("Cube2", Icons.Cube(Epic), Palette.Green, "Level 3", showFigure);
        kit.Badge(fresh, "!");
        return WithTightSpacing(
            kit.Row(
                worn,
                fresh,
                kit.ItemCard("Cube3", Icons.Cube("#FF7AC3"), Epic, "Level 5", showFigure),
                kit.ItemCard(
                    "Cube4",
                    Icons.Cube("#4A5578"),
                    Palette.Amber,
                    "Country 12",
                    showFigure
                )
            )
        );
    }

    static Element Mission(UiKit kit)
    {
        var steps = kit.ProgressBar("Progress", Palette.Green, 354, 40);
        steps.SetFillFraction(0.7f);
        return kit.HorizontalPanel(
            640,
            kit.Icon(Icons.Cube(Palette.Danger), 60),
            kit.Column(
                kit.Text("Paint 30 % in a match", TextStyles.Strong with { Size = 32 }),
                steps
            ),
            kit.CurrencyLabel(38, new(Currency.CO, 40))
        );
    }

    static Element WithTightSpacing(StackPanel row)
    {
        row.Spacing = 16;
        return row;
    }

    static Button Locked(Button button)
    {
        button.IsLocked = true;
        return button;
    }

    static Button HoldDown(Button button)
    {
        button.OnPointerDown(Vector2.Zero);
        return button;
    }
}
