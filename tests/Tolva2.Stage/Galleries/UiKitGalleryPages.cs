using Tolva2.EconomyUi;
using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>Further pages of the <see cref="UiKitGallery"/>: pagers, animations and distorted elements.</summary>
static class UiKitGalleryPages
{
    static readonly Colour Epic = "#A65BFF";

    /// <summary>Makes tabs with badges for three pages: a card, a carousel and rewards.</summary>
    public static Element BuildPagerPage(UiKit kit)
    {
        var pager = kit.Pager(1080, 1130, Cards(kit), BuildCarousel(kit), Rewards(kit));
        var tabs = kit.Tabs(["Cards", "Ring", "Rewards"]);
        tabs.SetPages(pager);
        tabs.SetBadge(0, 2);
        tabs.SetBadge(2, 12);
        return kit.Column(
            kit.TitleBand("Pages", Palette.PlayerBlue, Epic),
            tabs,
            pager,
            kit.PagerControls(pager)
        );
    }

    /// <summary>Makes a row that appears and disappears, and a key icon that flies to the next free slot.</summary>
    public static Element BuildAnimationsPage(UiKit kit)
    {
        var keys = kit.Steps(3, Icons.Key, 90);
        var ranks = kit.Steps(5, Palette.Gold, 92, 30);
        ranks.Show(2);
        var lines = kit.Column();
        lines.LayoutAnimationSeconds = 0.3f;
        var more = kit.HorizontalPanel(860, kit.Text("Comes and goes", TextStyles.Strong));
        more.Object.IsActive = false;
        lines.Add(Missions(kit));
        lines.Add(more);
        var fly = kit.Button("FLY", Palette.Amber, width: 300);
        fly.Click += () => FlyKeyIconToNextSlot(kit, fly, keys);
        return kit.Column(
            kit.TitleBand("Growth", Palette.Green, Palette.WaterTop),
            kit.Row(keys, ranks),
            kit.Row(
                fly,
                kit.Button("RANK", Palette.Green, () => ranks.Show(ranks.Value % 5 + 1, true), 270),
                kit.Button("MORE", Palette.PlayerBlue, () => more.Object.IsActive ^= true, 270)
            ),
            lines
        );
    }

    /// <summary>Makes slanted, faded and stretched elements, and a cube that moves along a curve.</summary>
    public static Element BuildDistortionsPage(UiKit kit)
    {
        var frame = new CenterFixedImage("Frame");
        frame.Picture = StretchableFrame;
        frame.FixedCentre = new(0.35f, 0, 0.3f, 1);
        frame.SetSize(new(760, 100));
        return kit.Column(
            kit.TitleBand("Shapes", Palette.Danger, Palette.Amber),
            kit.Row(
                kit.Icon(Icons.Gift, 220).Shear(new(60, 0)),
                kit.Icon(Icons.Gift, 220).ShearAboutCentre(20, 10),
                kit.Icon(Icons.Gift, 220).AddTransparencyGradient()
            ),
            kit.Text("Leaning words", TextStyles.Headline).Shear(new(24, 0)),
            frame,
            BuildCubeMovingOnCurve(kit),
            kit.SyncFontSizes(
                kit.Row(
                    kit.Text("One", TextStyles.Headline, 280, 100),
                    kit.Text("size for", TextStyles.Headline, 280, 100),
                    kit.Text("all of these", TextStyles.Headline, 280, 100)
                )
            )
        );
    }

    /// <summary>A frame whose ends and centre stay round if it is stretched.</summary>
    static Picture StretchableFrame =>
        Picture.GetOrMake(
            "Plate",
            300,
            100,
            drawing =>
            {
                drawing.Fill(Shape.Box(0, 10, 300, 80, 40), Palette.Amber.Darker(0.35f));
                drawing.Fill(Shape.Box(0, 10, 300, 70, 35), Palette.Amber);
                drawing.Fill(Shape.Circle(150, 50, 44), Palette.Danger.Darker(0.35f));
                drawing.Fill(Shape.Circle(150, 45, 44), Palette.Danger);
            },
            sliceBorder: new(40, 0, 40, 0)
        );

