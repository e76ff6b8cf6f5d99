using Tolva2.Tests.Engine;
using Tolva2.Ui;

namespace Tolva2.Tests.Ui;

public sealed class CardGridTests : InterfaceTest
{
    readonly CardGrid _grid;

    public CardGridTests()
    {
        _grid = new Kit()
            .CardGrid(
                new Insets(30, 200, 30, 200),
                new(300, 400),
                makeCard: () => Element.New<Label>("Card"),
                fillCard: (card, i) => card.Text = $"{i}"
            )
            .WithHeaders(
                80,
                () => Element.New<Label>("Header"),
                (header, group) => header.Text = $"Group {group}"
            );
        Canvas.Add(_grid);
    }

    [Fact]
    public void A_row_holds_cards_of_one_group()
    {
        _grid.Show(4, 0, 50);

        Assert.Equal(3, _grid.Columns);
        Assert.Equal(["Group 0", "0 1 2", "3", "Group 1", "Group 2", "4 5 6"], Rows().Take(6));
        Assert.Equal("3", ((Label)_grid.CardAt(3)!).Text);
        Assert.Null(_grid.CardAt(52));

        _grid.ScrollTo(52, 1, 1);
        Assert.Equal("52", ((Label)_grid.CardAt(52)!).Text);
    }

    [Fact]
    public void A_wide_window_has_more_columns_and_shows_the_same_cards()
    {
        _grid.Show(10);

        _grid.SetSize(new(2400, 1920));

        Assert.Equal(["Group 0", "0 1 2 3 4 5 6 7", "8 9"], Rows());
    }

    [Fact]
    public void Cards_pop_in_one_after_another_and_stay_when_their_row_serves_again()
    {
        _grid.Show(90);
        _grid.PopInCards();
        RunFrames(3);
        Assert.True(ScaleOf(0) > ScaleOf(1) && ScaleOf(1) >= ScaleOf(2));

        _grid.ScrollTo(60);
        Assert.Equal((1, 1, 1), (ScaleOf(60), ScaleOf(61), ScaleOf(62)));

        float ScaleOf(int card) => _grid.CardAt(card)!.ParentElement!.Object.LocalScale.X;
    }

    /// <summary>What is written in each row, from above.</summary>
    List<string> Rows() =>
        [
            .. _grid
                .List.Object.GetAll<Label>()
                .GroupBy(label => MathF.Round(label.CanvasArea.Centre.Y))
                .OrderByDescending(row => row.Key)
                .Select(row =>
                    string.Join(' ', row.OrderBy(label => label.CanvasArea.X).Select(l => l.Text))
                ),
        ];
}
