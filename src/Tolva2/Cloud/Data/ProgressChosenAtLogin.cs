using System.Text;

namespace Tolva2.Cloud;

/// <summary>
/// Files with the progress of an account that the player has chosen when signing in. They replace the progress on this computer
/// when the game starts again, even without a connection.
/// </summary>
static class ProgressChosenAtLogin
{
    static string Folder => Path.Combine(Preferences.Folder ?? "", "NakamaLocal");

    /// <summary>Saves all objects, or none if one of them cannot be written.</summary>
    public static void Save(IEnumerable<StorageObject> objects)
    {
        DeleteFiles();
        try
        {
            Directory.CreateDirectory(Folder);
            foreach (var one in objects)
                File.WriteAllText(
                    GetPath(one.Key),
                    Convert.ToBase64String(Encoding.UTF8.GetBytes(one.Value))
                );
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("The progress of the account cannot be kept here", e);
            DeleteFiles();
        }
    }

    /// <summary>Returns the saved texts by the keys of their objects. Empty if there are none, or if one is damaged.</summary>
    public static IReadOnlyDictionary<string, string> Load()
    {
        try
        {
            return Directory.Exists(Folder)
                ? Directory
                    .GetFiles(Folder)
                    .ToDictionary(
                        path => Path.GetFileNameWithoutExtension(path),
                        path =>
                            Encoding.UTF8.GetString(
                                Convert.FromBase64String(File.ReadAllText(path))
                            )
                    )
                : new Dictionary<string, string>();
        }
        catch (Exception e)
            when (e is IOException or UnauthorizedAccessException or FormatException)
        {
            Log.Error("The progress of the account is damaged here", e);
            DeleteFiles();
            return new Dictionary<string, string>();
        }
    }

    /// <summary>Deletes the files with the chosen progress. The account keeps its own copy.</summary>
    public static void DeleteFiles()
    {
        try
        {
            if (Directory.Exists(Folder))
                Directory.Delete(Folder, recursive: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("The progress of an account could not be deleted here", e);
        }
    }

    static string GetPath(string key) => Path.Combine(Folder, key + ".data");
}
