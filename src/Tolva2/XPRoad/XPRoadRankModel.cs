using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.XPRoad;

/// <summary>A rank of the experience road, read from data/ranks.json.</summary>
public sealed class XPRoadRankModel
{
    /// <summary>The face on a badge wears a crown if the badge has at least this many points. Higher ranks have more.</summary>
    const int MinPointsForCrown = 8;

    /// <summary>How far the side of a badge reaches down, as a percentage of its size.</summary>
    const int Thickness = 5;

    static readonly Colour WarmShade = "#6B2400";

    /// <summary>Id under which the player's rank is saved, so it must not change.</summary>
    public required string RankId { get; init; }

    /// <summary>Name of the rank in English, such as "Gold". The translation key ends with it.</summary>
    public required string RankName { get; init; }

    public required Colour Colour { get; init; }

    /// <summary>How many points the star-shaped badge of the rank has.</summary>
    public required int Points { get; init; }

    /// <summary>Inner radius of the star-shaped badge, as a fraction of its outer radius.</summary>
    public required float Depth { get; init; }

    public string Title => LocalizationManager.GetTranslation($"XPRankName{RankName}");

    public Picture Icon =>
        Picture.GetOrMake(
            $"Rank {RankName}",
            100,
            100,
            drawing =>
            {
                var star = Shape.Star(50, 48, 43, 43 * Depth, Points);
                drawing.DrawSide(star.Stroked(9), Thickness, GetShade(0.55f));
                drawing.Stroke(star, GetShade(0.3f), 9);
                drawing.Stroke(star, Colour.Lighter(0.45f), 4);
                drawing.DrawFacets(new(50, 48), (43, 43 * Depth), Points, Colour, GetShade(0.5f));
                drawing.Fill(Shape.Circle(50, 50, 30), GetShade(0.45f));
                drawing.Fill(Shape.Circle(50, 48, 30), Colour.Lighter(0.75f), Colour.Lighter(0.1f));
                drawing.Fill(Shape.Circle(50, 48, 26.5f), GetShade(0.5f), GetShade(0.25f));
                drawing.DrawAt(new(31, 33), () => DrawFace(drawing));
            },
            overhang: new(4, 4, 4, 10)
        );

    /// <summary>Returns a darker shade of the colour. Warm colours become brown, because ink would make them look green.</summary>
    Colour GetShade(float fraction) =>
        Colour.Mix(Colour.R > Colour.B ? WarmShade : Palette.Ink, fraction);

    void DrawFace(DrawingContext drawing)
    {
        var cube = Shape.Box(0, 0, 38, 34, 10);
        drawing.Fill(cube.Transformed(0, 4), GetShade(0.4f));
        drawing.Fill(cube, Colour.Lighter(0.4f), Colour);
        drawing.DrawInside(cube, () =>
            drawing.Stroke(cube.Transformed(0, 1), Colour.White.WithAlpha(0.45f), 3)
        );
        foreach (var x in (ReadOnlySpan<int>)[12, 26])
        {
            drawing.Fill(Shape.Ellipse(x, 18, 5, 6.5f), Colour.White);
            drawing.Fill(Shape.Ellipse(x + 1, 19, 2.8f, 4), Palette.Ink);
        }
        if (Points < MinPointsForCrown)
            return;
        drawing.DrawAt(new(-2, -32), () => drawing.DrawCrown(), scale: 0.42f);
    }
}
