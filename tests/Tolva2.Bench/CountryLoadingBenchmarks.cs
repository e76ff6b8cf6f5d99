using System.Diagnostics;
using Tolva2.Geometry;
using Tolva2.World;

namespace Tolva2.Bench;

/// <summary>Measures loading all countries when the game starts, and building the arena of a country.</summary>
static class CountryLoadingBenchmarks
{
    public static void RunAll()
    {
        // Warms up the JSON reader, as other data files do in the game.
        DataFiles.Load<Dictionary<string, Dictionary<string, string>>>("texts/common.json");
        var start = Stopwatch.GetTimestamp();
        var map = WorldAssets.Load();
        var first = Stopwatch.GetElapsedTime(start).TotalMilliseconds;

        Bench.Measure("loading all countries", () => WorldAssets.Load());
        Bench.PrintNote($"at the start of the game: {first:0.0} ms");

        var next = 0;
        Bench.Measure("the outline, the wall and the area of an arena", () =>
        {
            var country = map.Countries[next++];
            _ = (country.CollisionPoints, Triangulator.Triangulate(country.Points));
        });
    }
}
