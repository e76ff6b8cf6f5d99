using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>Leaderboard with a hundred sample rows. One of them is the player's.</summary>
sealed class SampleLeaderboard : LeaderboardView<SampleLeaderboardRow>
{
    const int Player = 70;

    public SampleLeaderboard()
    {
        var kit = new UiKit();
        List.SetSize(new(900, 1150));
        (List.Spacing, List.Padding) = (16, new(30, 16, 30, 24));
        SetPanel(
            kit.Column(
                List,
                kit.Row(
                    kit.Button("FIND", Palette.Green, () => Focus(Player, instantly: false)),
                    kit.Button("NEWS", Palette.Amber, SlideInTopRow)
                )
            )
        );
    }

    protected override SampleLeaderboardRow MakeItem(UiKit kit) => new(kit);

    protected override void RecycleItem(SampleLeaderboardRow itemView, int dataIndex) =>
        itemView.Show(dataIndex + 1, dataIndex == Player);

    void SlideInTopRow()
    {
        List.ScrollToRow(0, 0, 0);
        List.SlideInRow(0, seconds: 0.3f);
    }
}

sealed class SampleLeaderboardRow : Element
{
    readonly Label _name;
    readonly Image _crown;

    public SampleLeaderboardRow(UiKit kit)
    {
        SetSize(new(840, 130));
        _name = kit.PlainText("", TextStyles.Strong, 640);
        Add(kit.HorizontalPanel(840, _crown = kit.Icon(Icons.Crown, 80), _name));
    }

    public void Show(int rank, bool isPlayer)
    {
        Object.Name = $"Rank {rank}";
        _name.Text = $"{rank}  {(isPlayer ? "You" : "Somebody")}";
        _crown.Tint = isPlayer ? Colour.White : Colour.Clear;
    }
}
