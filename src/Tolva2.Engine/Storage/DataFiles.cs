using System.Collections.Concurrent;
using Newtonsoft.Json;

namespace Tolva2.Engine;

/// <summary>The tables that lie beside the program.</summary>
public static class DataFiles
{
    static readonly ConcurrentDictionary<string, Task> Ahead = new();

    public static string Folder { get; } = Path.Combine(AppContext.BaseDirectory, "data");

    public static string PathOf(string name) => Path.Combine(Folder, name);

    /// <summary>Begins to read a table beside the game, for the next who asks for it.</summary>
    public static void ReadAhead<T>(string name) => Ahead[name] = Task.Run(() => ReadNow<T>(name));

    /// <summary>Reads a table that the program cannot do without.</summary>
    public static T Read<T>(string name) =>
        Ahead.TryRemove(name, out var reading) && reading is Task<T> wanted
            ? wanted.GetAwaiter().GetResult()
            : ReadNow<T>(name);

    static T ReadNow<T>(string name)
    {
        try
        {
            return Json.ReadStrictly<T>(File.ReadAllText(PathOf(name)))
                ?? throw new JsonException("There is nothing in it");
        }
        catch (JsonException e)
        {
            throw new InvalidDataException($"data/{name}: {e.Message}", e);
        }
    }
}
