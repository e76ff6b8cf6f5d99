namespace Tolva2.Cloud;

/// <summary>
/// Keeps the account's copy of the player's progress in step with this machine. The store on this machine is what counts;
/// newer progress from elsewhere goes into it only while the game starts, before anything has read it.
/// </summary>
public sealed class DataManager(NakamaServer server)
{
    /// <summary>Whose copies the known versions are.</summary>
    const string OwnerKey = "Tolva2_BaseServerData_Owner";

    /// <summary>The progress is a copy of some account's, and goes on with whichever answers.</summary>
    const string AnyOwner = "*";

    /// <summary>How long a start waits for the right time, without which nobody can say what is newer.</summary>
    const float MaxSecondsForTimeSync = 1;

    Task _uploading = Task.CompletedTask;
    long _lastUploadTimestamp;

    /// <summary>The frame in which the game started. What it changes before the player does anything is no progress.</summary>
    long _startFrame;
    bool _hasDownloadedChanges;
    bool _waitsForReload;
    bool _hasLoggedFailure;

    /// <summary>
    /// The account holds newer progress, which only a start can take in: reload the game as soon as no match runs. Said once.
    /// </summary>
    public event Action? GameReloadNeeded;

    /// <summary>The names of all objects that belong to an account.</summary>
    public static IReadOnlyCollection<string> Keys =>
        [.. SyncedValueGroup.All.Select(data => data.Name)];

    /// <summary>It watches what the game stores.</summary>
    public bool IsWatchingLocalChanges { get; private set; }

    /// <summary>Something did not reach the account yet.</summary>
    public static bool HasPendingUploads => SyncedValueGroup.All.Any(data => data.NeedsServerSave);

    /// <summary>Nothing in these objects would be lost without them.</summary>
    public static bool LocalProgressIncludes(IReadOnlyList<StorageObject> accountObjects) =>
        SyncedValueGroup.All.All(data =>
            accountObjects.FirstOrDefault(one => one.Key == data.Name) is not { } copy
            || (
                data.ParseServerCopy(copy.Value) is { } other
                && data.FindChangesFromServerCopy(other, ServerCopyPrecedence.Newer).Count == 0
            )
        );

    /// <summary>The line to the account, where there is one.</summary>
    IGameServerClient? Client =>
        IsWatchingLocalChanges
        && !_waitsForReload
        && server.IsUserAuthenticated
        && TrustedTime.IsReady
            ? server.Client
            : null;

    static string Owner
    {
        get => Preferences.GetString(OwnerKey);
        set => Preferences.Set(OwnerKey, value);
    }

    /// <summary>
    /// Begins to watch the store, and compares with the account where the session allows. Never fails; without an answer the
    /// local progress counts.
    /// </summary>
    /// <param name="isGameStarting">Nothing has read the store yet, so that newer progress may go into it.</param>
    public async Task LoadAll(bool isGameStarting)
    {
        StartWatchingLocalChanges();
        if (isGameStarting)
        {
            _startFrame = Clock.FrameNumber;
            ApplyProgressChosenAtLogin();
        }
        var end = Clock.RealTime + MaxSecondsForTimeSync;
        if (server.IsUserAuthenticated && !TrustedTime.IsReady)
            await Wait.Until(() => TrustedTime.IsReady || Clock.RealTime > end);
        if (Client is { } client)
            await CallServer(() => DownloadChanges(client, isGameStarting));
    }

    /// <summary>Uploads what changed, where the session and its gate allow. Never fails; what did not arrive stays pending.</summary>
    public Task SavePendingData()
    {
        if (_uploading.IsCompleted && server.CanSaveToCloud(_lastUploadTimestamp))
            _uploading = UploadChanges();
        return _uploading;
    }

    /// <summary>The same, also in a match and at once.</summary>
    public async Task HardSaveAllData()
    {
        await _uploading;
        await (_uploading = UploadChanges());
    }

