using Tolva2.EconomyUi;
using Tolva2.Tests.Engine;
using Tolva2.Ui;

namespace Tolva2.Tests.Ui;

/// <summary>Tabs, steps, foldouts and what else holds or moves other things.</summary>
public sealed class PagesTests : InterfaceTest
{
    readonly Kit _kit = new();
    readonly DrawList _list = new();
    readonly List<int> _opened = [];

    [Fact]
    public void Each_tab_opens_its_page_and_hides_its_own_badge()
    {
        var tabs = _kit.Tabs(["Common", "Rare", "Epic"], activated: _opened.Add);
        var pages = new[] { New("A"), New("B"), New("C") };
        tabs.SetPages(pages);
        Canvas.Add(tabs);
        tabs.SetBadge(0, 3);
        tabs.SetBadge(2, 3);
        Assert.Equal(-1, tabs.GetActiveTabIndex());
        RunFrames(Second);
        AssertShown(0);
        Assert.Equal((false, true), (HasBadge(0), HasBadge(2)));

        Tap("Epic");
        Tap("Epic");
        tabs.SetActiveTab(5);
        RunFrames(Second);
        AssertShown(2);
        Assert.Equal((true, false), (HasBadge(0), HasBadge(2)));

        tabs.Show(1);
        AssertShown(1);
        Assert.Equal([0, 2], _opened);

        void AssertShown(int index) =>
            Assert.Equal(pages[index], Assert.Single(pages, page => page.Object.IsActive));

        bool HasBadge(int index) =>
            tabs.GetTab(index)!.Object.GetInChildren<NavBarNotificationView>() is not null;
    }

    [Fact]
    public void Tabs_and_pages_turn_each_other()
    {
        var pager = _kit.Pager(1000, 600, New("A"), New("B"), New("C"));
        var tabs = _kit.Tabs(["Common", "Rare", "Epic"], 1, _opened.Add);
        tabs.SetPages(pager);
        Canvas.Add(pager);
        Canvas.Add(tabs.At(ElementLayout.Top));
        RunFrames();
        Assert.Equal((1, 1f), (pager.Index, pager.PagePosition));

        Tap("Epic");
        Assert.Equal(2, pager.Index);
        RunFrames(Second);
        pager.TurnByPages(-2);

        Assert.Equal(0, tabs.GetActiveTabIndex());
        Assert.Equal([1, 2, 0], _opened);
    }

    [Fact]
    public void A_flight_ends_where_its_target_has_moved_to()
    {
        var thing = AddElement<Element>(Canvas, "Key", 100, 100, 50, 50);
        var target = AddElement<Element>(Canvas, "Chest", 700, 100, 100, 100);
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
    public void Parts_glide_when_one_comes_between_them()
    {
        var (guest, last) = (New("Guest"), New("Last"));
        var column = _kit.Column(New("First"), guest, last);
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
    public void Labels_of_one_row_have_letters_of_one_size()
    {
        var (few, many) = (Label("Ja"), Label("Kostenlos ausprobieren"));
        _kit.SyncFontSizes(_kit.Row(few, many));
        RunFrames(2);
        Assert.Equal(few.FontSize, many.FontSize);
        Assert.True(few.FontSize < TextStyles.Headline.Size);

        many.Text = "Nein";
        few.ParentElement!.Get<FontsizeSynchronizer>()!.Refresh();
        Assert.Equal(TextStyles.Headline.Size, few.FontSize);

        Label Label(string text) => _kit.PlainText(text, TextStyles.Headline, 300);
    }

    [Fact]
    public void A_reward_is_ticked_off_and_may_be_given_anew()
    {
        var tile = RewardView.Make(_kit, 300, () => _opened.Add(1));
        Canvas.Add(tile);
        tile.SetReward(new(Currency.CO, 100));
        tile.SetState(RewardState.Claimable);
        RunFrames(Second);
        Tap("Reward");
        tile.SetState(RewardState.Claimed);
        Assert.Equal([1], _opened);
        Assert.NotNull(UserInterface.Find(Icons.CheckMark.Name));

        tile.SetState(RewardState.Closed);
        Assert.Null(UserInterface.Find(Icons.CheckMark.Name));
    }

    [Fact]
    public void Pages_at_rest_cost_no_memory()
    {
        var pager = _kit.Pager(1000, 600, New("A"), New("B"));
        var tabs = _kit.Tabs(["Common", "Rare"]);
        tabs.SetPages(pager);
        tabs.SetBadge(1, 5);
        var taken = RewardView.Make(_kit, 300);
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
    public void A_stretched_plate_keeps_its_ends_and_its_middle()
    {
        var plate = Element.New<CenterFixedImage>("Plate");
        plate.Picture = Picture.GetOrMake("Test plate", 100, 100, _ => { }, sliceBorder: 20);
        plate.SetSize(new(300, 200));
        Canvas.Add(plate);
        plate.AnchorToParent(Vector2.Zero);
        Draw(1);

        var places = _list.Vertices.ToArray().Select(corner => corner.Position.XY()).Distinct();
        Assert.Equal(
            [0, 20, 140, 160, 280, 300],
            places.Select(at => (int)at.X).Distinct().Order()
        );
        Assert.Equal([0, 20, 90, 110, 180, 200], places.Select(at => (int)at.Y).Distinct().Order());
        Assert.Equal(25 * 4, _list.Vertices.Length);

        plate.FillsCentre = false;
        Draw(1);
        Assert.Equal(24 * 4, _list.Vertices.Length);
    }

    void Draw(int frames)
    {
        for (var i = 0; i < frames; i++)
        {
            RunFrames();
            _list.Clear();
            UserInterface.Draw(_list);
        }
    }

    static Element New(string name)
    {
        var element = Element.New<Element>(name);
        element.SetSize(new(800, 300));
        return element;
    }
}
