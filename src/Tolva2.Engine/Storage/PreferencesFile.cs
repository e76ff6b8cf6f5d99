namespace Tolva2.Engine;

/// <summary>
/// The file with the preferences. Each save writes a new file, which then replaces the current one, and the current one is kept
/// as the previous one. Damaged or unknown files may contain the player's progress, so they are moved away, not overwritten.
/// </summary>
sealed class PreferencesFile(string folder)
{
    const string UnreadableChecksum = "?";
    const string AsideKey = "Preferences.SetAside";
    const string ReplacedKey = "Preferences.Replaced";

    readonly string _next = Path.Combine(folder, "preferences.next");
    readonly string _current = Path.Combine(folder, "preferences");
    readonly string _previous = Path.Combine(folder, "preferences.previous");

    /// <summary>Checksums of the files that may be overwritten: those read or written by this program, and older ones.</summary>
    readonly HashSet<string> _knownChecksums = [];

    readonly Lock _gate = new();
    string? _newestChecksum;
    Dictionary<string, object>? _queuedValues;
    Task _writeTask = Task.CompletedTask;
    volatile bool _lastWriteSucceeded = true;
    volatile string? _quarantineFolder;

    /// <summary>Whether the last attempt to save worked. Also true before the first one.</summary>
    public bool LastWriteSucceeded => _lastWriteSucceeded;

    /// <summary>
    /// Folder to which damaged or unknown files were moved. Null if there are none, the player knows of them, or they were taken
    /// away.
    /// </summary>
    public string? QuarantineFolder =>
        Directory.Exists(_quarantineFolder) ? _quarantineFolder : null;

    /// <summary>When the loaded file was last written according to the file system, in UTC.</summary>
    public DateTime LoadedFileTime { get; private set; }

    /// <summary>
    /// Paths of the files that exist. After a crash, preferences.next contains the newest values or is incomplete.
    /// </summary>
    IEnumerable<string> PathsNewestFirst => new[] { _next, _current, _previous }.Where(File.Exists);

    /// <summary>Returns the values of the newest file that is complete, or no values if there is none.</summary>
    public Dictionary<string, object> Load()
    {
        Dictionary<string, object>? values = null;
        foreach (var path in PathsNewestFirst)
        {
            if (RetryingFile.Read(path) is not { } file)
                continue;
            var checksum = ChecksummedValues.ReadChecksum(file);
            var isWhole = ChecksummedValues.TryParse(file, out var found);
            // The file preferences.next was not written to replace this current file. So somebody has put the current file here
            // since the crash: it counts, and preferences.next becomes an unknown file.
            if (
                isWhole
                && path == _current
                && values is not null
                && !SupersedesCurrentFile(values, checksum)
            )
            {
                values = null;
                _knownChecksums.Clear();
            }
            if (isWhole && values is null)
            {
                values = found;
                _newestChecksum = checksum;
                LoadedFileTime = File.GetLastWriteTimeUtc(path);
            }
            if (values is not null || path == _next)
                _knownChecksums.Add(checksum);
        }
        values ??= [];
        values.Remove(ReplacedKey);
        if (values.Remove(AsideKey, out var folderName))
            _quarantineFolder = Path.Combine(folder, $"{folderName}");
        return values;
    }

    /// <summary>
    /// Whether the values were saved to replace the current file. Older versions of the game did not save the checksum of the
    /// replaced file, so the newer file counts.
    /// </summary>
    bool SupersedesCurrentFile(Dictionary<string, object> values, string currentChecksum) =>
        values.TryGetValue(ReplacedKey, out var replaced)
            ? Equals(replaced, currentChecksum)
            : File.GetLastWriteTimeUtc(_current) <= LoadedFileTime;

    /// <summary>Writes the values in the background. If values of an earlier call still wait, they are dropped.</summary>
    public void QueueWrite(Dictionary<string, object> values)
    {
        lock (_gate)
        {
            _queuedValues = values;
            if (_writeTask.IsCompleted)
                _writeTask = Task.Run(WriteQueuedValues);
        }
    }

    /// <summary>Called when the player has been told of <see cref="QuarantineFolder"/>, which is null from then on.</summary>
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
            var succeeded = TryWrite(values);
            if (succeeded == _lastWriteSucceeded)
                continue;
            _lastWriteSucceeded = succeeded;
            MainThread.Post(Preferences.RaiseSaveStatusChanged);
        }
    }

    bool TryWrite(Dictionary<string, object> values)
    {
        try
        {
            Directory.CreateDirectory(folder);
            QuarantineUnknownFiles();
            // Save the name of this folder too. The game may end before the player is told that files were moved there.
            if (QuarantineFolder is { } quarantineFolder)
                values[AsideKey] = Path.GetFileName(quarantineFolder);
            // If preferences.next contains the last save, do not overwrite it: a crash could destroy it. If the last attempt to
            // save failed, the file could not be moved, and saving the new values is more important.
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
                Log.Error($"The preferences could not be saved in {folder}", e);
            return false;
        }
    }

    /// <summary>
    /// Moves files that this program has neither read nor written to a new folder. They may come from another computer, or from a
    /// disk that was not connected at the start.
    /// </summary>
    void QuarantineUnknownFiles()
    {
        var unknownFiles = PathsNewestFirst
            .Where(path => !_knownChecksums.Contains(ReadChecksum(path)))
            .ToArray();
        if (unknownFiles is [])
            return;
        var quarantineFolder = Path.Combine(folder, $"kept-{DateTime.Now:yyyy-MM-dd-HHmmss-fff}");
        Directory.CreateDirectory(quarantineFolder);
        try
        {
            // A single file gets the name of the current one, so that the game loads it if the player moves it back.
            foreach (var path in unknownFiles)
                RetryingFile.Move(
                    path,
                    Path.Combine(
                        quarantineFolder,
                        Path.GetFileName(unknownFiles is [_] ? _current : path)
                    )
                );
        }
        catch when (Directory.GetFiles(quarantineFolder) is [])
        {
            // The next attempt creates a new folder.
            Directory.Delete(quarantineFolder);
            throw;
        }
        Log.Error(
            $"A damaged or unknown save file was not loaded, and is kept in {quarantineFolder}"
        );
        _quarantineFolder = quarantineFolder;
        MainThread.Post(Preferences.RaiseSaveStatusChanged);
    }

    void WriteNextFile(byte[] bytes)
    {
        var checksum = ChecksummedValues.ReadChecksum(bytes);
        // On a full disk, the new file stays empty. The checksum of an empty file is "".
        _knownChecksums.UnionWith(["", checksum]);
        using var file = new FileStream(_next, FileMode.Create, FileAccess.Write);
        file.Write(bytes);
        file.Flush(flushToDisk: true);
        _newestChecksum = checksum;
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