    /// <summary>The player comes back, maybe from another machine: the next save begins with a look at the account.</summary>
    public void DownloadChangesBeforeNextSave() => _hasDownloadedChanges = false;

    /// <summary>
    /// Begins to watch the store. The next upload puts this machine's progress in the place of what the account holds, whatever is
    /// newer.
    /// </summary>
    /// <param name="accountObjects">The objects of the account.</param>
    public void AddAllDataToSave(IReadOnlyList<StorageObject> accountObjects)
    {
        StartWatchingLocalChanges();
        foreach (var data in SyncedValueGroup.All)
        {
            data.Version = accountObjects.FirstOrDefault(one => one.Key == data.Name)?.Version;
            data.MarkChanged();
        }
        Owner = server.UserId;
        _hasDownloadedChanges = true;
    }

    /// <summary>
    /// The player chose another account's progress, and the server has merged the accounts: from the next start on it replaces this
    /// machine's. Stops watching; reload the game at once.
    /// </summary>
    public void OverrideStorageAndCleanSystem(IReadOnlyList<StorageObject> accountObjects)
    {
        Deinit();
        ProgressChosenAtLogin.Save(accountObjects.Where(one => Keys.Contains(one.Key)));
        Preferences.SaveAndWait();
    }

    /// <summary>Stops watching the store; what is pending stays so for the next start.</summary>
    public void CleanSystem()
    {
        TolvaStorage.OnKeySaved -= OnKeySaved;
        IsWatchingLocalChanges = _hasDownloadedChanges = _waitsForReload = false;
    }

    /// <summary>Forgets all about the account. The progress on this machine stays.</summary>
    public void Deinit()
    {
        CleanSystem();
        foreach (var data in SyncedValueGroup.All)
            data.Forget();
        Preferences.Delete(OwnerKey);
        PreferencesSaver.Save();
        ProgressChosenAtLogin.Delete();
    }

    /// <summary>The game goes on without watching, so that all of its progress counts as changed.</summary>
    public static void MarkAllDataChanged()
    {
        if (Owner != "")
            foreach (var data in SyncedValueGroup.All)
                data.MarkChanged();
    }

    void StartWatchingLocalChanges()
    {
        CleanSystem();
        TolvaStorage.OnKeySaved += OnKeySaved;
        IsWatchingLocalChanges = true;
    }

    void OnKeySaved(string key)
    {
        foreach (var data in SyncedValueGroup.All)
            if (data.IncludesKey(key))
                data.MarkChanged(isChangedByPlayer: Input.LastPressFrame > _startFrame);
    }

    /// <summary>
    /// What the player chose at the login takes the place of what is here, and what it lacks is gone; all of it or, where a part is
    /// damaged, nothing yet.
    /// </summary>
    static void ApplyProgressChosenAtLogin()
    {
        var texts = ProgressChosenAtLogin.Load();
        if (!SyncedValueGroup.All.Any(data => texts.ContainsKey(data.Name)))
            return;
        var copies = SyncedValueGroup
            .All.Select(data =>
                texts.TryGetValue(data.Name, out var text)
                    ? data.ParseServerCopy(text)
                    : ServerCopy.Empty
            )
            .ToList();
        if (!copies.Contains(null))
        {
            foreach (var (data, copy) in SyncedValueGroup.All.Zip(copies))
                data.MergeServerCopy(
                    copy!,
                    copy!.Version,
                    copy.LastUpdateTime,
                    ServerCopyPrecedence.Chosen
                );
            Owner = AnyOwner;
        }
        if (Preferences.SaveAndWait())
            ProgressChosenAtLogin.Delete();
    }

    async Task UploadChanges()
    {
        if (Client is not { } client || (_hasDownloadedChanges && !HasPendingUploads))
            return;
        _lastUploadTimestamp = TrustedTime.Timestamp;
        await CallServer(async () =>
        {
            if (!_hasDownloadedChanges)
                await DownloadChanges(client, isGameStarting: false);
            if (!await TryWriteChanges(client))
                await TryWriteChanges(client);
        });
    }

