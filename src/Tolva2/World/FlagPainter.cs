namespace Tolva2.World;

/// <summary>
/// Draws flags from the descriptions in flags.json. Each flag is a list of layers such as "disc BC002D 30 20 12": the shape, its
/// colour, the position of its centre and its radius. A flag is 60 wide and 40 high, and (0, 0) is its upper left corner.
/// </summary>
sealed class FlagPainter(
    DrawingContext drawing,
    IReadOnlyDictionary<string, string[]> flags,
    IReadOnlyDictionary<string, string> shapes
)
{
    public const float Width = 60;
    public const float Height = 40;

    static readonly Shape Cloth = Shape.Box(0, 0, Width, Height);

    public void Paint(string code) => drawing.DrawInside(Cloth, () =>
        {
            foreach (var layer in flags[code])
                PaintLayer(layer);
        });

    void PaintLayer(string layer)
    {
        var words = layer.Split(' ');
        switch (words[0])
        {
            case "rows":
                PaintStripes(words, (from, size) =>
                    Shape.Box(0, from * Height, Width, size * Height)
                );
                return;
            case "columns":
                PaintStripes(words, (from, size) =>
                    Shape.Box(from * Width, 0, size * Width, Height)
                );
                return;
            case "path":
                drawing.Fill(Shape.Parse(JoinRemainingWords(words, 2)), words[1]);
                return;
            case "line":
                drawing.Stroke(
                    Shape.Parse(JoinRemainingWords(words, 3)),
                    words[1],
                    ParseNumber(words[2])
                );
                return;
            case "shape":
                var shape = Shape.Parse(shapes[words[1]]);
                drawing.Fill(
                    shape.Transformed(
                        ParseNumber(words[3]),
                        ParseNumber(words[4]),
                        ParseNumber(words[5])
                    ),
                    words[2]
                );
                return;
            case "flag":
                drawing.DrawAt(
                    new(ParseNumber(words[2]), ParseNumber(words[3])),
                    () => Paint(words[1]),
                    ParseNumber(words[4])
                );
                return;
            default:
                PaintBasicShape(words[0], words[1], [.. words.Skip(2).Select(ParseNumber)]);
                return;
        }
    }

    void PaintBasicShape(string shapeName, Colour colour, float[] measurements)
    {
        switch (shapeName)
        {
            case "field":
                drawing.Fill(Cloth, colour);
                break;
            case "box":
                drawing.Fill(
                    Shape.Box(measurements[0], measurements[1], measurements[2], measurements[3]),
                    colour
                );
                break;
            case "hoist":
                drawing.Fill(
                    Shape.Polygon(new(0, 0), new(measurements[0], Height / 2), new(0, Height)),
                    colour
                );
                break;
            case "cross":
                drawing.Fill(
                    Shape.Box(measurements[1] - measurements[0] / 2, 0, measurements[0], Height),
                    colour
                );
                drawing.Fill(
                    Shape.Box(0, (Height - measurements[0]) / 2, Width, measurements[0]),
                    colour
                );
                break;
            case "saltire":
                drawing.Stroke(Shape.Parse("M-6 -4 L66 44 M-6 44 L66 -4"), colour, measurements[0]);
                break;
            case "disc":
                drawing.Fill(
                    Shape.Circle(measurements[0], measurements[1], measurements[2]),
                    colour
                );
                break;
            case "ring":
                drawing.Stroke(
                    Shape.Circle(measurements[0], measurements[1], measurements[2]),
                    colour,
                    measurements[3]
                );
                break;
            case "crescent":
                drawing.Fill(
                    MakeCrescent(measurements[2], measurements[3])
                        .Transformed(measurements[0], measurements[1], degrees: measurements[4]),
                    colour
                );
                break;
            case "star":
                drawing.Fill(
                    MakeStar(measurements[2], (int)measurements.ElementAtOrDefault(3))
                        .Transformed(
                            measurements[0],
                            measurements[1],
                            degrees: measurements.ElementAtOrDefault(4)
                        ),
                    colour
                );
                break;
            case "stars":
                for (var column = 0; column < measurements[3]; column++)
                for (var row = 0; row < measurements[4]; row++)
                    drawing.Fill(
                        MakeStar(measurements[2], 5)
                            .Transformed(
                                measurements[0] + column * measurements[5],
                                measurements[1] + row * measurements[6]
                            ),
                        colour
                    );
                break;
            case "sun":
                drawing.Fill(
                    Shape.Star(
                        measurements[0],
                        measurements[1],
                        measurements[2],
                        measurements[2] * 0.6f,
                        (int)measurements[3]
                    ),
                    colour
                );
                break;
            default:
                throw new FormatException($"'{shapeName}' is nothing that a flag can show");
        }
    }

    /// <summary>
    /// Fills the flag with stripes. Each word after the first is a colour, with an optional relative width such as "FFFFFF:2".
    /// makeStripe gets the start and the width of a stripe as fractions of the flag.
    /// </summary>
    void PaintStripes(string[] layerWords, Func<float, float, Shape> makeStripe)
    {
        var bands = layerWords
            .Skip(1)
            .Select(word => word.Split(':'))
            .Select(parts => (Colour: parts[0], Size: parts.Length > 1 ? ParseNumber(parts[1]) : 1))
            .ToList();
        var whole = bands.Sum(part => part.Size);
        var painted = 0f;
        foreach (var (colour, size) in bands)
        {
            drawing.Fill(makeStripe(painted / whole, size / whole), colour);
            painted += size;
        }
    }

    /// <summary>Returns a crescent moon that is open to the right: a disc minus a smaller disc at cutOffset.</summary>
    static Shape MakeCrescent(float radius, float cutOffset) =>
        Shape.Circle(0, 0, radius).Without(Shape.Circle(cutOffset, 0, radius * 0.8f));

    static Shape MakeStar(float radius, int pointCount) =>
        pointCount is 0 or 5
            ? Shape.Star(0, 0, radius, radius * 0.382f, 5)
            : Shape.Star(0, 0, radius, radius * 0.5f, pointCount);

    static string JoinRemainingWords(string[] words, int startIndex) =>
        string.Join(' ', words[startIndex..]);

    static float ParseNumber(string word) => float.Parse(word);
}
