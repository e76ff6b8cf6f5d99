using System.Collections.Concurrent;
using Newtonsoft.Json;

namespace Tolva2.Engine;

/// <summary>Loads the JSON files in the folder "data" beside the program.</summary>
public static class DataFiles
{
    static readonly ConcurrentDictionary<string, Task> PreloadTasks = new();

    public static string Folder { get; } = Path.Combine(AppContext.BaseDirectory, "data");

    public static string GetPath(string name) => Path.Combine(Folder, name);

    /// <summary>Starts to read a file in the background, so that the next call of <see cref="Load"/> takes less time.</summary>
    public static void Preload<T>(string name) =>
        PreloadTasks[name] = Task.Run(() => LoadFromDisk<T>(name));

    /// <summary>Returns the content of a file. Throws an exception if the file is missing or invalid.</summary>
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
