using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>The rows of a leaderboard in the HUD.</summary>
public sealed class GameplayLeaderboardRows : StackPanel
{
    public const int Count = 4;

    const float Gap = 8;

    readonly GameplayLeaderboardRowView[] _rows = new GameplayLeaderboardRowView[Count];

    public GameplayLeaderboardRows(UiKit kit)
        : base("Rows")
    {
        Spacing = Gap;
        for (var i = 0; i < Count; i++)
            Add(_rows[i] = new GameplayLeaderboardRowView(kit));
    }

    /// <summary>Size of the panel if all rows are in use.</summary>
    public static Vector2 FullSize =>
        new(
            GameplayLeaderboardRowView.RowWidth,
            Count * (GameplayLeaderboardRowView.RowHeight + Gap) - Gap
        );

    public GameplayLeaderboardRowView this[int index] => _rows[index];
}
