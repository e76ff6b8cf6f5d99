namespace Tolva2.Tests.Engine;

public sealed class ListTests : InterfaceTest
{
    const int Rows = 10_000;

    readonly RecyclingList _list;

    public ListTests()
    {
        _list = Put<RecyclingList>(Canvas, "List", 0, 0, 500, 600);
        _list.SetRows(
            Rows,
            Height,
            make: () => Element.New<Label>("Row"),
            fill: (row, index) => ((Label)row).Text = $"{index}"
        );
    }

    [Fact]
    public void A_few_rows_serve_thousands_of_different_heights()
    {
        Touch(new(100, 100), new(100, 300), new(100, 500));
        for (var share = 0f; share <= 1; share += 0.01f)
        {
            _list.Position01 = new(0, 1 - share);
            AssertFullAndInOrder();
        }
        Assert.Contains(Shown(), row => row.Text == $"{Rows - 1}");
        Assert.InRange(_list.MadeCount, 6, 14);
    }

    [Fact]
    public void A_row_that_was_never_made_comes_to_the_middle()
    {
        _list.CentreOn(7_000, seconds: 0.3f);
        Run(30);

        var row = Assert.Single(Shown(), row => row.Text == "7000");
        Assert.Equal(_list.CanvasCentre.Y, row.CanvasCentre.Y, 0.1f);
    }

    [Fact]
    public void Fewer_rows_leave_no_old_ones_behind()
    {
        _list.Position01 = Vector2.Zero;

        _list.SetRows(
            2,
            Height,
            () => Element.New<Label>("Row"),
            (row, i) => ((Label)row).Text = $"{i}"
        );

        Assert.Equal(["0", "1"], Shown().Select(row => row.Text));
        Assert.Equal(600, Shown()[0].CanvasArea.Top, 0.01f);
    }

    static float Height(int index) => 60 + index % 5 * 20;

    void AssertFullAndInOrder()
    {
        var rows = Shown();
        Assert.True(rows[0].CanvasArea.Top >= 599.9f && rows[^1].CanvasArea.Y <= 0.1f);
        for (var i = 1; i < rows.Count; i++)
        {
            Assert.Equal(int.Parse(rows[i - 1].Text) + 1, int.Parse(rows[i].Text));
            Assert.Equal(rows[i - 1].CanvasArea.Y, rows[i].CanvasArea.Top, 0.2f);
        }
    }

    /// <summary>The rows that are switched on, from above.</summary>
    List<Label> Shown() =>
        [.. _list.Object.GetAll<Label>().OrderByDescending(row => row.CanvasArea.Y)];
}
