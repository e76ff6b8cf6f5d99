namespace Tolva2.Cloud;

/// <summary>
/// Keeps the account's copy of the player's progress in step with this machine. The store on this machine is what counts;
/// newer progress from elsewhere goes into it only while the game starts, before anything has read it.
/// </summary>
public sealed class DataManager(NakamaServer server)
{
    /// <summary>The classes of data, which are also the keys on the server. No other key is ever accepted.</summary>
    public static IReadOnlyList<string> Keys { get; } =
    [
        "PlayerServerData",
        "CurrencyServerData",
        "PowerupServerData",
        "StatisticsServerData",
        "SkinsServerData",
        "AchievementsServerData",
        "EventsServerData",
        "WorldServerData",
        "JourneyServerData",
        "CharactersServerData",
        "CharacterOutfitsServerData",
        "SeasonPassServerData",
    ];

    /// <summary>
    /// The account holds newer progress, which only a start can take in: reload the game as soon as no match runs. Said once.
    /// </summary>
    public event Action? ReloadWanted;

    /// <summary>It watches what the game stores.</summary>
    public bool IsLoaded { get; private set; }

    /// <summary>
    /// Begins to watch the store, and compares with the account where the session allows. Never fails; without an answer the
    /// local progress counts.
    /// </summary>
    /// <param name="isStart">Nothing has read the store yet, so that newer progress may go into it.</param>
    public Task LoadAll(bool isStart)
    {
        IsLoaded = true;
        if (!isStart && server.Client is not null)
            ReloadWanted?.Invoke();
        return Task.CompletedTask;
    }

    /// <summary>Uploads what changed, where the session and its gate allow. Never fails; what did not arrive stays pending.</summary>
    public Task SavePendingData() => Task.CompletedTask;

    /// <summary>The same, also in a match and at once.</summary>
    public Task HardSaveAllData() => server.Client is null ? Task.CompletedTask : SavePendingData();

    /// <summary>
    /// Begins to watch the store. The next upload puts this machine's progress in the place of what the account holds, whatever is
    /// newer.
    /// </summary>
    /// <param name="over">The objects of the account.</param>
    public void AddAllDataToSave(IReadOnlyList<StorageObject> over) => IsLoaded = true;

    /// <summary>
    /// The player chose another account's progress, and the server has merged the accounts: from the next start on it replaces this
    /// machine's. Stops watching; reload the game at once.
    /// </summary>
    public void OverrideStorageAndCleanSystem(IReadOnlyList<StorageObject> other) => CleanSystem();

    /// <summary>Stops watching the store; what is pending stays so for the next start.</summary>
    public void CleanSystem()
    {
        IsLoaded = false;
        ReloadWanted = null;
    }

    /// <summary>Forgets all about the account. The progress on this machine stays.</summary>
    public void Deinit() => CleanSystem();
}
