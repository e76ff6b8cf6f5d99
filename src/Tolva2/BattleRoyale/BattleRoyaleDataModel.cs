namespace Tolva2.BattleRoyale;

/// <summary>Somebody on the board of all times.</summary>
public sealed record BattleRoyaleLeaderboardEntry(string PlayerName, int PlayerIconId, int Count);

/// <summary>What is stored of the ring of lava.</summary>
public sealed class BattleRoyaleDataModel : AbstractDataModel<BattleRoyaleDataModel>
{
    const string TopPlayersKey = "CachedTopPlayers";

    protected override string KeyPrefix => "BattleRoyale";

    /// <summary>The matches that the player has won.</summary>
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

    /// <summary>The rivals who stay the same, the best first; nobody before the first look at the board.</summary>
    public List<BattleRoyaleLeaderboardEntry> TopPlayers
    {
        get =>
            Json.TryParse(GetString(TopPlayersKey), out List<BattleRoyaleLeaderboardEntry>? known)
                ? known
                : [];
        set => SetString(TopPlayersKey, Json.Serialize(value));
    }

    /// <summary>One more for the player, and one for a rival, so that the board goes on living.</summary>
    public void IncrementPlayerCrownCount()
    {
        PlayerCrownCount++;
        var rivals = TopPlayers;
        if (rivals.Count == 0)
            return;
        var lucky = Dice.Game.Next(rivals.Count);
        rivals[lucky] = rivals[lucky] with { Count = rivals[lucky].Count + 1 };
        TopPlayers = [.. rivals.OrderByDescending(rival => rival.Count)];
    }

    public static void ClearAllData()
    {
        DeleteKey("PlayerCrownCount");
        DeleteKey(TopPlayersKey);
    }
}
