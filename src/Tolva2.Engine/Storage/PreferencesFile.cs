namespace Tolva2.Engine;

/// <summary>
/// The preferences on disk. Each write makes a new file, flushes it and puts it in the place of the one before, which is kept.
/// Whatever else turns up there may be worth a lot: it is never replaced, but set aside.
/// </summary>
sealed class PreferencesFile(string folder)
{
    const string Unreadable = "?";
    const string AsideKey = "Preferences.SetAside";
    const string ReplacedKey = "Preferences.Replaced";

    readonly string _next = Path.Combine(folder, "preferences.next");
    readonly string _current = Path.Combine(folder, "preferences");
    readonly string _previous = Path.Combine(folder, "preferences.previous");

    /// <summary>The seals of all that may be replaced: it was read or written here, or is older.</summary>
    readonly HashSet<string> _known = [];

    readonly Lock _gate = new();
    string? _newest;
    Dictionary<string, object>? _waiting;
    Task _writing = Task.CompletedTask;
    volatile bool _lastWorked = true;
    volatile string? _aside;

    /// <summary>Whether the disk took what was written last.</summary>
    public bool LastWorked => _lastWorked;

    /// <summary>Where the files lie that were damaged, or are not from this game, until the player was told or took them away.</summary>
    public string? Aside => Directory.Exists(_aside) ? _aside : null;

    /// <summary>When what was read had been written, by the machine's clock.</summary>
    public DateTime WrittenAt { get; private set; }

    /// <summary>Those that are there. After a crash, the next file may hold the newest values, or only a part of them.</summary>
    IEnumerable<string> NewestFirst => new[] { _next, _current, _previous }.Where(File.Exists);

    /// <summary>The newest values that are whole.</summary>
    public Dictionary<string, object> Read()
    {
        Dictionary<string, object>? values = null;
        foreach (var path in NewestFirst)
        {
            if (PatientFile.Read(path) is not { } file)
                continue;
            var seal = SealedValues.SealOf(file);
            var isWhole = SealedValues.TryRead(file, out var found);
            // Somebody put it there since the crash, such as another machine, and it counts. What the crash left is a stranger then.
            if (isWhole && path == _current && values is not null && !Replaces(values, seal))
            {
                values = null;
                _known.Clear();
            }
            if (isWhole && values is null)
                (values, _newest, WrittenAt) = (found, seal, File.GetLastWriteTimeUtc(path));
            if (values is not null || path == _next)
                _known.Add(seal);
        }
        values ??= [];
        values.Remove(ReplacedKey);
        if (values.Remove(AsideKey, out var aside))
            _aside = Path.Combine(folder, $"{aside}");
        return values;
    }

    /// <summary>Whether these values were to replace the present file. Older saves do not name it: of those the later one counts.</summary>
    bool Replaces(Dictionary<string, object> values, string seal) =>
        values.TryGetValue(ReplacedKey, out var replaced)
            ? Equals(replaced, seal)
            : File.GetLastWriteTimeUtc(_current) <= WrittenAt;

    /// <summary>Writes these values in the background; a later call replaces one that still waits.</summary>
    public void Write(Dictionary<string, object> values)
    {
        lock (_gate)
        {
            _waiting = values;
            if (_writing.IsCompleted)
                _writing = Task.Run(WriteAllWaiting);
        }
    }

    /// <summary>The player knows where those files are.</summary>
    public void ForgetAside() => _aside = null;

    public bool WaitForDisk()
    {
        Task writing;
        lock (_gate)
            writing = _writing;
        writing.GetAwaiter().GetResult();
        return _lastWorked;
    }

    void WriteAllWaiting()
    {
        while (true)
        {
            Dictionary<string, object> values;
            lock (_gate)
            {
                if (_waiting is null)
                {
                    _writing = Task.CompletedTask;
                    return;
                }
                (values, _waiting) = (_waiting, null);
            }
            var worked = TryWrite(values);
            if (worked == _lastWorked)
                continue;
            _lastWorked = worked;
            MainThread.Post(Preferences.RaiseKeptChanged);
        }
    }

    bool TryWrite(Dictionary<string, object> values)
    {
        try
        {
            Directory.CreateDirectory(folder);
            SetStrangersAside();
            // The player may not hear of it before the game ends.
            if (Aside is { } aside)
                values[AsideKey] = Path.GetFileName(aside);
            // A crash may come again, while this one is written over. Where it could not be moved, newer values count more.
            if (_lastWorked && SealOf(_next) == _newest)
                PutInPlace();
            values[ReplacedKey] = SealOf(_current);
            WriteNext(SealedValues.Write(values));
            PutInPlace();
            return true;
        }
        catch (Exception e)
        {
            if (_lastWorked)
                Log.Error($"The state could not be saved in {folder}", e);
            return false;
        }
    }

    /// <summary>Another saved state may have come with a disk that was not there at first, or from another machine.</summary>
    void SetStrangersAside()
    {
        var strangers = NewestFirst.Where(path => !_known.Contains(SealOf(path))).ToArray();
        if (strangers is [])
            return;
        var aside = Path.Combine(folder, $"kept-{DateTime.Now:yyyy-MM-dd-HHmmss-fff}");
        Directory.CreateDirectory(aside);
        try
        {
            // Whoever puts a single one back expects that the game begins with it.
            foreach (var path in strangers)
                PatientFile.Move(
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
        _aside = aside;
        MainThread.Post(Preferences.RaiseKeptChanged);
    }

    void WriteNext(byte[] sealedValues)
    {
        var seal = SealedValues.SealOf(sealedValues);
        // On a full disk it stays as empty as it begins.
        _known.UnionWith(["", seal]);
        using var file = new FileStream(_next, FileMode.Create, FileAccess.Write);
        file.Write(sealedValues);
        file.Flush(flushToDisk: true);
        _newest = seal;
    }

    void PutInPlace()
    {
        if (File.Exists(_current))
            PatientFile.Move(_current, _previous);
        PatientFile.Move(_next, _current);
    }

    static string SealOf(string path) =>
        PatientFile.Read(path, SealedValues.SealLength) is { } start
            ? SealedValues.SealOf(start)
            : Unreadable;
}
