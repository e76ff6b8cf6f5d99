using Tolva2.Tests.Engine;
using Tolva2.Ui;

namespace Tolva2.Tests.Ui;

public sealed class LeaderboardTests : InterfaceTest
{
    readonly Board _board;

    public LeaderboardTests()
    {
        _board = AddElement<Board>(Canvas, "Board", 0, 0, 1000, 1000);
        _board.Show();
        _board.RefreshData();
    }

    [Theory]
    [InlineData(70, 750)] // two and a half rows are above it
    [InlineData(0, 1000)]
    [InlineData(99, 100)]
    public void The_own_rank_comes_into_view(int rank, float top)
    {
        _board.Focus(rank, instantly: true);
        var row = Assert.Single(_board.Object.GetAll<Label>(), row => row.Text == $"{rank}");
        Assert.Equal(top, row.CanvasArea.Top, 0.1f);

        _board.RefreshData();
        _board.Focus(rank, instantly: false);
        RunFrames(20);
        Assert.Contains(_board.Object.GetAll<Label>(), row => row.Text == $"{rank}");
    }

    [Fact]
    public void It_leaves_at_once_or_fades()
    {
        RunFrames(20);
        Assert.Equal(1, _board.Alpha);
        _board.Close();
        RunFrames(5);
        Assert.True(_board.Object.IsActive);
        RunFrames(20);
        Assert.False(_board.Object.IsActive);

        _board.Show();
        _board.Hide(instant: true);
        RunFrames(20);
        Assert.Equal((false, 0), (_board.Object.IsActive, _board.Alpha));
    }

    sealed class Board : LeaderboardView<Label>
    {
        public Board() => PlaysOpenAnimation = false;

        public void Close() => OnCloseButtonClicked();

        protected override Element BuildPanel(Kit kit, RecyclingList list)
        {
            list.SetSize(new(1000));
            return list;
        }

        protected override Label MakeItem(Kit kit)
        {
            var row = New<Label>("Row");
            row.SetSize(new(1000, 100));
            return row;
        }

        protected override void RecycleItem(Label itemView, int dataIndex) =>
            itemView.Text = $"{dataIndex}";
    }
}
