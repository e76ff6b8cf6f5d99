namespace Tolva2.Cloud;

/// <summary>
/// Synchronises the player's progress between this computer and the account on the game server. Newer progress from the account
/// is applied only while the game starts, before any code has read the old progress.
/// </summary>
public sealed class DataManager(NakamaServer server)
{
    /// <summary>Storage key for the id of the account with which the progress was last synchronised.</summary>
    const string OwnerKey = "Tolva2_BaseServerData_Owner";

    /// <summary>
    /// Saved instead of an account id if the progress comes from an account whose id is unknown. The next account that the game
    /// connects to counts as that account.
    /// </summary>
    const string UnknownOwner = "*";

    /// <summary>How long to wait for the server's time. Without it, the game cannot tell which progress is newer.</summary>
    const float MaxSecondsForTimeSync = 1;

    Task _uploading = Task.CompletedTask;
    long _lastUploadTimestamp;

    /// <summary>Frame in which the game started. Changes before the player's first input do not count as new progress.</summary>
    long _startFrame;
    bool _hasDownloadedChanges;
    bool _waitsForReload;
    bool _hasLoggedFailure;

    /// <summary>Raised once when the account has newer progress. Reload the game to apply it, but not during a match.</summary>
    public event Action? GameReloadNeeded;

    /// <summary>Keys of all objects in which an account stores the progress.</summary>
    public static IReadOnlyCollection<string> Keys =>
        [.. SyncedValueGroup.All.Select(data => data.Name)];

    /// <summary>Whether changes to saved values are noticed and marked for upload.</summary>
    public bool IsWatchingLocalChanges { get; private set; }

    public static bool HasPendingUploads => SyncedValueGroup.All.Any(data => data.NeedsServerSave);

    /// <summary>Whether this computer has all the progress from the account, so that the account can be overwritten.</summary>
    public static bool LocalProgressIncludes(IReadOnlyList<StorageObject> accountObjects) =>
        SyncedValueGroup.All.All(data =>
            accountObjects.FirstOrDefault(one => one.Key == data.Name) is not { } copy
            || (
                data.ParseServerCopy(copy.Value) is { } other
                && data.FindChangesFromServerCopy(other, ServerCopyPrecedence.Newer).Count == 0
            )
        );

    /// <summary>Connection to the server, or null if the progress cannot be synchronised now.</summary>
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
    /// Starts to watch for changes, and synchronises with the account if possible. Never throws: if the server does not answer,
    /// the game continues with the progress on this computer.
    /// </summary>
    /// <param name="isGameStarting">True if no code has read the progress yet. It can still be replaced then.</param>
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

    /// <summary>
    /// Uploads changed progress if <see cref="NakamaServer.CanSaveToCloud"/> allows it now. Never throws: what could not be
    /// uploaded is uploaded by a later call.
    /// </summary>
    public Task SavePendingData()
    {
        if (_uploading.IsCompleted && server.CanSaveToCloud(_lastUploadTimestamp))
            _uploading = UploadChanges();
        return _uploading;
    }

    /// <summary>Uploads changed progress immediately, even during a match.</summary>
    public async Task HardSaveAllData()
    {
        await _uploading;
        await (_uploading = UploadChanges());
    }

    /// <summary>Called when the player returns to the game, perhaps after playing on another computer.</summary>
    public void DownloadChangesBeforeNextSave() => _hasDownloadedChanges = false;

    /// <summary>
    /// Starts to watch for changes, and marks all progress for upload. The next upload replaces the progress in the account, even
    /// if that is newer.
    /// </summary>
    /// <param name="accountObjects">The objects that the account contains now. Their versions are needed to replace them.</param>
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
    /// Saves the progress of the account that the player has chosen. It replaces the progress on this computer at the next start,
    /// so reload the game immediately after this call.
    /// </summary>
    public void OverrideStorageAndCleanSystem(IReadOnlyList<StorageObject> accountObjects)
    {
        Deinit();
        ProgressChosenAtLogin.Save(accountObjects.Where(one => Keys.Contains(one.Key)));
        Preferences.SaveAndWait();
    }

