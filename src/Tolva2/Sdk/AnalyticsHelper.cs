namespace Tolva2.Sdk;

/// <summary>Counts the player's matches and sessions. Many features are unlocked by these numbers.</summary>
public static class AnalyticsHelper
{
    public const string GameCountKey = "ZandorHalvex_GameCount";
    public const string FirstAppLaunchDateKey = "ZandorHalvex_FirstAppLaunchDate";
    const string SessionCountKey = "ZANDOR_ANALYTICS_SESSION_COUNT";
    const string UserIdKey = "ZandorHalvex_UserId";

    static int _sessionCount = 1;

    /// <summary>Returns a random id for this installation of the game. The first call creates it.</summary>
    public static string GetUserId()
    {
        if (!TolvaStorage.HasKey(UserIdKey))
            TolvaStorage.SetString(UserIdKey, Guid.NewGuid().ToString("N"));
        return TolvaStorage.GetString(UserIdKey);
    }

    /// <summary>Returns how many matches the player has started, including the current one.</summary>
    public static int GetGameCount() => TolvaStorage.GetInt(GameCountKey);

    public static void SetGameCount(int count) =>
        TolvaStorage.SetInt(GameCountKey, Math.Max(0, count));

    public static void IncreaseGameCount() => SetGameCount(GetGameCount() + 1);

    public static void DecreaseGameCount() => SetGameCount(GetGameCount() - 1);

    /// <summary>Returns when the game was started for the first time, in UTC. Null before the first session.</summary>
    public static DateTime? GetFirstAppLaunchDate() =>
        TolvaStorage.GetInt(FirstAppLaunchDateKey) is > 0 and var seconds
            ? DateTime.UnixEpoch.AddSeconds(seconds)
            : null;

    /// <summary>Returns the number of the current session, which is 1 for the first one.</summary>
    public static int GetSessionCount() => _sessionCount;

    /// <summary>Adds 1 to the saved count. <see cref="GetSessionCount"/> changes only when the game starts again.</summary>
    public static void IncreaseSessionCount() => StoreSessionCount(StoredSessionCount + 1);

    public static void DecreaseSessionCount() => StoreSessionCount(StoredSessionCount - 1);

    internal static void StartSession()
    {
        if (Preferences.Has(SessionCountKey))
            IncreaseSessionCount();
        else
            StoreSessionCount(1);
        _sessionCount = StoredSessionCount;
        if (GetFirstAppLaunchDate() is null)
            TolvaStorage.SetInt(
                FirstAppLaunchDateKey,
                (int)(Clock.UtcNow - DateTime.UnixEpoch).TotalSeconds
            );
    }

    /// <summary>The saved number of sessions. The next start of the game adds 1 to it.</summary>
    public static int StoredSessionCount => Preferences.GetInt(SessionCountKey, 1);

    public static void StoreSessionCount(int count)
    {
        Preferences.Set(SessionCountKey, count);
        PreferencesSaver.Save();
    }
}
