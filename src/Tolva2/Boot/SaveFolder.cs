using Tolva2.Sdk;

namespace Tolva2.Boot;

/// <summary>The folder that contains the player's progress.</summary>
public static class SaveFolder
{
    /// <summary>Old and new names of keys that were renamed. Saves from older versions still contain the old names.</summary>
    static readonly (string Former, string Key)[] RenamedKeys =
    [
        ("ug_Defence", "ug_DefenceBonus"),
        ("ug_StartSize", "ug_Starting Territory"),
    ];

    /// <summary>Error codes of Linux, macOS and Windows for a file that another program has locked.</summary>
    static readonly int[] FileInUseErrors = [11, 35, unchecked((int)0x80070020)];

    static readonly DateTime FirstReleaseDate = new(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    /// <summary>File in the folder that is locked as long as the game runs, so that the game cannot start twice.</summary>
    internal static FileStream? Claim { get; private set; }

    /// <summary>
    /// Locks the folder until the game ends. Returns false if the game is already running with this folder, because two games
    /// would overwrite each other's progress.
    /// </summary>
    public static bool TryLock(string folder)
    {
        var path = Path.Combine(folder, "in-use");
        try
        {
            Directory.CreateDirectory(folder);
            try
            {
                Claim = OwnerOnlyFile.Open(path, FileMode.OpenOrCreate);
            }
            catch (UnauthorizedAccessException)
            {
                // The file may be read-only, or belong to another user such as root. Replace it.
                File.Delete(path);
                Claim = OwnerOnlyFile.Open(path, FileMode.OpenOrCreate);
            }
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // On other errors, the game may start: if it cannot write to the folder, it cannot overwrite any progress.
            return !FileInUseErrors.Contains(e.HResult);
        }
        return true;
    }

    /// <summary>Loads the player's progress. Call this before the first scene is created.</summary>
    public static void Open(string folder)
    {
        MainThread.UseCurrentThread();
        Preferences.Open(folder);
        CorrectInvalidDate();
        TolvaStorage.Initialize();
        MigrateRenamedKeys();
        ZandorHalvex.Start(folder);
    }

    /// <summary>
    /// If the computer's date is older than the game, continues with the date of the last save. Otherwise seasons and everything
    /// else that has a date would go back in time.
    /// </summary>
    static void CorrectInvalidDate()
    {
        Clock.EarliestValidSystemDate = FirstReleaseDate;
        if (Clock.UtcNow >= FirstReleaseDate)
            return;
        var last = Preferences.LoadedSaveTime;
        Clock.SetUtc(last > FirstReleaseDate ? last : FirstReleaseDate);
    }

    static void MigrateRenamedKeys()
    {
        foreach (var (former, key) in RenamedKeys)
        {
            if (!TolvaStorage.HasKey(former))
                continue;
            if (!TolvaStorage.HasKey(key))
                TolvaStorage.SetInt(key, TolvaStorage.GetInt(former));
            TolvaStorage.DeleteKey(former);
        }
    }
}
