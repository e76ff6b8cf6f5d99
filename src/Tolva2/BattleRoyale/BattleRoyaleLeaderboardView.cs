using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.BattleRoyale;

/// <summary>The living characters with the most kills. The last row shows the player, if they are not among the best.</summary>
public sealed class BattleRoyaleLeaderboardView : Element
{
    const int RowCount = GameplayLeaderboardRows.Count;

    readonly GameplayLeaderboardRows _rows;
    readonly List<Player> _killers = [];

    public BattleRoyaleLeaderboardView(UiKit kit)
        : base("Kills")
    {
        SetSize(GameplayLeaderboardRows.FullSize);
        Add(_rows = new GameplayLeaderboardRows(kit).At(ElementLayout.TopLeft));
        for (var i = 0; i < RowCount; i++)
            _rows[i].Disable();
    }

    public void UpdateView(List<Player> players)
    {
        _killers.Clear();
        foreach (var player in players)
            if (player is { IsDead: false, KillCount: > 0 })
                _killers.Add(player);
        _killers.Sort(static (a, b) => b.KillCount - a.KillCount);
        var own = _killers.FindIndex(player => player.IsLocalPlayer);
        for (var i = 0; i < RowCount; i++)
        {
            var place = i == RowCount - 1 && own > i ? own : i;
            if (place >= _killers.Count)
            {
                _rows[i].Disable();
                continue;
            }
            _rows[i].Fill(_killers[place], useKills: true);
            _rows[i].SetRank(place + 1);
        }
    }
}
