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
    readonly string _current = Path.Combine(folder, "preferences");
    readonly string _previous = Path.Combine(folder, "preferences.previous");
    readonly string _next = Path.Combine(folder, "preferences.next");
    readonly Lock _gate = new();
    Dictionary<string, object>? _waiting;
    Task _writing = Task.CompletedTask;
    bool _lastWorked = true;

    public Dictionary<string, object> Read()
    {
        if (TryRead(_current, out var values))
            return values;
        var wasDamaged = File.Exists(_current);
        if (wasDamaged)
            SetAside(_current);
        // A crash between the two renames leaves the newest values in the next file.
        if (!wasDamaged && TryRead(_next, out values))
            return values;
        var hasPrevious = TryRead(_previous, out values);
        if (wasDamaged)
            Log.Error(
                $"The saved state in {folder} was damaged; {(hasPrevious ? "the one before it is used" : "nothing was left")}"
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
            _lastWorked = true;
        }
        catch (Exception e)
        {
            if (_lastWorked)
                Log.Error($"The state could not be saved in {folder}", e);
            _lastWorked = false;
        }
    }

    static bool TryRead(string path, out Dictionary<string, object> values)
    {
        values = [];
        try
        {
            if (!File.Exists(path))
                return false;
            var bytes = File.ReadAllBytes(path);
            var endOfLine = Array.IndexOf(bytes, (byte)'\n');
            if (endOfLine < 0)
                return false;
            var body = bytes.AsSpan(endOfLine + 1);
            if (Encoding.ASCII.GetString(bytes, 0, endOfLine) != Checksum(body))
                return false;
            foreach (
                var (key, value) in Json.Read<Dictionary<string, object>>(
                    Encoding.UTF8.GetString(body)
                )!
            )
                values[key] = value switch
                {
                    long number => (int)number,
                    double number => (float)number,
                    _ => value,
                };
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or JsonException)
        {
            return false;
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
