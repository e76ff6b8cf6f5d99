using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>The outline of a country, fitted into a box, and the pictures that show it.</summary>
sealed class CountryOutline
{
    const float GroundThickness = 34;
    const float SideStep = 6;
    const float EdgeWidth = 7;
    const float BorderWidth = 1.5f;
    const float ShoreWidth = 14;
    const float LandThickness = 9;
    const int GridSteps = 20;
    const float PatternScale = 2;
    const float ShadowBlur = 14;
    const float ShadowLength = 60;

    readonly string _country;
    readonly string _name;
    readonly Vector2[] _ring;
    readonly Vector2[][] _lands;
    Vector2? _roomiestPoint;

    /// <param name="name">By which the pictures are shared.</param>
    /// <param name="lands">What is painted of it, with water around; without them all of it.</param>
    public CountryOutline(
        string name,
        ReadOnlySpan<Vector2> outline,
        Vector2 boxSize,
        Vector2[][]? lands = null
    )
    {
        var bounds = Bounds.Of(outline);
        var scale = Math.Min(boxSize.X / bounds.Size.X, boxSize.Y / bounds.Size.Y);
        Size = bounds.Size * scale;
        _country = name;
        BoxSize = boxSize;
        _name = $"{name} {Size.X:0}";
        _ring = ScaleToBox(outline.ToArray());
        _lands = Array.ConvertAll(lands ?? [], ScaleToBox);

        Vector2[] ScaleToBox(Vector2[] points) =>
            Array.ConvertAll(points, point => (point - bounds.Min) * scale);
    }

    /// <summary>What it was fitted into; at least one side touches.</summary>
    public Vector2 BoxSize { get; }

    public Vector2 Size { get; }

    /// <summary>Around the land, from the lower left corner of that size.</summary>
    public Vector2[] Points => _ring;

    /// <summary>The same country in another box.</summary>
    public CountryOutline FitIntoBox(Vector2 boxSize) => new(_country, _ring, boxSize, _lands);

    /// <summary>The country as a thick piece of ground on the water.</summary>
    public Picture GroundPicture =>
        Picture.GetOrMake(
            $"Ground of {_name}",
            Size.X,
            Size.Y,
            drawing =>
            {
                var top = OutlineShape;
                drawing.DrawShadow(
                    top,
                    Palette.Ink.WithAlpha(0.28f),
                    ShadowBlur,
                    ShadowLength - ShadowBlur
                );
                // The side is what the outline covers on its way down.
                for (var down = GroundThickness; down > 0; down -= SideStep)
                    drawing.Fill(top.Transformed(0, down), Palette.GroundSide);
                drawing.Fill(top, Palette.Ground);
                if (_lands is not [])
                    drawing.DrawInside(top, () => DrawSea(drawing, top));
            },
            overhang: new(ShadowBlur * 2, ShadowBlur, ShadowBlur * 2, ShadowLength + ShadowBlur)
        );

    /// <summary>The country as somebody's land.</summary>
    public Picture GetLandPicture(Colour colour, LandPattern pattern) =>
        Picture.GetOrMake($"Land of {_name} {colour.ToHex()} {pattern}", Size.X, Size.Y, drawing =>
        {
            if (_lands is [])
            {
                DrawLand(drawing, OutlineShape, colour, pattern, EdgeWidth);
                return;
            }
            var lands = MakeOutlineShape(_lands);
            drawing.Fill(lands.Transformed(0, LandThickness), colour.Darker());
            DrawLand(drawing, lands, colour, pattern, BorderWidth);
        });

    /// <summary>The heights of both edges at a share of the width; none where the country has a gap.</summary>
    public (float Lower, float Upper)? GetEdgesAt(float xFraction) =>
        FindCoastYsAt(xFraction) is [var lower, .., var upper] ? (lower, upper) : null;

    /// <summary>The place that is farthest from every edge, where a character has room to stand.</summary>
    public Vector2 PointFarthestFromCoast => _roomiestPoint ??= FindPointFarthestFromCoast();

    Vector2 FindPointFarthestFromCoast()
    {
        var (heart, most) = (Size / 2, 0f);
        for (var x = 1; x < GridSteps; x++)
        for (var y = 1; y < GridSteps; y++)
        {
            var place = new Vector2(x, y) / GridSteps * Size;
            var room = Contains(place) ? GetSquaredDistanceToOutline(place) : 0;
            if (room > most)
                (heart, most) = (place, room);
        }
        return heart;
    }

    /// <summary>Where land and water meet at a share of the width, from below.</summary>
    List<float> FindCoastYsAt(float xFraction)
    {
        var coasts = new List<float>();
        var x = xFraction * Size.X;
        for (var i = 0; i < _ring.Length; i++)
        {
            var (a, b) = (_ring[i], _ring[(i + 1) % _ring.Length]);
            if (a.X > x != b.X > x)
                coasts.Add(a.Y + (b.Y - a.Y) * (x - a.X) / (b.X - a.X));
        }
        coasts.Sort();
        return coasts;
    }

    public bool Contains(Vector2 position)
    {
        var isInside = false;
        for (int i = 0, last = _ring.Length - 1; i < _ring.Length; last = i++)
        {
            var (a, b) = (_ring[last], _ring[i]);
            if (a.Y > position.Y != b.Y > position.Y)
                isInside ^= position.X < a.X + (b.X - a.X) * (position.Y - a.Y) / (b.Y - a.Y);
        }
        return isInside;
    }

    float GetSquaredDistanceToOutline(Vector2 position)
    {
        var nearest = float.PositiveInfinity;
        foreach (var point in _ring)
            nearest = Math.Min(nearest, Vector2.DistanceSquared(point, position));
        return nearest;
    }

    void DrawLand(
        DrawingContext drawing,
        Shape land,
        Colour colour,
        LandPattern pattern,
        float edgeWidth
    ) => drawing.DrawInside(land, () =>
        {
            drawing.Fill(Shape.Box(0, 0, Size.X, Size.Y), colour);
            drawing.DrawAt(
                Vector2.Zero,
                () => LandView.DrawPattern(drawing, pattern, Size / PatternScale),
                scale: PatternScale
            );
            drawing.Stroke(land, Colour.White, edgeWidth * 2);
        });

    static void DrawSea(DrawingContext drawing, Shape sea)
    {
        drawing.Fill(sea, Palette.WaterTop.Lighter(0.55f), Palette.WaterTop.Lighter(0.2f));
        drawing.Stroke(sea, Palette.Ground, ShoreWidth * 2);
    }

    Shape OutlineShape => MakeOutlineShape([_ring]);

    Shape MakeOutlineShape(Vector2[][] outlines) =>
        Shape.Polygons(
            outlines.Select(outline =>
                Array.ConvertAll(outline, p => new Vector2(p.X, Size.Y - p.Y))
            )
        );
}
