using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>Draws the top of a country that nobody has painted yet, like the ground of its matches.</summary>
static class CountryGround
{
    const float ShoreWidth = 6;
    const float BeachWidth = 26;

    /// <summary>Width and height of the squares that each contain one rounded area, in canvas units.</summary>
    const float AreaSpacing = 250;

    /// <summary>Width and height of the squares that can each contain one group of hills, in canvas units.</summary>
    const float HillSpacing = 150;

    const float HillDensity = 0.6f;
    const int AreaCorners = 48;

    static readonly RandomRange AreaRadii = (80, 150);
    static readonly RandomRange HillRadii = (17, 34);

    /// <param name="colours">Colours of the ground. If it has no marks, it has no hills either.</param>
    /// <param name="detailScale">Scale of the hills and other details, from 0 to 1.</param>
    public static void Draw(
        DrawingContext drawing,
        Shape land,
        GroundColours colours,
        float detailScale
    ) => drawing.DrawInside(land, () =>
        {
            drawing.Fill(land, colours.Top);
            var size = new Vector2(drawing.Width, drawing.Height) / detailScale;
            drawing.DrawAt(
                Vector2.Zero,
                () => DrawDetails(drawing, size, colours),
                scale: detailScale
            );
            if (colours.Beach is { } beach)
                drawing.Stroke(land, beach, BeachWidth * 2 * detailScale);
            drawing.Stroke(land, Colour.White, ShoreWidth * 2);
        });

    static void DrawDetails(DrawingContext drawing, Vector2 size, GroundColours colours)
    {
        var dice = new Dice(4);
        foreach (var place in PickPlaces(size, dice, AreaSpacing))
            DrawArea(drawing, dice, place, colours);
        if (colours.Mark == GroundMark.None)
            return;
        foreach (var place in PickPlaces(size, dice, HillSpacing))
            if (dice.Chance(HillDensity))
                DrawHills(drawing, dice, place, colours);
    }

    /// <summary>Picks a place in each square of a grid over an area, from top to bottom.</summary>
    static IEnumerable<Vector2> PickPlaces(Vector2 size, Dice dice, float spacing)
    {
        for (var y = spacing / 2; y < size.Y + spacing / 2; y += spacing)
        for (var x = spacing / 2; x < size.X + spacing / 2; x += spacing)
            yield return new Vector2(x, y) + dice.PickPointInUnitCircle() * spacing * 0.35f;
    }

    /// <summary>Draws a rounded area with an outer band, which divides the ground into meadows.</summary>
    static void DrawArea(DrawingContext drawing, Dice dice, Vector2 centre, GroundColours colours)
    {
        var (radius, turn) = (AreaRadii.Pick(dice), dice.Next() * MathF.Tau);
        var corners = new Vector2[AreaCorners];
        for (var i = 0; i < AreaCorners; i++)
        {
            var angle = i * MathF.Tau / AreaCorners;
            var bulge =
                1 + 0.2f * MathF.Sin(2 * angle + turn) + 0.13f * MathF.Sin(3 * angle - turn);
            corners[i] = centre + Maths.Direction(i * 360f / AreaCorners) * radius * bulge;
        }
        var area = Shape.Polygon(corners);
        drawing.Stroke(area, colours.Top.Mix(colours.SecondTop, 0.5f), radius * 0.55f);
        drawing.Fill(area, colours.SecondTop);
    }

    static void DrawHills(DrawingContext drawing, Dice dice, Vector2 place, GroundColours colours)
    {
        var radius = HillRadii.Pick(dice);
        DrawHill(drawing, place - new Vector2(radius * 0.9f, 0), radius * 0.7f, colours);
        DrawHill(drawing, place + new Vector2(0, radius * 0.12f), radius, colours);
    }

    /// <summary>Draws a round hill with a light left side and a soft shadow.</summary>
    static void DrawHill(DrawingContext drawing, Vector2 foot, float radius, GroundColours colours)
    {
        drawing.FillRadialGradient(
            Shape.Ellipse(foot.X + radius * 0.25f, foot.Y, radius * 1.4f, radius * 0.32f),
            Palette.Ink.WithAlpha(0.16f),
            Palette.Ink.WithAlpha(0)
        );
        var hill = Shape.Parse(
            FormattableString.Invariant(
                $"M {-radius} 0 C {-radius * 0.8f} {-radius * 1.7f} {radius * 0.8f} {-radius * 1.7f} {radius} 0 Q 0 {radius * 0.35f} {-radius} 0 Z"
            )
        );
        var side = colours.SecondTop.Mix(colours.MarkColour, 0.75f);
        drawing.DrawInside(hill.Transformed(foot.X, foot.Y), () =>
        {
            drawing.Fill(hill.Transformed(foot.X, foot.Y), side);
            drawing.Fill(
                hill.Transformed(foot.X - radius * 0.22f, foot.Y - radius * 0.12f),
                colours.SecondTop.Mix(colours.MarkColour, 0.3f)
            );
        });
    }
}
