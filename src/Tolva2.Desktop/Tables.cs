using System.Reflection;
using Tolva2.Engine;

namespace Tolva2.Desktop;

/// <summary>What lay in the folder of tables when the program was made.</summary>
static class Tables
{
    /// <summary>A program that was taken out of its archive alone has none of them.</summary>
    public static string? FindBrokenDataFile() =>
        typeof(Tables)
            .Assembly.GetCustomAttributes<AssemblyMetadataAttribute>()
            .Where(entry => entry.Key == nameof(Tables))
            .SelectMany(entry => entry.Value!.Split('|'))
            .Select(DataFiles.GetPath)
            .FirstOrDefault(path => !IsFileComplete(path));

    /// <summary>One that was cut short has lost its last bracket.</summary>
    static bool IsFileComplete(string path) =>
        File.Exists(path)
        && File.ReadAllBytes(path).AsSpan().TrimEnd(" \t\r\n"u8) is [.., (byte)'}' or (byte)']'];
}
