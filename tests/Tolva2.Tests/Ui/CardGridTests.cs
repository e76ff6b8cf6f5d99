using Tolva2.Tests.Engine;
using Tolva2.Ui;

namespace Tolva2.Tests.Ui;

public sealed class CardGridTests : InterfaceTest
{
    readonly CardGrid _grid;

    public CardGridTests()
    {
        _grid = new UiKit()
            .CardGrid(
                new Insets(30, 200, 30, 200),
                new(300, 400),
                makeCard: () => new Label("Card"),
                fillCard: (card, i) => card.Text = $"{i}"
            )
            .WithHeaders(
                80,
                () => new Label("Header"),
                (header, group) => header.Text = $"Group {group}"
            );
        Canvas.Add(_grid);
    }

    [Fact]
    public void A_row_of_a_card_grid_never_mixes_cards_of_two_groups()
    {
        _grid.Show(4, 0, 50);

        Assert.Equal(3, _grid.Columns);
        Assert.Equal(
            ["Group 0", "0 1 2", "3", "Group 1", "Group 2", "4 5 6"],
            GetRowTexts().Take(6)
        );
        Assert.Equal("3", ((Label)_grid.CardAt(3)!).Text);
        Assert.Null(_grid.CardAt(52));

        _grid.ScrollTo(52);
        Assert.Equal("52", ((Label)_grid.CardAt(52)!).Text);
    }

    [Fact]
    public void A_card_grid_arranges_its_cards_in_more_columns_when_it_becomes_wider_and_higher()
    {
        _grid.SetSize(new(1080, 900));
        _grid.Show(10);

        _grid.SetSize(new(2400, 1920));

        Assert.Equal(["Group 0", "0 1 2 3 4 5 6 7", "8 9"], GetRowTexts());
    }

    [Fact]
    public void A_scrolled_card_grid_still_shows_the_same_cards_after_its_number_of_columns_has_changed()
    {
        _grid.Show(100);
        _grid.ScrollTo(50);

        foreach (var width in (float[])[2400, 1080, 2400, 1080])
        {
            _grid.SetSize(new(width, 1920));

            Assert.True(
                _grid.CardAt(50) is { } card && _grid.List.CanvasArea.Contains(card.CanvasCentre)
            );
        }
    }

    [Fact]
    public void Cards_of_a_grid_pop_in_one_after_another_but_not_again_when_the_grid_scrolls()
    {
        _grid.Show(90);
        _grid.PopInCards();
        RunFrames(3);
        Assert.True(GetCardScale(0) > GetCardScale(1) && GetCardScale(1) >= GetCardScale(2));

        _grid.ScrollTo(60);
        Assert.Equal((1, 1, 1), (GetCardScale(60), GetCardScale(61), GetCardScale(62)));

        float GetCardScale(int cardIndex) =>
            _grid.CardAt(cardIndex)!.ParentElement!.Object.LocalScale.X;
    }

    /// <summary>Returns the texts of each row, from top to bottom.</summary>
    List<string> GetRowTexts() =>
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