    /// <summary>Stops watching for changes. Progress that was not uploaded yet stays marked for upload.</summary>
    public void CleanSystem()
    {
        TolvaStorage.OnKeySaved -= OnKeySaved;
        IsWatchingLocalChanges = _hasDownloadedChanges = _waitsForReload = false;
    }

    /// <summary>Forgets everything about the account. The progress on this computer remains.</summary>
    public void Deinit()
    {
        CleanSystem();
        foreach (var data in SyncedValueGroup.All)
            data.ForgetServerCopy();
        Preferences.Delete(OwnerKey);
        PreferencesSaver.Save();
        ProgressChosenAtLogin.DeleteFiles();
    }

    /// <summary>
    /// Marks all progress as changed. Called if the game runs without an account, because it does not watch for changes then.
    /// </summary>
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
    /// Replaces the progress on this computer with the progress that the player has chosen while signing in, if there is any. If
    /// a part of that is damaged, nothing is replaced.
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
            Owner = UnknownOwner;
        }
        if (Preferences.SaveAndWait())
            ProgressChosenAtLogin.DeleteFiles();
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

    /// <summary>
    /// Uploads changed progress. Returns false if the account has changed in the meantime. The new versions have been downloaded
    /// then, so the caller can try again.
    /// </summary>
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
            written = await client.WriteStorageObjects([
                .. sent.Select(one => new StorableObject(
                    one.Data.Name,
                    one.Text,
                    one.Data.Version
                )),
            ]);
        }
        catch (GameServerException e) when (e.Status == GrpcStatusCode.InvalidArgument)
        {
            // Another computer has changed the account, or the answer to our previous upload was lost.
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

    /// <summary>
    /// Applies the account's progress. If that would change values that the game has already read, raises
    /// <see cref="GameReloadNeeded"/> instead.
    /// </summary>
    async Task DownloadChanges(IGameServerClient client, bool isGameStarting)
    {
        var copies = (await client.ReadStorageObjects(Keys)).ToDictionary(copy => copy.Key);
        if (client != Client)
            return;
        _hasDownloadedChanges = true;
        // If this is a new account, the player chose its progress when signing in. It replaces the progress on this computer.
        var hasAccountChanged = Owner != UnknownOwner && Owner != client.Session!.UserId;
        foreach (var data in SyncedValueGroup.All)
        {
            if (!copies.TryGetValue(data.Name, out var copy))
            {
                data.Version = null;
                data.NeedsServerSave = !data.IsEmpty;
            }
            else if (
                (hasAccountChanged || copy.Version != data.Version)
                && !TryMergeServerCopy(data, copy, isGameStarting, hasAccountChanged)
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

    /// <summary>
    /// Merges a group of values from the account into the progress on this computer. Returns false if the game must be reloaded
    /// for that.
    /// </summary>
    bool TryMergeServerCopy(
        SyncedValueGroup data,
        StorageObject serverObject,
        bool isGameStarting,
        bool hasAccountChanged
    )
    {
        if (data.ParseServerCopy(serverObject.Value) is not { } other)
        {
            data.Version = serverObject.Version;
            data.NeedsServerSave = true;
            return true;
        }
        // If the other computer's clock was ahead, take the time of the upload: no change can be later than that.
        var time = Math.Min(other.LastUpdateTime, serverObject.UpdateTime.ToUnixSeconds());
        var precedence =
            hasAccountChanged || !data.NeedsServerSave || data.LastUpdateTime < time
                ? ServerCopyPrecedence.Newer
                : ServerCopyPrecedence.Older;
        if (!isGameStarting && data.FindChangesFromServerCopy(other, precedence).Count > 0)
            return false;
        data.MergeServerCopy(other, serverObject.Version, time, precedence);
        return true;
    }

    /// <summary>Runs requests and logs the first error. Further errors are logged only after a successful call.</summary>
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
