using Clipper2Lib;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Tolva2.Atlas;

/// <summary>A country of the file, or what the file counts apart from all countries.</summary>
/// <param name="Coasts">For each of its lands the lines around it; a negative number runs backwards.</param>
sealed record Territory(string? IsoNumber, IReadOnlyList<int[]> Coasts);

/// <summary>The world as TopoJSON has it: lines in degrees, which neighbours share, and who has which of them around it.</summary>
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

    /// <summary>Joins lines to a coast, which does not repeat its first point.</summary>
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

    /// <summary>Lakes, and countries that lie inside others, are left out.</summary>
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
        /// <summary>Each point is stored as the step from the one before it.</summary>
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
