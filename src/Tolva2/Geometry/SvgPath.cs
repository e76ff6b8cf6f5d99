using System.Globalization;
using System.Text.RegularExpressions;

namespace Tolva2.Geometry;

/// <summary>Reads the path data of SVG graphics. Supports the commands M, L, H, V, C and Z, absolute and relative.</summary>
public static partial class SvgPath
{
    /// <summary>Returns the points of a path. Each curve is divided into the given number of straight segments.</summary>
    public static List<Vector2> ParseToPoints(string pathData, int curveSegmentCount)
    {
        var points = new List<Vector2>();
        var numbers = new List<float>();
        var (at, start, command) = (Vector2.Zero, Vector2.Zero, ' ');
        foreach (var token in TokenRegex().EnumerateMatches(pathData))
        {
            var text = pathData.AsSpan(token.Index, token.Length);
            if (char.IsLetter(text[0]))
            {
                command = text[0];
                numbers.Clear();
                if (command is 'Z' or 'z')
                    points.Add(at = start);
                continue;
            }
            numbers.Add(float.Parse(text, CultureInfo.InvariantCulture));
            if (numbers.Count != GetArgumentCount(command))
                continue;
            Draw();
            numbers.Clear();
        }
        return points;

        void Draw()
        {
            var origin = char.IsLower(command) ? at : Vector2.Zero;
            switch (char.ToUpperInvariant(command))
            {
                case 'H':
                    points.Add(at = at.WithX(origin.X + numbers[0]));
                    break;
                case 'V':
                    points.Add(at = at.WithY(origin.Y + numbers[0]));
                    break;
                case 'C':
                    var (first, second, end) = (GetPoint(0), GetPoint(2), GetPoint(4));
                    var curve = FlattenCubic(at, first, second, end, curveSegmentCount);
                    points.AddRange(curve.AsSpan(1));
                    at = end;
                    break;
                default:
                    points.Add(at = GetPoint(0));
                    if (command is 'M' or 'm')
                        start = at;
                    break;
            }

            Vector2 GetPoint(int index) => origin + new Vector2(numbers[index], numbers[index + 1]);
        }
    }

    /// <summary>Returns points on a cubic Bézier curve, including its start and its end.</summary>
    public static Vector2[] FlattenCubic(
        Vector2 p0,
        Vector2 p1,
        Vector2 p2,
        Vector2 p3,
        int segments
    )
    {
        var points = new Vector2[segments + 1];
        for (var i = 0; i <= segments; i++)
        {
            var t = (float)i / segments;
            var rest = 1 - t;
            points[i] =
                rest * rest * rest * p0
                + 3 * rest * rest * t * p1
                + 3 * rest * t * t * p2
                + t * t * t * p3;
        }
        return points;
    }

    static int GetArgumentCount(char command) =>
        command switch
        {
            'M' or 'm' or 'L' or 'l' => 2,
            'H' or 'h' or 'V' or 'v' => 1,
            'C' or 'c' => 6,
            _ => 0,
        };

    [GeneratedRegex(@"[MmLlHhVvCcZz]|-?\d*\.?\d+")]
    private static partial Regex TokenRegex();
}
