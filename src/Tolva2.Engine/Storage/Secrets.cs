using System.Text;

namespace Tolva2.Engine;

/// <summary>
/// Stores short secret texts, such as the token of a session, in a file that only the current user can read. Never write them to
/// logs, preferences or statistics.
/// </summary>
public static class Secrets
{
    static Dictionary<string, string> _values = [];
    static string? _path;

    /// <summary>Returns the text that is stored under the key, or an empty text if there is none.</summary>
    public static string Get(string key) => _values.GetValueOrDefault(key, "");

    /// <summary>Stores a text. It is already on disk when the method returns.</summary>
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
                Log.Error($"{_path} is damaged, so the secrets in it are lost");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{_path} cannot be read, so the secrets in it are missing", e);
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
            Log.Error($"{_path} cannot be written, so new secrets are not saved", e);
        }
    }
}
