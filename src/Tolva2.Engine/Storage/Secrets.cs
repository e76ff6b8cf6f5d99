using System.Text;

namespace Tolva2.Engine;

/// <summary>
/// Short texts that open something, such as the token of a session. They lie beside the preferences in a file that only its
/// owner can read; whoever asks for one keeps it out of logs, preferences and statistics.
/// </summary>
public static class Secrets
{
    static Dictionary<string, string> _values = [];
    static string? _path;

    /// <summary>Empty where nothing is kept under the key.</summary>
    public static string Get(string key) => _values.GetValueOrDefault(key, "");

    /// <summary>On the disk when the call returns.</summary>
    public static void Set(string key, string value)
    {
        if (Get(key) == value)
            return;
        _values[key] = value;
        WriteFile();
    }

    public static void Delete(string key)
    {
        if (_values.Remove(key))
            WriteFile();
    }

    internal static void Open(string folder)
    {
        (_path, _values) = (Path.Combine(folder, "secrets"), []);
        try
        {
            if (!File.Exists(_path))
                return;
            if (Json.TryParse<Dictionary<string, string>>(File.ReadAllText(_path), out var values))
                _values = values;
            else
                Log.Error($"{_path} is damaged");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{_path} cannot be read", e);
        }
    }

    internal static void Close() => (_path, _values) = (null, []);

    static void WriteFile()
    {
        if (_path is null)
            return;
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(_path)!);
            var next = _path + ".next";
            File.Delete(next);
            using (var file = OwnerOnlyFile.Open(next, FileMode.CreateNew))
            {
                file.Write(Encoding.UTF8.GetBytes(Json.Serialize(_values)));
                file.Flush(flushToDisk: true);
            }
            File.Move(next, _path, overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{_path} cannot be written", e);
        }
    }
}
