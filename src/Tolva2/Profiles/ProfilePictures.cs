using Tolva2.Ui;

namespace Tolva2.Profiles;

/// <summary>
/// Profile pictures of bots and opponents: small cubes with different colours, headgear and faces. Saved games refer to a picture
/// by its index. Raise the count to add pictures. Adding colours or headgear would change the old ones.
/// </summary>
public static class ProfilePictures
{
    public const float Size = 100;
    public const float CornerRadius = 24;

    const int Count = 40;

    static readonly Colour[] Colours =
    [
        "#3D7BFF",
        "#FF5B6E",
        "#FFB020",
        "#22C08A",
        "#A65BFF",
        "#FF7AC3",
        "#19B5D8",
        "#F2F4FB",
        "#8A5A3C",
        "#5B6580",
    ];

    /// <summary>The parts of each headgear in drawing order. The head is 56 wide, and its upper edge is at y = 34.</summary>
    static readonly Part[][] Headgear =
    [
        // Cat ears
        [
            new("M25 48 L23 18 L46 36 Z M75 48 L77 18 L54 36 Z"),
            new("M29 38 L28 25 L38 35 Z M71 38 L72 25 L62 35 Z", "#FFC2D1"),
        ],
        // Bear ears
        [
            new(
                "M18 32 a11 11 0 1 0 22 0 a11 11 0 1 0 -22 0 Z M60 32 a11 11 0 1 0 22 0 a11 11 0 1 0 -22 0 Z"
            ),
            new(
                "M23.5 32 a5.5 5.5 0 1 0 11 0 a5.5 5.5 0 1 0 -11 0 Z M65.5 32 a5.5 5.5 0 1 0 11 0 a5.5 5.5 0 1 0 -11 0 Z",
                "#FFC2D1"
            ),
        ],
        // Rabbit ears
        [
            new("M29 42 Q22 8 33 6 Q43 8 42 42 Z M58 42 Q57 8 67 6 Q78 8 71 42 Z"),
            new(
                "M33 38 Q29 14 33.4 12 Q38 14 38 38 Z M62 38 Q62 14 66.6 12 Q71 14 67 38 Z",
                "#FFC2D1"
            ),
        ],
        // Horns
        [new("M27 42 Q16 32 22 14 Q27 26 40 36 Z M73 42 Q84 32 78 14 Q73 26 60 36 Z", "#FFF3D6")],
        // Cap
        [
            new("M24 40 Q24 18 50 18 Q76 18 76 40 Z", "#FF5B6E", IsInFront: true),
            new("M54 34 L94 36 Q95 42 90 42 L54 42 Z", "#C23A4E", IsInFront: true),
        ],
        // Woollen hat
        [
            new("M43 14 a7 7 0 1 0 14 0 a7 7 0 1 0 -14 0 Z", "#FFFFFF"),
            new("M25 40 Q25 17 50 17 Q75 17 75 40 Z", "#22C08A", IsInFront: true),
            new("M21 36 h58 v9 h-58 Z", "#FFFFFF", IsInFront: true),
        ],
        // Party hat
        [
            new("M34 38 L50 4 L66 38 Z", "#FFC928", IsInFront: true),
            new("M38 30 L43 19 L60 25 L62.5 30 Z", "#FF5B6E", IsInFront: true),
            new("M45 5 a5 5 0 1 0 10 0 a5 5 0 1 0 -10 0 Z", "#FFFFFF", IsInFront: true),
        ],
        // Headphones
        [
            new("M20 56 Q18 24 50 24 Q82 24 80 56 L75 56 Q76 30 50 30 Q24 30 25 56 Z", "#242B4A"),
            new("M15 48 h10 v20 h-10 Z M75 48 h10 v20 h-10 Z", "#FFC928", IsInFront: true),
        ],
        // Tuft of hair
        [
            new(
                "M35 40 Q34 26 42 20 Q43 25 46 26 Q47 14 57 10 Q55 18 58 24 Q62 18 68 18 Q64 26 66 40 Z",
                "#242B4A"
            ),
        ],
        // Sprout
        [
            new("M48.6 38 Q48 26 50 20 L52 20 Q51 28 51.4 38 Z", "#2FA36B"),
            new("M50 22 Q34 24 32 10 Q48 8 50 22 Z M51 20 Q52 6 68 8 Q66 22 51 20 Z", "#2FCB74"),
        ],
    ];

