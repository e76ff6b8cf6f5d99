using Tolva2.EconomyUi;
using Tolva2.Tests.Engine;
using Tolva2.Ui;

namespace Tolva2.Tests.Ui;

/// <summary>Tests for tabs, pagers, foldouts and other elements that contain or move their children.</summary>
public sealed class TabAndPagerTests : InterfaceTest
{
    readonly UiKit _kit = new();
    readonly DrawList _drawList = new();
    readonly List<int> _opened = [];

    [Fact]
    public void The_active_tab_shows_its_page_and_hides_its_badge()
    {
        var tabs = _kit.Tabs(["Common", "Rare", "Epic"], activated: _opened.Add);
        var pages = new[] { MakeElement("A"), MakeElement("B"), MakeElement("C") };
        tabs.SetPages(pages);
        Canvas.Add(tabs);
        tabs.SetBadge(0, 3);
        tabs.SetBadge(2, 3);
        Assert.Equal(-1, tabs.GetActiveTabIndex());
        RunFrames(Second);
        AssertOnlyPageShown(0);
        Assert.Equal((false, true), (HasBadge(0), HasBadge(2)));

        Tap("Epic");
        Tap("Epic");
        tabs.SetActiveTab(5);
        RunFrames(Second);
        AssertOnlyPageShown(2);
        Assert.Equal((true, false), (HasBadge(0), HasBadge(2)));

        tabs.Show(1);
        AssertOnlyPageShown(1);
        Assert.Equal([0, 2], _opened);

        void AssertOnlyPageShown(int pageIndex) =>
            Assert.Equal(pages[pageIndex], Assert.Single(pages, page => page.Object.IsActive));

        bool HasBadge(int tabIndex) =>
            tabs.GetTab(tabIndex)!.Object.GetInChildren<NavBarNotificationView>() is not null;
    }

    [Fact]
    public void Selecting_a_tab_turns_to_its_page_and_turning_to_a_page_selects_its_tab()
    {
        var pager = _kit.Pager(1000, 600, MakeElement("A"), MakeElement("B"), MakeElement("C"));
        var tabs = _kit.Tabs(["Common", "Rare", "Epic"], _opened.Add);
        tabs.SetPages(pager);
        Canvas.Add(pager);
        Canvas.Add(tabs.At(ElementLayout.Top));
        RunFrames();
        Assert.Equal((0, 0f), (pager.Index, pager.PagePosition));

        Tap("Epic");
        Assert.Equal(2, pager.Index);
        RunFrames(Second);
        pager.TurnByPages(-2);

        Assert.Equal(0, tabs.GetActiveTabIndex());
        Assert.Equal([0, 2, 0], _opened);
    }

    [Fact]
    public void An_element_that_flies_to_a_moving_target_still_reaches_it()
    {
        var thing = AddElement(Canvas, new Element("Key"), 100, 100, 50, 50);
        var target = AddElement(Canvas, new Element("Chest"), 700, 100, 100, 100);
        var highest = 0f;

        thing.FlyTo(target, bendFraction: 0.5f, seconds: 1);
        for (var i = 0; i < Second + 2; i++)
        {
            target.AnchoredPosition += new Vector2(0, 2);
            RunFrames();
            highest = Math.Max(highest, thing.CanvasCentre.Y);
        }

        Assert.InRange(Vector2.Distance(target.CanvasCentre, thing.CanvasCentre), 0, 5);
        Assert.True(highest > target.CanvasCentre.Y + 20);
    }

    [Fact]
    public void Elements_in_a_column_slide_apart_when_a_hidden_element_appears_between_them()
    {
        var (guest, last) = (MakeElement("Guest"), MakeElement("Last"));
        var column = _kit.Column(MakeElement("First"), guest, last);
        column.LayoutAnimationSeconds = 0.5f;
        guest.Object.IsActive = false;
        Canvas.Add(column.At(ElementLayout.Top));
        RunFrames(2);
        var before = last.CanvasCentre.Y;

        guest.Object.IsActive = true;
        RunFrames(6);
        Assert.InRange(last.CanvasCentre.Y, before - 300, before - 30);
        RunFrames(Second);

        Assert.Equal(before - 324, last.CanvasCentre.Y, tolerance: 1);
    }

