using Tolva2.Tests.Engine;
using Tolva2.Ui;

namespace Tolva2.Tests.Ui;

public sealed class LeaderboardTests : InterfaceTest
{
    readonly TestLeaderboard _leaderboard;

    public LeaderboardTests()
    {
        _leaderboard = AddElement(Canvas, new TestLeaderboard(), 0, 0, 1000, 1000);
        _leaderboard.Show();
        _leaderboard.RefreshData();
    }

    [Theory]
    [InlineData(70, 750)] // two and a half rows are visible above it
    [InlineData(0, 1000)]
    [InlineData(99, 100)]
    public void A_leaderboard_scrolls_until_the_row_of_the_requested_rank_is_in_view(
        int rank,
        float expectedTop
    )
    {
        _leaderboard.Focus(rank, instantly: true);
        var row = Assert.Single(_leaderboard.Object.GetAll<Label>(), row => row.Text == $"{rank}");
        Assert.Equal(expectedTop, row.CanvasArea.Top, 0.1f);

        _leaderboard.RefreshData();
        _leaderboard.Focus(rank, instantly: false);
        RunFrames(20);
        Assert.Contains(_leaderboard.Object.GetAll<Label>(), row => row.Text == $"{rank}");
    }

    [Fact]
    public void A_leaderboard_fades_out_when_it_is_closed_but_can_also_be_hidden_instantly()
    {
        RunFrames(20);
        Assert.Equal(1, _leaderboard.Alpha);
        _leaderboard.Close();
        RunFrames(5);
        Assert.True(_leaderboard.Object.IsActive);
        RunFrames(20);
        Assert.False(_leaderboard.Object.IsActive);

        _leaderboard.Show();
        _leaderboard.Hide(instant: true);
        RunFrames(20);
        Assert.Equal((false, 0), (_leaderboard.Object.IsActive, _leaderboard.Alpha));
    }

    sealed class TestLeaderboard : LeaderboardView<Label>
    {
        public TestLeaderboard()
        {
            PlaysOpenAnimation = false;
            List.SetSize(new(1000));
            SetPanel(List);
        }

        public void Close() => OnCloseButtonClicked();

        protected override Label MakeItem(UiKit kit)
        {
            var row = new Label("Row");
            row.SetSize(new(1000, 100));
            return row;
        }

        protected override void RecycleItem(Label itemView, int dataIndex) =>
            itemView.Text = $"{dataIndex}";
    }
}
