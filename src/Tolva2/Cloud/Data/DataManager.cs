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
    const string Anyone = "*";

    /// <summary>How long a start waits for the right time, without which nobody can say what is newer.</summary>
    const float MostForTime = 2;

    readonly IReadOnlyList<ServerData> _datas = ServerData.CreateAll();

    /// <summary>Changed since their file was written.</summary>
    readonly HashSet<ServerData> _unmirrored = [];

    LocalMirror? _mirror;
    Task _uploading = Task.CompletedTask;
    long _lastWrite;
    bool _hasCompared;
    bool _waitsForReload;
    bool _hasComplained;

    /// <summary>
    /// The account holds newer progress, which only a start can take in: reload the game as soon as no match runs. Said once.
    /// </summary>
    public event Action? ReloadWanted;

    /// <summary>The names of all objects that belong to an account.</summary>
    public static IReadOnlyCollection<string> Keys => ServerData.Names;

    /// <summary>It watches what the game stores.</summary>
    public bool IsLoaded => _mirror is not null;

    /// <summary>Something did not reach the account yet.</summary>
    public bool HasPendingData => _datas.Any(data => data.NeedsServerSave);

    /// <summary>The line to the account, where there is one.</summary>
    IGameServerClient? Client =>
        IsLoaded && !_waitsForReload && server.IsUserAuthenticated && TrustedTime.IsSettled
            ? server.Client
            : null;

    static string Owner
    {
        get => Preferences.GetText(OwnerKey);
        set => Preferences.Set(OwnerKey, value);
    }

    /// <summary>
    /// Begins to watch the store, and compares with the account where the session allows. Never fails; without an answer the
    /// local progress counts.
    /// </summary>
    /// <param name="isStart">Nothing has read the store yet, so that newer progress may go into it.</param>
    public async Task LoadAll(bool isStart)
    {
        CleanSystem();
        Watch();
        foreach (var data in _datas.Where(data => !data.IsKnown))
            Meet(data, isStart);
        PreferencesSaver.Save();
        var end = Clock.RealTime + MostForTime;
        if (server.IsUserAuthenticated && !TrustedTime.IsSettled)
            await Wait.Until(() => TrustedTime.IsSettled || Clock.RealTime > end);
        if (Client is { } client)
            await Talk(() => Compare(client, isStart));
    }

    /// <summary>Uploads what changed, where the session and its gate allow. Never fails; what did not arrive stays pending.</summary>
    public Task SavePendingData()
    {
        UpdateMirror();
        if (_uploading.IsCompleted && server.CanSaveToCloud(_lastWrite))
            _uploading = Upload();
        return _uploading;
    }

    /// <summary>The same, also in a match and at once.</summary>
    public async Task HardSaveAllData()
    {
        UpdateMirror();
        await _uploading;
        await (_uploading = Upload());
    }

    /// <summary>
    /// Begins to watch the store. The next upload puts this machine's progress in the place of what the account holds, whatever is
    /// newer.
    /// </summary>
    /// <param name="over">The objects of the account.</param>
    public void AddAllDataToSave(IReadOnlyList<StorageObject> over)
    {
        CleanSystem();
        Watch();
        foreach (var data in _datas)
        {
            data.Version = over.FirstOrDefault(one => one.Key == data.Name)?.Version;
            NoteChange(data);
        }
        Owner = server.Client!.Session!.UserId;
        _hasCompared = true;
    }

    /// <summary>
    /// The player chose another account's progress, and the server has merged the accounts: from the next start on it replaces this
    /// machine's. Stops watching; reload the game at once.
    /// </summary>
    public void OverrideStorageAndCleanSystem(IReadOnlyList<StorageObject> other)
    {
        CleanSystem();
        Forget();
        var mirror = new LocalMirror();
        var chosen = other.Where(one => Keys.Contains(one.Key));
        // Half of it is worse than nothing: without a copy here, the next start takes all of it from the server.
        if (!chosen.All(one => mirror.Write(one.Key, one.Value).Result))
            mirror.Delete();
        Preferences.SaveNow();
    }

    /// <summary>Stops watching the store; what is pending stays so for the next start.</summary>
    public void CleanSystem()
    {
        TolvaStorage.OnKeySaved -= NoteChange;
        _mirror?.WaitForDisk();
        _mirror = null;
        _hasCompared = _waitsForReload = false;
    }

    /// <summary>Forgets all about the account. The progress on this machine stays.</summary>
    public void Deinit()
    {
        CleanSystem();
        Forget();
    }

    /// <summary>
    /// Forgets all about an account that was used here: the progress goes on unwatched, so that nobody could say later what is newer.
    /// </summary>
    public static void Forget()
    {
        foreach (var data in ServerData.CreateAll())
            data.Forget();
        Preferences.Delete(OwnerKey);
        new LocalMirror().Delete();
    }

    void Watch()
    {
        _mirror = new();
        TolvaStorage.OnKeySaved += NoteChange;
    }

    /// <summary>Nobody watched this part until now.</summary>
    void Meet(ServerData data, bool isStart)
    {
        if (isStart && _mirror!.Read(data.Name) is { } text && data.Read(text) is { } copy)
        {
            data.Take(copy, copy.Version, copy.LastUpdateTime, isNewer: true);
            Owner = Anyone;
        }
        else if (data.IsEmpty)
            data.NeedsServerSave = false;
        else
            NoteChange(data);
    }

    void NoteChange(string key)
    {
        foreach (var data in _datas)
            if (data.Covers(key))
                NoteChange(data);
    }

    void NoteChange(ServerData data)
    {
        data.NoteChange();
        _unmirrored.Add(data);
    }

    void UpdateMirror()
    {
        if (_mirror is null)
            return;
        foreach (var data in _unmirrored)
            _mirror.Write(data.Name, data.Write());
        _unmirrored.Clear();
    }

    async Task Upload()
    {
        if (Client is { } client && (HasPendingData || !_hasCompared))
            await Talk(async () =>
            {
                if (!_hasCompared)
                    await Compare(client, isStart: false);
                if (!await TryWrite(client))
                    await TryWrite(client);
            });
    }

    /// <summary>False where the account holds other versions than expected; these are known then.</summary>
    async Task<bool> TryWrite(IGameServerClient client)
    {
        var sent = _datas
            .Where(data => data.NeedsServerSave)
            .Select(data => (Data: data, data.ChangeCount, Text: data.Write()))
            .ToList();
        if (sent.Count == 0 || client != Client)
            return true;
        _lastWrite = TrustedTime.Timestamp;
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
            await Compare(client, isStart: false);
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
    async Task Compare(IGameServerClient client, bool isStart)
    {
        var copies = (await client.Read(Keys)).ToDictionary(copy => copy.Key);
        if (client != Client)
            return;
        _hasCompared = true;
        // Only the player's word can have brought another account to this machine: its progress replaces what is here.
        var isAnother = Owner != Anyone && Owner != client.Session!.UserId;
        foreach (var data in _datas)
        {
            if (!copies.TryGetValue(data.Name, out var copy))
                (data.Version, data.NeedsServerSave) = (null, !data.IsEmpty);
            else if (
                (isAnother || copy.Version != data.Version)
                && !TryTake(data, copy, isStart, isAnother)
            )
            {
                _waitsForReload = true;
                Safely.Raise(ReloadWanted, nameof(ReloadWanted));
                return;
            }
        }
        Owner = client.Session!.UserId;
        PreferencesSaver.Save();
    }

    /// <summary>False where the game would have to start anew for it.</summary>
    bool TryTake(ServerData data, StorageObject copy, bool isStart, bool isAnother)
    {
        if (data.Read(copy.Value) is not { } other)
        {
            (data.Version, data.NeedsServerSave) = (copy.Version, true);
            return true;
        }
        // No change is younger than its arrival, whatever the clock said on the machine that made it.
        var time = Math.Min(other.LastUpdateTime, copy.UpdateTime.ToUnixSeconds());
        var isNewer = isAnother || !data.NeedsServerSave || data.LastUpdateTime < time;
        if (!isStart && data.FindChanges(other, isNewer).Count > 0)
            return false;
        data.Take(other, copy.Version, time, isNewer);
        _unmirrored.Add(data);
        return true;
    }

    /// <summary>What goes wrong is told once, until something works again.</summary>
    async Task Talk(Func<Task> call)
    {
        try
        {
            await call();
            _hasComplained = false;
        }
        catch (Exception e)
        {
            if (!_hasComplained)
                Log.Warning($"The account cannot be reached: {e.Message}");
            _hasComplained = true;
            if (e is GameServerException refusal)
                server.HandleException(refusal);
        }
    }
}