    [Fact]
    public void Labels_in_a_row_share_the_font_size_that_fits_the_longest_text()
    {
        var (few, many) = (Label("Ja"), Label("Kostenlos ausprobieren"));
        Canvas.Add(_kit.SyncFontSizes(_kit.Row(few, many)));
        RunFrames(2);
        Assert.Equal(few.FontSize, many.FontSize);
        Assert.True(few.FontSize < TextStyles.Headline.Size);

        many.Text = "Nein";
        few.ParentElement!.Get<FontsizeSynchronizer>()!.Refresh();
        Assert.Equal(TextStyles.Headline.Size, few.FontSize);

        Label Label(string text) => _kit.PlainText(text, TextStyles.Headline, 300);
    }

    [Fact]
    public void The_check_mark_on_a_claimed_reward_disappears_when_the_reward_is_locked_again()
    {
        var tile = new RewardView(_kit, 300, () => _opened.Add(1));
        Canvas.Add(tile);
        tile.SetReward(new(Currency.CO, 100));
        tile.SetState(RewardState.Claimable);
        RunFrames(Second);
        Tap("Reward");
        tile.SetState(RewardState.Claimed);
        Assert.Equal([1], _opened);
        Assert.NotNull(UserInterface.Find(Icons.CheckBadge.Name));

        tile.SetState(RewardState.Closed);
        Assert.Null(UserInterface.Find(Icons.CheckBadge.Name));
    }

    [Fact]
    public void Drawing_unchanged_tabs_and_pages_and_rewards_allocates_no_memory()
    {
        var pager = _kit.Pager(1000, 600, MakeElement("A"), MakeElement("B"));
        var tabs = _kit.Tabs(["Common", "Rare"]);
        tabs.SetPages(pager);
        tabs.SetBadge(1, 5);
        var taken = new RewardView(_kit, 300);
        taken.SetReward(new(Currency.CO, 100));
        taken.SetState(RewardState.Claimed);
        var header = _kit.TitleBand("Pages", Palette.PlayerBlue, Palette.Amber);
        header.HasShine = false;
        var column = _kit.Column(header, tabs, pager, _kit.PagerControls(pager), taken);
        column.LayoutAnimationSeconds = 0.3f;
        Canvas.Add(column);
        Draw(Second);

        var before = GC.GetAllocatedBytesForCurrentThread();
        Draw(Second);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void An_image_with_a_fixed_centre_stretches_neither_its_border_nor_its_centre()
    {
        var plate = new CenterFixedImage("Plate");
        plate.Picture = Picture.GetOrMake("Test plate", 100, 100, _ => { }, sliceBorder: 20);
        plate.SetSize(new(300, 200));
        Canvas.Add(plate);
        plate.AnchorToParent(Vector2.Zero);
        Draw(1);

        var places = _drawList.Vertices.ToArray().Select(corner => corner.Position.XY()).Distinct();
        Assert.Equal(
            [0, 20, 140, 160, 280, 300],
            places.Select(at => (int)at.X).Distinct().Order()
        );
        Assert.Equal([0, 20, 90, 110, 180, 200], places.Select(at => (int)at.Y).Distinct().Order());
        Assert.Equal(25 * 4, _drawList.Vertices.Length);

        plate.DrawsCentre = false;
        Draw(1);
        Assert.Equal(24 * 4, _drawList.Vertices.Length);
    }

    void Draw(int frames)
    {
        for (var i = 0; i < frames; i++)
        {
            RunFrames();
            _drawList.Clear();
            UserInterface.Draw(_drawList);
        }
    }

    static Element MakeElement(string name)
    {
        var element = new Element(name);
        element.SetSize(new(800, 300));
        return element;
    }
}