    /// <summary>Picture for somebody who has no picture of their own.</summary>
    public static Picture Placeholder { get; } =
        Picture.GetOrMake("Profile", Size, Size, DrawPlaceholder);

    /// <summary>The background of a profile picture, without a face.</summary>
    public static Picture Background { get; } =
        Picture.GetOrMake("Profile Background", Size, Size, drawing =>
            DrawBackground(drawing, Palette.PlayerBlue)
        );

    public static IReadOnlyList<Picture> All { get; } =
    [
        .. Enumerable
            .Range(0, Count)
            .Select(seed =>
                Picture.GetOrMake($"Profile {seed}", Size, Size, drawing => Draw(drawing, seed))
            ),
    ];

    public static void Draw(DrawingContext drawing, int seed)
    {
        var dice = new Dice((ulong)seed);
        // When the colours repeat, the headgear is shifted, so that no two faces have the same colour and headgear.
        var colour = Colours[seed % Colours.Length];
        var headgear = Headgear[(seed + 3 * (seed / Colours.Length)) % Headgear.Length];
        var behind = Colours[(seed + 3 + dice.Next(3)) % 7];

        DrawBackground(drawing, behind);
        foreach (var part in headgear.Where(part => !part.IsInFront))
            drawing.Fill(Shape.Parse(part.Path), part.Colour ?? colour);
        DrawHead(drawing, colour);
        DrawEyes(drawing, dice.Between(-1, 1), dice.Chance(0.25f));
        DrawMouth(drawing, dice.Next(3));
        foreach (var part in headgear.Where(part => part.IsInFront))
            drawing.Fill(Shape.Parse(part.Path), part.Colour ?? colour);
    }

    static void DrawPlaceholder(DrawingContext drawing)
    {
        DrawBackground(drawing, Palette.GroundSide);
        DrawHead(drawing, Palette.Ground);
        DrawEyes(drawing, pupilOffset: 0, hasGlasses: false);
    }

    internal static void DrawBackground(DrawingContext drawing, Colour colour)
    {
        var frame = Shape.Box(0, 0, Size, Size, CornerRadius);
        drawing.Fill(frame, colour.Lighter(0.62f), colour.Lighter());
        drawing.DrawInside(frame, () =>
        {
            for (var x = -Size; x < Size; x += 28)
                drawing.Stroke(
                    Shape.Polygon(new(x, Size + 10), new(x + Size + 20, -10)),
                    Colour.White.WithAlpha(0.14f),
                    11
                );
        });
    }

    static void DrawHead(DrawingContext drawing, Colour colour) =>
        drawing.DrawAt(
            new(10, 22.8f),
            () =>
            {
                drawing.DrawCubeShadow();
                drawing.DrawCube(colour);
            },
            scale: 0.8f
        );

    static void DrawEyes(DrawingContext drawing, float pupilOffset, bool hasGlasses)
    {
        foreach (var x in (ReadOnlySpan<float>)[39, 61])
        {
            drawing.Fill(Shape.Ellipse(x + pupilOffset * 2, 61, 7.6f, 9.8f), Colour.White);
            drawing.Fill(Shape.Ellipse(x + pupilOffset * 5, 62.4f, 4, 5.8f), Palette.Ink);
            drawing.Fill(Shape.Circle(x + pupilOffset * 5 - 1.4f, 60, 1.4f), Colour.White);
            if (hasGlasses)
                drawing.Stroke(Shape.Circle(x + pupilOffset * 2, 61, 11), Palette.Ink, 2.4f);
        }
    }

    static void DrawMouth(DrawingContext drawing, int mouthType)
    {
        if (mouthType == 0)
            drawing.Stroke(Shape.Parse("M45 74 Q50 78 55 74"), Palette.Ink, 2.4f);
        else if (mouthType == 1)
            drawing.Fill(Shape.Parse("M43.5 73 H56.5 Q55 80 50 80 Q45 80 43.5 73 Z"), Palette.Ink);
    }

    /// <summary>A shape that is a part of a headgear.</summary>
    /// <param name="Colour">Colour of the part, or null for the colour of the head.</param>
    sealed record Part(string Path, Colour? Colour = null, bool IsInFront = false);
}
