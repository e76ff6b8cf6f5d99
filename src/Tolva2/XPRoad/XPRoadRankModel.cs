using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.XPRoad;

/// <summary>A rank of the experience road, read from data/ranks.json.</summary>
public sealed class XPRoadRankModel
{
    /// <summary>The face on a badge wears a crown if the badge has at least this many points. Higher ranks have more.</summary>
    const int MinPointsForCrown = 8;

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
                var star = Shape.Star(0, 0, 44, 44 * Depth, Points);
                drawing.Stroke(star.Transformed(50, 54), Colour.Darker(0.5f), 9);
                drawing.Stroke(star.Transformed(50, 50), Colour.Darker(0.28f), 9);
                drawing.Fill(star.Transformed(50, 50), Colour.Lighter(0.25f), Colour);
                drawing.Fill(Shape.Circle(50, 51, 29), Colour.Darker(0.3f));
                drawing.Fill(Shape.Circle(50, 49, 29), Colour.Lighter(0.65f));
                drawing.DrawAt(new(31, 33), () => DrawFace(drawing));
            },
            overhang: 4
        );

    void DrawFace(DrawingContext drawing)
    {
        drawing.Fill(Shape.Box(0, 5, 38, 34, 10), Colour.Darker(0.35f));
        drawing.Fill(Shape.Box(0, 0, 38, 34, 10), Colour);
        foreach (var x in (ReadOnlySpan<int>)[12, 26])
        {
            drawing.Fill(Shape.Ellipse(x, 18, 5, 6.5f), Colour.White);
            drawing.Fill(Shape.Ellipse(x + 1, 19, 2.8f, 4), Palette.Ink);
        }
        if (Points < MinPointsForCrown)
            return;
        var crown = Shape.Parse("M 5 2 L 3 -13 L 12 -6 L 19 -17 L 26 -6 L 35 -13 L 33 2 Z");
        drawing.Stroke(crown, "#B26A00", 4);
        drawing.Fill(crown, "#FFCB2E");
    }
}
