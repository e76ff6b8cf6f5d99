namespace Tolva2.Tests.Engine;

public sealed class PagerTests : InterfaceTest
{
    readonly Pager _pager;
    readonly List<int> _turned = [];

    public PagerTests()
    {
        _pager = AddElement(Canvas, new Pager("Pager"), 40, 500, 1000, 600);
        for (var i = 0; i < 4; i++)
        {
            var page = new Element($"Page {i}");
            page.SetSize(new(900, 600));
            AddElement(page, new Button("Press"), 350, 200, 200, 200).Click += () =>
                _turned.Add(100);
            _pager.AddPage(page);
        }
        _pager.Turned += _turned.Add;
        RunFrames();
    }

    [Theory]
    [InlineData(1, -600, 30, "2")] // slow, but longer than half a page
    [InlineData(1, -300, 30, "")] // slow, and shorter than half a page
    [InlineData(1, -250, 4, "2")] // short, but fast
    [InlineData(1, -900, 4, "2")] // very long and fast, but still only one page
    [InlineData(1, 250, 4, "0")]
    [InlineData(3, -900, 10, "")] // there is no page after the last one
    public void A_swipe_turns_at_most_one_page_and_only_if_it_is_long_or_fast_enough(
        int startPage,
        float swipeDistance,
        int frameCount,
        string expected
    )
    {
        _pager.Show(startPage);
        var start = new Vector2(540, 800);

        for (var i = 0; i <= frameCount; i++)
            MovePointer(start + new Vector2(swipeDistance * i / frameCount, 0), isDown: true);
        MovePointer(start + new Vector2(swipeDistance, 0), isDown: false);
        RunFrames(Second);

        Assert.Equal(expected, string.Join(' ', _turned));
        Assert.Equal(_pager.Index, _pager.PagePosition);
        Assert.Equal($"Page {_pager.Index}", string.Join(' ', GetVisiblePageNames()));
    }

    [Theory]
    [InlineData(false, 3, 1, 3)]
    [InlineData(false, 0, -1, 0)]
    [InlineData(true, 3, 1, 0)]
    [InlineData(true, 0, -1, 3)]
    [InlineData(true, 0, -9, 3)]
    public void Turning_past_the_first_or_last_page_stops_there_unless_the_pages_wrap_around(
        bool wrapsAround,
        int startPage,
        int pageCount,
        int expected
    )
    {
        _pager.WrapsAround = wrapsAround;
        _pager.Show(startPage);

        _pager.TurnByPages(pageCount);
        RunFrames(Second);

        Assert.Equal(expected, _pager.Index);
        Assert.Equal($"Page {expected}", Assert.Single(GetVisiblePageNames()));
    }

    [Fact]
    public void The_right_arrow_turns_to_the_next_page_or_moves_the_focus_on_if_there_is_none()
    {
        AddElement(Canvas, new Button("Beside"), 1045, 750, 30, 100);
        _pager.Show(2);
        Type(Key.Right);
        MenuFocus.SetFocus(UserInterface.Find("Press"));

        Type(Key.Right);
        RunFrames(Second);
        Assert.Equal([3], _turned);
        Assert.Equal("Press", MenuFocus.FocusedElement?.Name);

        Type(Key.Right);
        Assert.Equal("Beside", MenuFocus.FocusedElement?.Name);
    }

    IEnumerable<string> GetVisiblePageNames() =>
        _pager.Object.Children.Where(page => page.IsActive).Select(page => page.Name);
}
