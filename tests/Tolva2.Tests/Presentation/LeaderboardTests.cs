using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Tests.Match;
using Tolva2.Ui;

namespace Tolva2.Tests.Presentation;

public sealed class LeaderboardTests : SquareArenaTest
{
    readonly GameplayLeaderboardView _board;

    public LeaderboardTests()
    {
        _board = new GameplayLeaderboardView(new UiKit());
        UserInterface.AddCanvas("Interface").Add(_board);
    }

    /// <summary>
    /// Four bots own lands of the same width, which are 40, 30, 20 and 10 units high. landHeight is that of the player's land.
    /// </summary>
    [Theory]
    [InlineData(5, "1 2 3 5")] // rank 5: the player gets an extra row at the end
    [InlineData(25, "1 2 3")] // rank 3: the player needs no extra row
    [InlineData(15, "1 2 3 4")]
    public void The_leaderboard_shows_the_top_3_and_the_player_even_if_the_player_ranks_lower(
        int landHeight,
        string shownRanks
    )
    {
        for (var i = 0; i < 4; i++)
            Own(id: 2 + i, left: -90 + i * 30, height: 40 - i * 10);
        var player = Own(id: Player.LocalPlayerID, left: 60, landHeight);
        _board.Activate();

        Assert.Equal(shownRanks, string.Join(' ', GetRowLabels().Select(row => row[0].Text)));
        Assert.Contains(GetRowLabels(), row => row[1].Text == player.PlayerName);
    }

    [Fact]
    public void Of_two_almost_equal_shares_the_leaderboard_shows_the_larger_number_first()
    {
        Own(id: 2, left: 0, height: 20);
        Own(id: 3, left: 30, height: 20.1f);
        _board.Activate();

        var shares = GetRowLabels().Take(2).Select(row => row[2].Text);
        Assert.Equal(["1.<size=70%>76%", "1.<size=70%>75%"], shares);
    }

    [Fact]
    public void The_leaderboard_of_a_match_without_characters_is_empty()
    {
        _board.Activate();

        Assert.Empty(GetRowLabels());
    }

    static Player Own(int id, int left, float height) =>
        AddCharacterWithLand(
            id,
            $"M {left} 0 H {left + 25} V {height} H {left}",
            new(left + 5, 1)
        ).Item1;

    List<List<Label>> GetRowLabels() =>
        [
            .. _board
                .Object.GetAll<GameplayLeaderboardRowView>()
                .Select(row => row.Object.GetAll<Label>()),
        ];
}
