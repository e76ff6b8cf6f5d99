using Tolva2.Sdk;

namespace Tolva2.Boot;

/// <summary>Where the game keeps what the player has.</summary>
public static class SaveFolder
{
    /// <summary>What older saves keep under another key.</summary>
    static readonly (string Former, string Key)[] RenamedKeys =
    [
        ("ug_Defence", "ug_DefenceBonus"),
        ("ug_StartSize", "ug_Starting Territory"),
    ];

    /// <summary>What Linux, macOS and Windows say of a file that another program holds.</summary>
    static readonly int[] FileInUseErrors = [11, 35, unchecked((int)0x80070020)];

    static readonly DateTime FirstReleaseDate = new(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    /// <summary>Nobody else opens it while this is open.</summary>
    internal static FileStream? Claim { get; private set; }

    /// <summary>
    /// Keeps it for this program until that ends. False where the game runs already: two would overwrite what the other saved.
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
                // It was copied from a disk that allows only reading, or somebody else made it, such as root.
                File.Delete(path);
                Claim = OwnerOnlyFile.Open(path, FileMode.OpenOrCreate);
            }
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // Where nothing can be written, nothing can be overwritten.
            return !FileInUseErrors.Contains(e.HResult);
        }
        return true;
    }

    /// <summary>Opens it for all that asks, before the first scene is there.</summary>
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
    /// On a machine that lost its date, the game goes on at that of the last save: else seasons, shields and whatever has a date
    /// would go back with it.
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
