using Tolva2.Match;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>
/// HUD leaderboard with the three characters that own the most land. A fourth row shows the player if they are not among those
/// three.
/// </summary>
public sealed class GameplayLeaderboardView : Activable
{
    public const int RowCount = GameplayLeaderboardRows.Count;

    /// <summary>Vertical position if the configuration moves the leaderboard down, in canvas units from the top.</summary>
    const float LowerY = -320;

    const float ClimbStrength = 0.1f;
    const float ClimbSeconds = 0.4f;

    readonly CachedService<ZoneManager> _players = new();
    readonly GameplayLeaderboardRows _rows;

    /// <summary>The player's rank, from 1, or 0 if it is not known yet.</summary>
    int _rank;

    public GameplayLeaderboardView(UiKit kit)
        : base("Leaderboard")
    {
        SetSize(GameplayLeaderboardRows.FullSize);
        Add(_rows = new GameplayLeaderboardRows(kit).At(ElementLayout.TopLeft));
    }

    public override void Activate()
    {
        if (FeatureManager.Configuration.LevelProgressBar.Config.PositionB)
            AnchoredPosition = AnchoredPosition with { Y = LowerY };
        _players.Get().ZonesChanged += ZonesChanged;
        _rank = 0;
        ZonesChanged(_players.Get().Players);
    }

    public override void Deactivate() => _players.Get().ZonesChanged -= ZonesChanged;

    /// <summary>Updates all rows. The players must be sorted by their share of the arena, the largest first.</summary>
    public void ZonesChanged(List<Player> players)
    {
        var hasLocalPlayer = false;
        for (var i = 0; i < RowCount - 1; i++)
        {
            if (i >= players.Count || !players[i].IsAlive() || !players[i].PlayerZone.IsAlive())
            {
                _rows[i].Disable();
                continue;
            }
            Fill(_rows[i], players[i], rank: i + 1);
            hasLocalPlayer |= players[i].IsLocalPlayer;
        }
        UpdateLocalPlayerRow(isHidden: hasLocalPlayer || players.Count == 0);
    }

    void UpdateLocalPlayerRow(bool isHidden)
    {
        var row = _rows[RowCount - 1];
        if (isHidden)
        {
            row.Disable();
            return;
        }
        var rank = _players.Get().GetPlayerRankById(Player.LocalPlayerID);
        if (rank < 1 || _players.Get().MainPlayer is not { PlayerZone: { } zone } player)
            return;
        if (!zone.IsAlive())
            return;
        Fill(row, player, rank);
    }

    /// <summary>Shows a character in a row. The player's row swells for a moment if their rank has improved.</summary>
    void Fill(GameplayLeaderboardRowView row, Player player, int rank)
    {
        row.Fill(player, useKills: false);
        row.SetRank(rank);
        if (!player.IsLocalPlayer)
            return;
        if (rank < _rank)
            row.PunchScale(ClimbStrength, ClimbSeconds, swingsPerSecond: 2).On(TimeSource.Unscaled);
        _rank = rank;
    }
}
