using Clipper2Lib;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Tolva2.Atlas;

/// <summary>A country in the map file, or land that the file lists separately from all countries.</summary>
/// <param name="Coasts">
/// For each piece of land, the numbers of the border lines around it. A negative number is the complement (~) of a line that runs
/// backwards.
/// </param>
sealed record Territory(string? IsoNumber, IReadOnlyList<int[]> Coasts);

/// <summary>
/// A world map in the TopoJSON format: border lines in degrees, and territories that list the lines around them. Neighbouring
/// territories share a line.
/// </summary>
sealed class TopoJsonMap
{
    public required IReadOnlyList<PathD> BorderLines { get; init; }

    public required IReadOnlyList<Territory> Territories { get; init; }

    public static TopoJsonMap Read(string file)
    {
        var document = JsonConvert.DeserializeObject<TopoJsonDocument>(File.ReadAllText(file))!;
        return new()
        {
            BorderLines = [.. document.Arcs.Select(document.Transform.DecodeLine)],
            Territories = [.. document.Objects["countries"].Geometries.Select(ToTerritory)],
        };
    }

    /// <summary>Joins border lines to a closed coast. The first point is not repeated at the end.</summary>
    public static PathD JoinLines(int[] lineNumbers, IReadOnlyList<PathD> lines)
    {
        var joined = new PathD();
        foreach (var number in lineNumbers)
        {
            var line = number < 0 ? Enumerable.Reverse(lines[~number]) : lines[number];
            joined.AddRange(line.SkipLast(1));
        }
        return joined;
    }

    /// <summary>Reads the outer coasts of a territory. Lakes and enclosed countries are left out.</summary>
    static Territory ToTerritory(TopoJsonGeometry geometry)
    {
        var lands =
            geometry.Type == "Polygon"
                ? [geometry.Arcs.ToObject<int[][]>()!]
                : geometry.Arcs.ToObject<int[][][]>()!;
        return new(geometry.Id, [.. lands.Select(rings => rings[0])]);
    }

    sealed record TopoJsonDocument(
        Dictionary<string, Collection> Objects,
        int[][][] Arcs,
        Transform Transform
    );

    sealed record Collection(TopoJsonGeometry[] Geometries);

    sealed record TopoJsonGeometry(string Type, string? Id, JArray Arcs);

    sealed record Transform(double[] Scale, double[] Translate)
    {
        /// <summary>Converts a line to degrees. The file stores each point as the difference from the previous one.</summary>
        public PathD DecodeLine(int[][] deltas)
        {
            var (x, y) = (0, 0);
            var line = new PathD(deltas.Length);
            foreach (var step in deltas)
            {
                (x, y) = (x + step[0], y + step[1]);
                line.Add(new(x * Scale[0] + Translate[0], y * Scale[1] + Translate[1]));
            }
            return line;
        }
    }
}
