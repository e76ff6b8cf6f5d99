namespace Tolva2.Engine;

/// <summary>
/// The preferences on disk. Each write makes a new file, flushes it and puts it in the place of the one before, which is kept.
/// Whatever else turns up there may be worth a lot: it is never replaced, but set aside.
/// </summary>
sealed class PreferencesFile(string folder)
{
    const string UnreadableChecksum = "?";
    const string AsideKey = "Preferences.SetAside";
    const string ReplacedKey = "Preferences.Replaced";

    readonly string _next = Path.Combine(folder, "preferences.next");
    readonly string _current = Path.Combine(folder, "preferences");
    readonly string _previous = Path.Combine(folder, "preferences.previous");

    /// <summary>The seals of all that may be replaced: it was read or written here, or is older.</summary>
    readonly HashSet<string> _knownChecksums = [];

    readonly Lock _gate = new();
    string? _newestChecksum;
    Dictionary<string, object>? _queuedValues;
    Task _writeTask = Task.CompletedTask;
    volatile bool _lastWriteSucceeded = true;
    volatile string? _quarantineFolder;

    /// <summary>Whether the disk took what was written last.</summary>
    public bool LastWriteSucceeded => _lastWriteSucceeded;

    /// <summary>Where the files lie that were damaged, or are not from this game, until the player was told or took them away.</summary>
    public string? QuarantineFolder =>
        Directory.Exists(_quarantineFolder) ? _quarantineFolder : null;

    /// <summary>When what was read had been written, by the machine's clock.</summary>
    public DateTime LoadedFileTime { get; private set; }

    /// <summary>Those that are there. After a crash, the next file may hold the newest values, or only a part of them.</summary>
    IEnumerable<string> PathsNewestFirst => new[] { _next, _current, _previous }.Where(File.Exists);

    /// <summary>The newest values that are whole.</summary>
    public Dictionary<string, object> Load()
    {
        Dictionary<string, object>? values = null;
        foreach (var path in PathsNewestFirst)
        {
            if (RetryingFile.Read(path) is not { } file)
                continue;
            var seal = ChecksummedValues.ReadChecksum(file);
            var isWhole = ChecksummedValues.TryParse(file, out var found);
            // Somebody put it there since the crash, such as another machine, and it counts. What the crash left is a stranger then.
            if (
                isWhole
                && path == _current
                && values is not null
                && !SupersedesCurrentFile(values, seal)
            )
            {
                values = null;
                _knownChecksums.Clear();
            }
            if (isWhole && values is null)
                (values, _newestChecksum, LoadedFileTime) = (
                    found,
                    seal,
                    File.GetLastWriteTimeUtc(path)
                );
            if (values is not null || path == _next)
                _knownChecksums.Add(seal);
        }
        values ??= [];
        values.Remove(ReplacedKey);
        if (values.Remove(AsideKey, out var aside))
            _quarantineFolder = Path.Combine(folder, $"{aside}");
        return values;
    }

    /// <summary>Whether these values were to replace the present file. Older saves do not name it: of those the later one counts.</summary>
    bool SupersedesCurrentFile(Dictionary<string, object> values, string currentChecksum) =>
        values.TryGetValue(ReplacedKey, out var replaced)
            ? Equals(replaced, currentChecksum)
            : File.GetLastWriteTimeUtc(_current) <= LoadedFileTime;

    /// <summary>Writes these values in the background; a later call replaces one that still waits.</summary>
    public void QueueWrite(Dictionary<string, object> values)
    {
        lock (_gate)
        {
            _queuedValues = values;
            if (_writeTask.IsCompleted)
                _writeTask = Task.Run(WriteQueuedValues);
        }
    }

    /// <summary>The player knows where those files are.</summary>
    public void AcknowledgeQuarantine() => _quarantineFolder = null;

    public bool WaitForPendingWrites()
    {
        Task writing;
        lock (_gate)
            writing = _writeTask;
        writing.GetAwaiter().GetResult();
        return _lastWriteSucceeded;
    }

    void WriteQueuedValues()
    {
        while (true)
        {
            Dictionary<string, object> values;
            lock (_gate)
            {
                if (_queuedValues is null)
                {
                    _writeTask = Task.CompletedTask;
                    return;
                }
                (values, _queuedValues) = (_queuedValues, null);
            }
            var worked = TryWrite(values);
            if (worked == _lastWriteSucceeded)
                continue;
            _lastWriteSucceeded = worked;
            MainThread.Post(Preferences.RaiseSaveStatusChanged);
        }
    }

    bool TryWrite(Dictionary<string, object> values)
    {
        try
        {
            Directory.CreateDirectory(folder);
            QuarantineUnknownFiles();
            // The player may not hear of it before the game ends.
            if (QuarantineFolder is { } aside)
                values[AsideKey] = Path.GetFileName(aside);
            // A crash may come again, while this one is written over. Where it could not be moved, newer values count more.
            if (_lastWriteSucceeded && ReadChecksum(_next) == _newestChecksum)
                MakeNextFileCurrent();
            values[ReplacedKey] = ReadChecksum(_current);
            WriteNextFile(ChecksummedValues.Serialize(values));
            MakeNextFileCurrent();
            return true;
        }
        catch (Exception e)
        {
            if (_lastWriteSucceeded)
                Log.Error($"The state could not be saved in {folder}", e);
            return false;
        }
    }

    /// <summary>Another saved state may have come with a disk that was not there at first, or from another machine.</summary>
    void QuarantineUnknownFiles()
    {
        var strangers = PathsNewestFirst
            .Where(path => !_knownChecksums.Contains(ReadChecksum(path)))
            .ToArray();
        if (strangers is [])
            return;
        var aside = Path.Combine(folder, $"kept-{DateTime.Now:yyyy-MM-dd-HHmmss-fff}");
        Directory.CreateDirectory(aside);
        try
        {
            // Whoever puts a single one back expects that the game begins with it.
            foreach (var path in strangers)
                RetryingFile.Move(
                    path,
                    Path.Combine(aside, Path.GetFileName(strangers is [_] ? _current : path))
                );
        }
        catch when (Directory.GetFiles(aside) is [])
        {
            // The next try makes one of its own.
            Directory.Delete(aside);
            throw;
        }
        Log.Error($"A saved state that is damaged, or not from this game, is kept in {aside}");
        _quarantineFolder = aside;
        MainThread.Post(Preferences.RaiseSaveStatusChanged);
    }

    void WriteNextFile(byte[] bytes)
    {
        var seal = ChecksummedValues.ReadChecksum(bytes);
        // On a full disk it stays as empty as it begins.
        _knownChecksums.UnionWith(["", seal]);
        using var file = new FileStream(_next, FileMode.Create, FileAccess.Write);
        file.Write(bytes);
        file.Flush(flushToDisk: true);
        _newestChecksum = seal;
    }

    void MakeNextFileCurrent()
    {
        if (File.Exists(_current))
            RetryingFile.Move(_current, _previous);
        RetryingFile.Move(_next, _current);
    }

    static string ReadChecksum(string path) =>
        RetryingFile.Read(path, ChecksummedValues.ChecksumLength) is { } start
            ? ChecksummedValues.ReadChecksum(start)
            : UnreadableChecksum;
}