    static Element BuildCubeMovingOnCurve(UiKit kit)
    {
        const float rounds = 0.2f;
        var course = new Element("Course");
        course.SetSize(new(800, 420));
        var curve = course.Object.Add(
            new BezierSpline(new(-350, 0, 0), new(-350, 280, 0), new(350, 280, 0), new(350, 0, 0))
        );
        curve.SetControlPointMode(0, BezierControlPointMode.Mirrored);
        curve.Loop = true;
        curve.SetControlPoint(curve.ControlPointCount - 3, new(350, -280, 0));
        curve.SetControlPoint(curve.ControlPointCount - 2, new(-350, -280, 0));
        var runner = kit.Icon(Icons.Cube(Palette.PlayerBlue), 100);
        course.Add(runner);
        Tweens
            .FromTo(0, 1, 1 / rounds, share => runner.Position = curve.GetWorldPoint(share))
            .Ease(Ease.Linear)
            .Loops(-1)
            .WithTarget(runner);
        return course;
    }

    static void FlyKeyIconToNextSlot(UiKit kit, Element from, Ui.Steps keySlots)
    {
        var next = keySlots.Value % keySlots.Count;
        keySlots.Show(next);
        var key = kit.Icon(Icons.Key, 90);
        (key.IgnoresLayout, key.Order) = (true, 1);
        from.Add(key);
        key.FlyTo(keySlots[next], bendFraction: 0.4f, seconds: 0.6f)
            .OnComplete(() =>
            {
                key.Object.Destroy();
                keySlots.Show(next + 1, isAnimated: true);
            });
    }

    static Element Missions(UiKit kit) =>
        kit.Column(
            kit.HorizontalPanel(860, kit.Text("Paint 30 % in a match", TextStyles.Strong)),
            kit.HorizontalPanel(860, kit.Text("Win three matches", TextStyles.Strong))
        );

    static Element Cards(UiKit kit) =>
        kit.Card(
            860,
            kit.Icon(Icons.Cube("#22C08A"), 420),
            kit.Text("Pull me aside", TextStyles.Strong with { Size = 60 }),
            kit.Button("TAKE", Palette.Green)
        );

    static Element BuildCarousel(UiKit kit)
    {
        var ring = kit.Pager(1080, 900);
        (ring.WrapsAround, ring.ClipsChildren) = (true, false);
        ring.PagePlacer = PlaceOnCarousel;
        foreach (
            var colour in new Colour[]
            {
                Palette.PlayerBlue,
                Palette.Danger,
                Epic,
                "#22C08A",
                "#FFB020",
            }
        )
            ring.AddPage(kit.Icon(Icons.Cube(colour), 420));
        return ring;
    }

    /// <summary>
    /// Places a page on the ring. Pages farther back are smaller and fainter. Returns false if it is invisible.
    /// </summary>
    static bool PlaceOnCarousel(Element page, float pagesFromFront)
    {
        var turn = pagesFromFront * 72;
        var way = Maths.Direction(turn - 90);
        page.AnchoredPosition = new(way.X * 420, way.Y * 160);
        page.Object.LocalScale = new(0.7f - way.Y * 0.3f);
        page.Alpha = Math.Clamp(0.75f - way.Y * 0.5f, 0, 1);
        return page.Alpha > 0.1f;
    }

    static Element Rewards(UiKit kit)
    {
        var tiles = kit.Row(
            MakeRewardTile(new(Currency.CO, 300), RewardState.Claimed),
            MakeRewardTile(new(Currency.GE, 10), RewardState.Claimable),
            MakeRewardTile(new(Currency.CHEST, 1), RewardState.Closed)
        );
        return tiles;

        RewardView MakeRewardTile(CurrencyAmount amount, RewardState state)
        {
            RewardView tile = null!;
            tile = new RewardView(kit, 290, ClaimTileReward);
            tile.Object.Name = $"{state}";
            tile.SetReward(amount);
            tile.SetState(state);
            return tile;

            void ClaimTileReward()
            {
                if (tile.State == RewardState.Claimable)
                    tile.SetState(RewardState.Claimed, animate: true);
            }
        }
    }
}
