using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Draws the ground of an <see cref="Island"/>: a thick slab in the sea, with foam around it and something on it.</summary>
static class IslandGround
{
    public static readonly Vector2 PictureSize = new(1080, 660);

    const float Thickness = 44;

    /// <summary>Height of a circle on the ground, as a fraction of its width.</summary>
    const float Tilt = 0.46f;
    const float Radius = 478;
    public const float Overhang = 60;

    static readonly Vector2 Middle = PictureSize / 2;
    static readonly Shape Outline = MakeOutline();

    public static Picture Make(
        string name,
        Colour top,
        Colour side,
        Action<DrawingContext> drawSurface
    ) =>
        Picture.GetOrMake(
            $"Island {name}",
            PictureSize.X,
            PictureSize.Y,
            drawing => Draw(drawing, Outline, top, side, drawSurface),
            overhang: Overhang
        );

    /// <summary>Draws ground with the given outline. Use this for islands whose shape is not the usual ellipse.</summary>
    public static void Draw(
        DrawingContext drawing,
        Shape outline,
        Colour top,
        Colour side,
        Action<DrawingContext> drawSurface
    )
    {
        var foot = outline.Transformed(0, Thickness);
        DrawFoam(drawing, foot);
        drawing.DrawShadow(foot, Palette.Ink.WithAlpha(0.3f), 14, 20);
        FillSlab(drawing, outline, Thickness, top, side);
        drawing.DrawInside(outline, () => drawSurface(drawing));
        drawing.Stroke(outline, Colour.White.WithAlpha(0.7f), 5);
    }

    /// <summary>Draws the foam around something that stands in the sea.</summary>
    public static void DrawFoam(DrawingContext drawing, Shape waterline)
    {
        drawing.Stroke(waterline, Colour.White.WithAlpha(0.2f), 100);
        drawing.Stroke(waterline, Colour.White.WithAlpha(0.45f), 44);
    }

    /// <summary>Draws a round stage with white rays on a colour, and a golden edge.</summary>
    public static void DrawStage(DrawingContext drawing, Colour colour)
    {
        const int rayCount = 24;
        const float radius = 350;
        FillSlab(drawing, Circle(radius + 26), 16, Palette.Gold, Palette.Gold.Darker(0.35f));
        var floor = Circle(radius);
        drawing.Fill(floor, colour.Lighter(0.25f), colour);
        drawing.DrawInside(floor, () =>
        {
            for (var i = 0; i < rayCount; i += 2)
                drawing.Fill(
                    Shape.Polygon(Middle, OnCircle(i, 2 * radius), OnCircle(i + 1, 2 * radius)),
                    "#FFF6E4"
                );
        });

        static Vector2 OnCircle(int ray, float distance) =>
            Middle
            + Maths.Direction(ray * 360f / rayCount) * new Vector2(distance, distance * Tilt);
    }

    /// <summary>Draws a race track around a lawn, with white edges and a dashed line in the middle.</summary>
    public static void DrawTrack(DrawingContext drawing)
    {
        const float radius = 345;
        drawing.Fill(MakeRing(55), Colour.White);
        drawing.Fill(MakeRing(45), "#5A6490");
        for (var degrees = 0; degrees < 360; degrees += 12)
        {
            var from = Middle + Maths.Direction(degrees) * new Vector2(radius, radius * Tilt);
            var to = Middle + Maths.Direction(degrees + 5) * new Vector2(radius, radius * Tilt);
            drawing.Stroke(Shape.Polygon(from, to), Colour.White.WithAlpha(0.8f), 7);
        }

        static Shape MakeRing(float halfWidth) =>
            Circle(radius + halfWidth).Without(Circle(radius - halfWidth));
    }

    /// <summary>Draws a glowing ring of lava around the middle.</summary>
    public static void DrawLavaRing(DrawingContext drawing)
    {
        var ring = Circle(385).Without(Circle(310));
        drawing.Stroke(ring, ((Colour)"#FF6A3C").WithAlpha(0.35f), 40);
        drawing.Fill(ring.Transformed(0, -10), "#44233F");
        drawing.Fill(ring, "#FFC045", "#FF6A2C");
        drawing.Stroke(Circle(340), "#FFE9A0", 9);
        drawing.Fill(Circle(300), Colour.White.WithAlpha(0.08f));
    }

    /// <summary>Draws the land of two teams, which meet in the middle. If both have the same colour, it is one land.</summary>
    public static void DrawTeamLands(DrawingContext drawing, Colour left, Colour right)
    {
        const float inset = 44;
        var land = Circle(Radius - inset);
        if (left == right)
        {
            DrawLand(land, left, LandPattern.Stripes);
            return;
        }
        var border = Shape.Parse(
            $"M -20 -20 H 560 C 470 130 610 190 530 330 C 470 440 600 500 540 {PictureSize.Y + 20} H -20 Z"
        );
        var gap = border.Stroked(34);
        DrawLand(land.Intersect(border).Without(gap), left, LandPattern.Stripes);
        DrawLand(land.Without(border).Without(gap), right, LandPattern.LargeDots);

        void DrawLand(Shape shape, Colour colour, LandPattern pattern)
        {
            FillSlab(drawing, shape, 14, colour.Lighter(0.12f), colour.Darker(0.35f));
            drawing.DrawInside(shape, () => LandView.DrawPattern(drawing, pattern, PictureSize));
            drawing.Stroke(shape, Colour.White.WithAlpha(0.5f), 4);
        }
    }

    /// <summary>Draws a small golden stage near the front edge.</summary>
    public static void DrawPrizeStage(DrawingContext drawing, Colour colour)
    {
        const float radius = 225;
        const float distanceToMiddle = 72;
        var edge = Circle(radius).Transformed(0, distanceToMiddle);
        FillSlab(drawing, edge, 18, Palette.Gold, Palette.Gold.Darker(0.35f));
        drawing.Fill(
            Circle(radius - 28).Transformed(0, distanceToMiddle),
            Colour.White,
            colour.Lighter(0.6f)
        );
    }

    /// <summary>Draws a clearing that becomes lighter towards its middle.</summary>
    public static void DrawMeadow(DrawingContext drawing)
    {
        drawing.Fill(Circle(380), Colour.White.WithAlpha(0.3f));
        drawing.Fill(Circle(300), Colour.White.WithAlpha(0.3f));
    }

    public static void FillSlab(
        DrawingContext drawing,
        Shape shape,
        float thickness,
        Colour top,
        Colour side
    )
    {
        drawing.DrawSide(shape, thickness, side);
        drawing.Fill(shape, top.Lighter(0.2f), top);
    }

    static Shape Circle(float radius) => Shape.Ellipse(Middle.X, Middle.Y, radius, radius * Tilt);

    /// <summary>Makes an ellipse with a few soft bays.</summary>
    static Shape MakeOutline()
    {
        const int count = 120;
        var points = new Vector2[count];
        for (var i = 0; i < count; i++)
        {
            var angle = i * MathF.Tau / count;
            var bays = 1 + 0.02f * MathF.Sin(3 * angle + 0.6f) + 0.008f * MathF.Sin(5 * angle);
            points[i] =
                Middle + new Vector2(MathF.Cos(angle), MathF.Sin(angle) * Tilt) * Radius * bays;
        }
        return Shape.Polygon(points);
    }
}
