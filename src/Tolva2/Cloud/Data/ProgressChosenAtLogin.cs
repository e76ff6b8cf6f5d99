using System.Text;

namespace Tolva2.Cloud;

/// <summary>
/// Where the progress of an account that the player chose waits for the next start, a file for each part: so it replaces that of
/// this machine also without a connection, whatever the running game still stores.
/// </summary>
static class ProgressChosenAtLogin
{
    static string Folder => Path.Combine(Preferences.Folder ?? "", "NakamaLocal");

    /// <summary>All of them or none.</summary>
    public static void Save(IEnumerable<StorageObject> objects)
    {
        Delete();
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
            Delete();
        }
    }

    /// <summary>The texts by their keys; nothing where one of them is damaged.</summary>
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
            Delete();
            return new Dictionary<string, string>();
        }
    }

    public static void Delete()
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
