namespace Tolva2.BattleRoyale;

/// <summary>An opponent on the all-time leaderboard, with the number of their crowns.</summary>
public sealed record BattleRoyaleLeaderboardEntry(string PlayerName, int PlayerIconId, int Count);

/// <summary>Saved data of the battle royale event.</summary>
public sealed class BattleRoyaleDataModel : AbstractDataModel<BattleRoyaleDataModel>
{
    const string TopPlayersKey = "CachedTopPlayers";

    protected override string KeyPrefix => "BattleRoyale";

    /// <summary>Number of matches that the player has won in this mode.</summary>
    public int PlayerCrownCount
    {
        get => GetInt("PlayerCrownCount");
        private set => SetInt("PlayerCrownCount", value);
    }

    public bool IsBattleRoyaleActive
    {
        get => GetBool("IsBattleRoyaleActive");
        set => SetBool("IsBattleRoyaleActive", value);
    }

    /// <summary>The best opponents on the all-time leaderboard, or an empty list before the player first opens it.</summary>
    public List<BattleRoyaleLeaderboardEntry> TopPlayers
    {
        get =>
            Json.TryParse(GetString(TopPlayersKey), out List<BattleRoyaleLeaderboardEntry>? known)
                ? known
                : [];
        set => SetString(TopPlayersKey, Json.Serialize(value));
    }

    /// <summary>Gives the player a crown, and also a random top opponent, so that the leaderboard keeps changing.</summary>
    public void IncrementPlayerCrownCount()
    {
        PlayerCrownCount++;
        var opponents = TopPlayers;
        if (opponents.Count == 0)
            return;
        var index = Dice.Game.Next(opponents.Count);
        opponents[index] = opponents[index] with { Count = opponents[index].Count + 1 };
        TopPlayers = [.. opponents.OrderByDescending(opponent => opponent.Count)];
    }

    public static void ClearAllData()
    {
        DeleteKey("PlayerCrownCount");
        DeleteKey(TopPlayersKey);
    }
}
