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

    /// <summary>How far an area can be from the middle of its square, as a fraction of the square.</summary>
    const float MaxAreaOffset = 0.35f;
    const int AreaCorners = 48;

    static readonly RandomRange AreaRadii = (80, 150);

    /// <param name="detailScale">Scale of the meadows and the beach, from 0 to 1.</param>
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
                () => DrawAreas(drawing, size, colours),
                scale: detailScale
            );
            if (colours.Beach is { } beach)
                drawing.Stroke(land, beach, BeachWidth * 2 * detailScale);
            drawing.Stroke(land, Colour.White, ShoreWidth * 2);
        });

    static void DrawAreas(DrawingContext drawing, Vector2 size, GroundColours colours)
    {
        var dice = new Dice(4);
        for (var y = AreaSpacing / 2; y < size.Y + AreaSpacing / 2; y += AreaSpacing)
        for (var x = AreaSpacing / 2; x < size.X + AreaSpacing / 2; x += AreaSpacing)
        {
            var offset = dice.PickPointInUnitCircle() * AreaSpacing * MaxAreaOffset;
            DrawArea(drawing, dice, new Vector2(x, y) + offset, colours);
        }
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
}
