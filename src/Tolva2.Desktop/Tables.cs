using System.Reflection;
using Tolva2.Engine;

namespace Tolva2.Desktop;

/// <summary>What lay in the folder of tables when the program was made.</summary>
static class Tables
{
    /// <summary>A program that was taken out of its archive alone has none of them.</summary>
    public static string? FindMissing() =>
        typeof(Tables)
            .Assembly.GetCustomAttributes<AssemblyMetadataAttribute>()
            .Where(entry => entry.Key == nameof(Tables))
            .SelectMany(entry => entry.Value!.Split('|'))
            .Select(DataFiles.PathOf)
            .FirstOrDefault(path => !File.Exists(path));
}
