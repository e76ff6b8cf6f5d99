using System.Diagnostics;
using Tolva2.World;

namespace Tolva2.Bench;

/// <summary>What the map costs at the start, and an arena when it is first asked for.</summary>
static class CountryLoadingBenchmarks
{
    public static void All()
    {
        // The game has read other tables before.
        DataFiles.Load<Dictionary<string, Dictionary<string, string>>>("texts/common.json");
        var start = Stopwatch.GetTimestamp();
        var map = WorldAssets.Load();
        var first = Stopwatch.GetElapsedTime(start).TotalMilliseconds;

        Bench.Measure("loading all countries", () => WorldAssets.Load());
        Bench.PrintNote($"at the start of the game: {first:0.0} ms");

        var next = 0;
        Bench.Measure("the outline, the wall and the surface of an arena", () =>
        {
            var country = map.Countries[next++];
            _ = (country.CollisionPoints, country.SmoothMesh);
        });
    }
}
