using System.Reflection;
using Tolva2.Engine;

namespace Tolva2.Desktop;

/// <summary>Checks the data files that belong to the game. Their names were stored in the program when it was built.</summary>
static class Tables
{
    /// <summary>
    /// Returns the path of a missing or incomplete data file, or null if there is none. Files are missing if the player has
    /// unpacked only the program.
    /// </summary>
    public static string? FindBrokenDataFile() =>
        typeof(Tables)
            .Assembly.GetCustomAttributes<AssemblyMetadataAttribute>()
            .Where(entry => entry.Key == nameof(Tables))
            .SelectMany(entry => entry.Value!.Split('|'))
            .Select(DataFiles.GetPath)
            .FirstOrDefault(path => !IsFileComplete(path));

    /// <summary>A JSON file that was cut short lacks its last bracket.</summary>
    static bool IsFileComplete(string path) =>
        File.Exists(path)
        && File.ReadAllBytes(path).AsSpan().TrimEnd(" \t\r\n"u8) is [.., (byte)'}' or (byte)']'];
}
