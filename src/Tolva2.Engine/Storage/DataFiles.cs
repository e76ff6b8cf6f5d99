using System.Collections.Concurrent;
using Newtonsoft.Json;

namespace Tolva2.Engine;

/// <summary>The tables that lie beside the program.</summary>
public static class DataFiles
{
    static readonly ConcurrentDictionary<string, Task> PreloadTasks = new();

    public static string Folder { get; } = Path.Combine(AppContext.BaseDirectory, "data");

    public static string GetPath(string name) => Path.Combine(Folder, name);

    /// <summary>Begins to read a table beside the game, for the next who asks for it.</summary>
    public static void Preload<T>(string name) =>
        PreloadTasks[name] = Task.Run(() => LoadFromDisk<T>(name));

    /// <summary>Reads a table that the program cannot do without.</summary>
    public static T Load<T>(string name) =>
        PreloadTasks.TryRemove(name, out var reading) && reading is Task<T> wanted
            ? wanted.GetAwaiter().GetResult()
            : LoadFromDisk<T>(name);

    static T LoadFromDisk<T>(string name)
    {
        try
        {
            return Json.ParseStrictly<T>(File.ReadAllText(GetPath(name)))
                ?? throw new JsonException("There is nothing in it");
        }
        catch (JsonException e)
        {
            throw new InvalidDataException($"data/{name}: {e.Message}", e);
        }
    }
}
