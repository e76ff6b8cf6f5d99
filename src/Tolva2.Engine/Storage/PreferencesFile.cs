using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;

namespace Tolva2.Engine;

/// <summary>
/// The preferences on disk. Each write makes a new file, flushes it and puts it in the place of the old one, which is
/// kept; a checksum in the first line tells whether a file is whole.
/// </summary>
sealed class PreferencesFile(string folder)
{
    enum Found
    {
        Nothing,
        Whole,
        Damaged,
        Unreadable,
    }

    const int MostTries = 10;

    static readonly TimeSpan BetweenTries = TimeSpan.FromMilliseconds(100);

    readonly string _current = Path.Combine(folder, "preferences");
    readonly string _previous = Path.Combine(folder, "preferences.previous");
    readonly string _next = Path.Combine(folder, "preferences.next");
    readonly List<string> _unread = [];
    readonly Lock _gate = new();
    Dictionary<string, object>? _waiting;
    Task _writing = Task.CompletedTask;
    volatile bool _lastWorked = true;

    /// <summary>Whether the disk took what was written last.</summary>
    public bool LastWorked => _lastWorked;

    /// <summary>By the machine's clock.</summary>
    public DateTime WrittenAt => File.GetLastWriteTimeUtc(_current);

    public Dictionary<string, object> Read()
    {
        var found = Read(_current, out var values);
        if (found == Found.Whole)
            return values;
        // A crash between the two renames leaves the newest values in the next file.
        if (found == Found.Nothing && Read(_next, out values) == Found.Whole)
            return values;
        if (found == Found.Damaged)
            SetAside(_current);
        var hasPrevious = Read(_previous, out values) == Found.Whole;
        if (found != Found.Nothing)
            Log.Error(
                $"The saved state in {folder} {(found == Found.Damaged ? "was damaged" : "cannot be read")}; {(hasPrevious ? "the one before it is used" : "nothing was left")}"
            );
        return values;
    }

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
            WriteOne(values);
        }
    }

    void WriteOne(Dictionary<string, object> values)
    {
        try
        {
            Directory.CreateDirectory(folder);
            MoveUnreadAside();
            var body = Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(values));
            using (var file = new FileStream(_next, FileMode.Create, FileAccess.Write))
            {
                file.Write(Encoding.ASCII.GetBytes(Checksum(body) + "\n"));
                file.Write(body);
                file.Flush(flushToDisk: true);
            }
            if (File.Exists(_current))
                File.Move(_current, _previous, overwrite: true);
            File.Move(_next, _current, overwrite: true);
            NoteResult(worked: true);
        }
        catch (Exception e)
        {
            if (_lastWorked)
                Log.Error($"The state could not be saved in {folder}", e);
            NoteResult(worked: false);
        }
    }

    void NoteResult(bool worked)
    {
        if (worked == _lastWorked)
            return;
        _lastWorked = worked;
        MainThread.Post(Preferences.RaiseKeptChanged);
    }

    Found Read(string path, out Dictionary<string, object> values)
    {
        values = [];
        if (!File.Exists(path))
            return Found.Nothing;
        if (ReadPatiently(path) is not { } bytes)
        {
            _unread.Add(path);
            return Found.Unreadable;
        }
        return TryParse(bytes, values) ? Found.Whole : Found.Damaged;
    }

    /// <summary>Somebody else may look at the file just now, such as a virus scanner.</summary>
    static byte[]? ReadPatiently(string path)
    {
        for (var left = MostTries; left > 0; left--)
            try
            {
                return File.ReadAllBytes(path);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Thread.Sleep(BetweenTries);
            }
        return null;
    }

    static bool TryParse(byte[] bytes, Dictionary<string, object> values)
    {
        var endOfLine = Array.IndexOf(bytes, (byte)'\n');
        if (endOfLine < 0)
            return false;
        var body = bytes.AsSpan(endOfLine + 1);
        if (
            Encoding.ASCII.GetString(bytes, 0, endOfLine) != Checksum(body)
            || !Json.TryRead<Dictionary<string, object>>(
                Encoding.UTF8.GetString(body),
                out var written
            )
        )
            return false;
        foreach (var (key, value) in written)
            values[key] = value switch
            {
                // What only a newer version understands stays as that wrote it.
                long number when number == (int)number => (int)number,
                double number when number == double.Parse($"{(float)number}") => (float)number,
                _ => value,
            };
        return true;
    }

    /// <summary>What could not be read may be worth a lot, and is never replaced.</summary>
    void MoveUnreadAside()
    {
        while (_unread is [.., var path])
        {
            if (File.Exists(path))
                File.Move(path, $"{path}.unread-{DateTime.UtcNow:yyyyMMdd-HHmmss}");
            _unread.Remove(path);
        }
    }

    static void SetAside(string path)
    {
        try
        {
            File.Copy(path, path + ".damaged", overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The damaged file {path} could not be kept: {e.Message}");
        }
    }

    static string Checksum(ReadOnlySpan<byte> body) => Convert.ToHexString(SHA256.HashData(body));
}
