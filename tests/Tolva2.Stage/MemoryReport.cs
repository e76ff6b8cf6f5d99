using System.Globalization;

namespace Tolva2.Stage;

/// <summary>Memory use of the game after a garbage collection, and the number of components that exist.</summary>
readonly record struct Weight(int Kilobytes, int Components)
{
    public override string ToString() => $"{Kilobytes} kB, {Components} components";
}

/// <summary>Prints the memory use of the game, and finds it in the output of another process.</summary>
static class MemoryReport
{
    public static void PrintMemoryUse() =>
        Console.WriteLine(
            new Weight(
                (int)(GC.GetTotalMemory(forceFullCollection: true) / 1024),
                Scenes.FindComponents<Component>(includeInactive: true).Count
            )
        );

    public static Weight[] Parse(string output) =>
        [
            .. output
                .Split('\n')
                .Select(line => line.TrimEnd().Split(' '))
                .Where(words => words is [_, "kB,", _, "components"])
                .Select(words => new Weight(ParseInt(words[0]), ParseInt(words[2]))),
        ];

    static int ParseInt(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}
