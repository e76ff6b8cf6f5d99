namespace Tolva2.Sdk;

/// <summary>How many matches and sessions there were. Much of the game opens up by these numbers.</summary>
public static class AnalyticsHelper
{
    public const string GameCountKey = "ZandorHalvex_GameCount";
    public const string FirstAppLaunchDateKey = "ZandorHalvex_FirstAppLaunchDate";
    const string SessionCountKey = "ZANDOR_ANALYTICS_SESSION_COUNT";
    const string UserIdKey = "ZandorHalvex_UserId";

    static int _sessionCount = 1;

    /// <summary>Names this copy of the game and nobody: a random id, drawn when it is first asked for.</summary>
    public static string GetUserId()
    {
        if (!TolvaStorage.HasKey(UserIdKey))
            TolvaStorage.SetString(UserIdKey, Guid.NewGuid().ToString("N"));
        return TolvaStorage.GetString(UserIdKey);
    }

    /// <summary>The matches that were begun, the running one included.</summary>
    public static int GetGameCount() => TolvaStorage.GetInt(GameCountKey);

    public static void SetGameCount(int count) =>
        TolvaStorage.SetInt(GameCountKey, Math.Max(0, count));

    public static void IncreaseGameCount() => SetGameCount(GetGameCount() + 1);

    public static void DecreaseGameCount() => SetGameCount(GetGameCount() - 1);

    /// <summary>In coordinated universal time; null before the first session.</summary>
    public static DateTime? GetFirstAppLaunchDate() =>
        TolvaStorage.GetInt(FirstAppLaunchDateKey) is > 0 and var seconds
            ? DateTime.UnixEpoch.AddSeconds(seconds)
            : null;

    /// <summary>The number of the running session; the first is 1.</summary>
    public static int GetSessionCount() => _sessionCount;

    /// <summary>Changes the stored count, which the next session goes on from.</summary>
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

    /// <summary>The number from which the next session goes on.</summary>
    public static int StoredSessionCount => Preferences.GetInt(SessionCountKey, 1);

    public static void StoreSessionCount(int count)
    {
        Preferences.Set(SessionCountKey, count);
        PreferencesSaver.Save();
    }
}
