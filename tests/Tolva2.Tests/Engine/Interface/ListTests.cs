namespace Tolva2.Tests.Engine;

public sealed class ListTests : InterfaceTest
{
    const int RowCount = 10_000;

    static readonly RowKind NumberRows = RowKind.Create(
        () => new Label("Row"),
        (row, index) => row.Text = $"{index}"
    );

    readonly RecyclingList _list;

    public ListTests()
    {
        _list = AddElement(Canvas, new RecyclingList("List"), 0, 0, 500, 600);
        _list.SetRows(RowCount, _ => NumberRows, Height);
    }

    [Fact]
    public void A_list_of_10000_rows_reuses_a_few_row_elements_while_scrolling()
    {
        TapOrDrag(new(100, 100), new(100, 300), new(100, 500));
        for (var share = 0f; share <= 1; share += 0.01f)
        {
            _list.NormalizedPosition = new(0, 1 - share);
            AssertRowsFillListInOrder();
        }
        Assert.Contains(GetVisibleRows(), row => row.Text == $"{RowCount - 1}");
        Assert.InRange(_list.CreatedRowCount, 6, 14);
    }

    [Fact]
    public void Scrolling_to_a_row_that_was_never_on_screen_brings_it_to_the_middle_of_the_list()
    {
        _list.ScrollToRow(7_000, seconds: 0.3f);
        RunFrames(30);

        var row = Assert.Single(GetVisibleRows(), row => row.Text == "7000");
        Assert.Equal(_list.CanvasCentre.Y, row.CanvasCentre.Y, 0.1f);
    }

    [Fact]
    public void Shortening_a_list_removes_the_old_rows_and_scrolls_to_the_remaining_ones()
    {
        _list.NormalizedPosition = Vector2.Zero;

        _list.SetRows(2, _ => NumberRows, Height);

        Assert.Equal(["0", "1"], GetVisibleRows().Select(row => row.Text));
        Assert.Equal(600, GetVisibleRows()[0].CanvasArea.Top, 0.01f);
    }

    [Theory]
    [InlineData(1, true, false)] // scrolled to the top
    [InlineData(0.5f, true, true)]
    [InlineData(0, false, true)] // scrolled to the bottom
    public void A_list_fades_out_only_at_edges_behind_which_there_are_more_rows(
        float scrollPosition,
        bool fadesAtBottom,
        bool fadesAtTop
    )
    {
        _list.NormalizedPosition = new(0, scrollPosition);

        var edges = _list.EdgeFadeWidths;
        Assert.Equal((fadesAtBottom, fadesAtTop), (edges.Y > 0, edges.W > 0));
        Assert.Equal((0, 0), (edges.X, edges.Z));
    }

    [Fact]
    public void A_list_reuses_row_elements_only_for_rows_of_the_same_kind()
    {
        var pictures = RowKind.Create(() => new Image("Picture"), (_, _) => { });
        (_list.Spacing, _list.Padding) = (9, new(20, 30, 20, 0));

        _list.SetRows(RowCount, i => i % 3 == 0 ? pictures : NumberRows, _ => 100);
        for (var y = 0; y < 5000; y += 130)
            _list.Offset = new(0, y);
        _list.Offset = default;

        Assert.IsType<Image>(_list.GetVisibleRow(3));
        var (first, second) = (
            _list.GetVisibleRow(1)!.CanvasArea,
            _list.GetVisibleRow(2)!.CanvasArea
        );
        Assert.Equal((20, 460), (first.X, first.Width));
        Assert.Equal(600 - 30 - 109, first.Top, 0.01f);
        Assert.Equal(9, first.Y - second.Top, 0.01f);
        Assert.Null(_list.GetVisibleRow(4_000));
    }

    [Theory]
    [InlineData(500, 0, 0, 600)] // top of the row at the top of the list
    [InlineData(500, 0.25f, 0, 450)]
    [InlineData(500, 1, 1, 100)] // bottom of the row at the bottom of the list
    [InlineData(1, 0.5f, 0.5f, 500)] // the list cannot scroll far enough to centre the second row
    public void Scrolling_to_a_row_aligns_it_with_the_requested_position_in_the_list(
        int row,
        float atView,
        float atRow,
        float expectedTop
    )
    {
        _list.SetRows(RowCount, 100, NumberRows);

        _list.ScrollToRow(row, atView, atRow);

        Assert.Equal(expectedTop, _list.GetVisibleRow(row)!.CanvasArea.Top, 0.1f);
    }

    [Fact]
    public void A_new_row_slides_into_a_list_and_pushes_the_other_rows_down()
    {
        _list.SetRows(3, 100, NumberRows);

        _list.SlideInRow(0, seconds: 0.3f);
        Assert.Equal(600, _list.GetVisibleRow(1)!.CanvasArea.Top, 0.1f);
        RunFrames(30);

        Assert.Equal(600, _list.GetVisibleRow(0)!.CanvasArea.Top, 0.1f);
        Assert.Equal(500, _list.GetVisibleRow(1)!.CanvasArea.Top, 0.1f);
    }

    [Fact]
    public void The_mouse_wheel_scrolls_the_page_when_the_horizontal_list_under_the_pointer_is_at_its_end()
    {
        var page = AddElement(Canvas, new ScrollView("Page"), 0, 700, 1000, 1000);
        page.SetContent(new Element("Tall"));
        page.Content!.SetSize(new(1000, 3000));
        var strip = AddElement(page.Content, new ScrollView("Strip"), 0, 2400, 1000, 600);
        (strip.ScrollsHorizontally, strip.ScrollsVertically) = (true, false);
        strip.SetContent(new Element("Wide"));
        strip.Content!.SetSize(new(1300, 600));

        TurnWheel(1);
        Assert.True(strip.Offset.X < 0 && page.Offset.Y == 0);
        TurnWheel(8);

        Assert.InRange(strip.Offset.X, -300, -299);
        Assert.True(page.Offset.Y > 0);

        void TurnWheel(int notches)
        {
            for (var i = 0; i < notches; i++)
            {
                Input.FeedPointer(new(500, 1400), false, -1);
                RunFrames(30);
            }
        }
    }

    static float Height(int index) => 60 + index % 5 * 20;

    void AssertRowsFillListInOrder()
    {
        var rows = GetVisibleRows();
        Assert.True(rows[0].CanvasArea.Top >= 599.9f && rows[^1].CanvasArea.Y <= 0.1f);
        for (var i = 1; i < rows.Count; i++)
        {
            Assert.Equal(int.Parse(rows[i - 1].Text) + 1, int.Parse(rows[i].Text));
            Assert.Equal(rows[i - 1].CanvasArea.Y, rows[i].CanvasArea.Top, 0.2f);
        }
    }

    /// <summary>Returns the active rows from top to bottom.</summary>
    List<Label> GetVisibleRows() =>
        [.. _list.Object.GetAll<Label>().OrderByDescending(row => row.CanvasArea.Y)];
}
