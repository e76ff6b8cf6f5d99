namespace Tolva2.Engine;

/// <summary>The tables that lie beside the program.</summary>
public static class DataFiles
{
    public static string Folder { get; } = Path.Combine(AppContext.BaseDirectory, "data");

    public static string PathOf(string name) => Path.Combine(Folder, name);

    /// <summary>Reads a table that the program cannot do without.</summary>
    public static T Read<T>(string name) =>
        Json.Read<T>(File.ReadAllText(PathOf(name)))
        ?? throw new InvalidDataException($"data/{name} is empty");
}
