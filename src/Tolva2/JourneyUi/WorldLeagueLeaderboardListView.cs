using Tolva2.Ui;

namespace Tolva2.JourneyUi;

/// <summary>
/// List of all players in the world league. If the player's rank has changed since they last looked, their row is animated.
/// </summary>
public sealed class WorldLeagueLeaderboardListView : Element
{
    const string LastPositionKey = "WorldLeagueLastPosition";
    const float Spacing = 12;
    const float DelayBetweenRows = 0.02f;
    const float ScrollSeconds = 0.2f;
    const float ChangeDelay = 0.4f;

    readonly RecyclingList _rows;
    readonly RowKind _kind;
    IReadOnlyList<JourneyLeaderboardPlayerModel> _players = [];

    public WorldLeagueLeaderboardListView(UiKit kit)
        : base("Board")
    {
        _kind = RowKind.Create(
            () => new WorldLeagueLeaderboardItemView(kit, Width),
            (row, index) => row.SetData(_players[index], index + 1)
        );
        Add(_rows = new RecyclingList("Ranks"));
        _rows.Spacing = Spacing;
        _rows.FillParent();
        kit.ScrollBar(_rows);
    }

    /// <summary>The player's rank when they last looked at the list, where 0 is the first place.</summary>
    static int PreviousPlayerRank
    {
        get => TolvaStorage.GetInt(LastPositionKey);
        set => TolvaStorage.SetInt(LastPositionKey, value);
    }

    public bool NeedsExpansion =>
        _players.Count * (LeaderboardItemView.RowHeight + Spacing) > _rows.Height;

    public void Initialize(IReadOnlyList<JourneyLeaderboardPlayerModel> players)
    {
        _players = players;
        _rows.SetRows(players.Count, LeaderboardItemView.RowHeight, _kind);
        var position = players.ToList().FindIndex(player => player.IsPlayer);
        _rows.ScrollToRow(position, seconds: ScrollSeconds);
        for (var i = 0; i < players.Count; i++)
            (_rows.GetVisibleRow(i) as WorldLeagueLeaderboardItemView)?.Appear(
                i * DelayBetweenRows
            );
        var before = PreviousPlayerRank;
        PreviousPlayerRank = position;
        if (position != before)
            DelayedCall.After(
                ChangeDelay,
                () =>
                    (
                        _rows.GetVisibleRow(position) as WorldLeagueLeaderboardItemView
                    )?.PlayRankChangeAnimation(hasRisen: position < before),
                TimeSource.Unscaled,
                owner: this
            );
    }
}