    /// <summary>False where the account holds other versions than expected; these are known then.</summary>
    async Task<bool> TryWriteChanges(IGameServerClient client)
    {
        var sent = SyncedValueGroup
            .All.Where(data => data.NeedsServerSave)
            .Select(data => (Data: data, data.ChangeCount, Text: data.Serialize()))
            .ToList();
        if (sent.Count == 0 || client != Client)
            return true;
        IReadOnlyList<StorageObjectAck> written;
        try
        {
            written = await client.Write([
                .. sent.Select(one => new StorableObject(
                    one.Data.Name,
                    one.Text,
                    one.Data.Version
                )),
            ]);
        }
        catch (GameServerException e) when (e.Status == GrpcStatusCode.InvalidArgument)
        {
            // Another machine has written, or the answer to our own last words was lost.
            await DownloadChanges(client, isGameStarting: false);
            return false;
        }
        if (client != Client)
            return true;
        foreach (var (data, changeCount, _) in sent)
        {
            data.Version = written.First(one => one.Key == data.Name).Version;
            data.NeedsServerSave = data.ChangeCount != changeCount;
        }
        PreferencesSaver.Save();
        return true;
    }

    /// <summary>Takes in what the account holds, or asks for a new start where that would change what the game has read.</summary>
    async Task DownloadChanges(IGameServerClient client, bool isGameStarting)
    {
        var copies = (await client.Read(Keys)).ToDictionary(copy => copy.Key);
        if (client != Client)
            return;
        _hasDownloadedChanges = true;
        // Only the player's word can have brought another account to this machine: its progress replaces what is here.
        var isAnother = Owner != AnyOwner && Owner != client.Session!.UserId;
        foreach (var data in SyncedValueGroup.All)
        {
            if (!copies.TryGetValue(data.Name, out var copy))
                (data.Version, data.NeedsServerSave) = (null, !data.IsEmpty);
            else if (
                (isAnother || copy.Version != data.Version)
                && !TryMergeServerCopy(data, copy, isGameStarting, isAnother)
            )
            {
                _waitsForReload = true;
                Safely.Raise(GameReloadNeeded);
                return;
            }
        }
        Owner = client.Session!.UserId;
        PreferencesSaver.Save();
    }

    /// <summary>False where the game would have to start anew for it.</summary>
    bool TryMergeServerCopy(
        SyncedValueGroup data,
        StorageObject serverObject,
        bool isGameStarting,
        bool hasAccountChanged
    )
    {
        if (data.ParseServerCopy(serverObject.Value) is not { } other)
        {
            (data.Version, data.NeedsServerSave) = (serverObject.Version, true);
            return true;
        }
        // No change is younger than its arrival, whatever the clock said on the machine that made it.
        var time = Math.Min(other.LastUpdateTime, serverObject.UpdateTime.ToUnixSeconds());
        var weight =
            hasAccountChanged || !data.NeedsServerSave || data.LastUpdateTime < time
                ? ServerCopyPrecedence.Newer
                : ServerCopyPrecedence.Older;
        if (!isGameStarting && data.FindChangesFromServerCopy(other, weight).Count > 0)
            return false;
        data.MergeServerCopy(other, serverObject.Version, time, weight);
        return true;
    }

    /// <summary>What goes wrong is told once, until something works again.</summary>
    async Task CallServer(Func<Task> call)
    {
        try
        {
            await call();
            _hasLoggedFailure = false;
        }
        catch (Exception e)
        {
            if (!_hasLoggedFailure)
                Log.Warning($"The account cannot be reached: {e.Message}");
            _hasLoggedFailure = true;
            if (e is GameServerException refusal)
                server.HandleException(refusal);
        }
    }
}
