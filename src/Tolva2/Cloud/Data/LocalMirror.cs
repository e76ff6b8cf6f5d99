using System.Text;

namespace Tolva2.Cloud;

/// <summary>
/// A second copy of the player's progress beside the store: a file for each part. It is read where the store knows nothing of
/// a part, because it was lost, or because the player chose another account's progress.
/// </summary>
sealed class LocalMirror
{
    readonly string _folder = Path.Combine(Preferences.Folder ?? "", "NakamaLocal");

    Task<bool> _writing = Task.FromResult(true);

    /// <summary>Writes one file after the other beside the game, and answers whether that worked.</summary>
    public Task<bool> Write(string key, string text) =>
        _writing = _writing.ContinueWith(_ => TryWrite(PathOf(key), text), TaskScheduler.Default);

    public void WaitForDisk() => _writing.Wait();

    /// <summary>Null where there is none that can be read.</summary>
    public string? Read(string key)
    {
        try
        {
            return File.Exists(PathOf(key))
                ? Encoding.UTF8.GetString(Convert.FromBase64String(File.ReadAllText(PathOf(key))))
                : null;
        }
        catch (Exception e)
            when (e is IOException or UnauthorizedAccessException or FormatException)
        {
            Log.Error($"The copy of {key} cannot be read", e);
            return null;
        }
    }

    public void Delete()
    {
        try
        {
            if (Directory.Exists(_folder))
                Directory.Delete(_folder, recursive: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("The copies of the progress could not be deleted", e);
        }
    }

    static bool TryWrite(string path, string text)
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllText(path + ".temp", Convert.ToBase64String(Encoding.UTF8.GetBytes(text)));
            File.Move(path + ".temp", path, overwrite: true);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{Path.GetFileName(path)} could not be written", e);
            return false;
        }
    }

    string PathOf(string key) => Path.Combine(_folder, key + ".data");
}
