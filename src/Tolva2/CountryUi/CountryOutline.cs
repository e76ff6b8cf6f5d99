using Tolva2.Geometry;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.CountryUi;

/// <summary>The outline of a country, scaled to fit into a box, and the pictures that are drawn from it.</summary>
sealed class CountryOutline
{
    /// <summary>How far the side of the land reaches down below its coast, in canvas units.</summary>
    public const float GroundThickness = 34;

    const float EdgeWidth = 7;
    const float BorderWidth = 1.5f;
    const float ShoreWidth = 14;
    const float LandThickness = 9;

    const int GridSteps = 20;
    const float PatternScale = 2;
    const float ShadowBlur = 14;
    const float ShadowLength = 60;

    static readonly Colour GlobeSeaTop = "#A6F3EE";
    static readonly Colour GlobeSeaBottom = "#5CD0E4";

    readonly string _country;

    readonly string _name;
    readonly Vector2[] _points;
    readonly Vector2[][] _lands;
    readonly GroundColours _ground;
    Vector2? _pointFarthestFromCoast;

    /// <summary>Scales an outline so that it fits into a box.</summary>
    /// <param name="name">Name of the country or globe. Outlines with the same name and size share their pictures.</param>
    /// <param name="lands">Land inside the outline, surrounded by water. If null, everything inside the outline is land.</param>
    /// <param name="ground">Colours of the land without paint, or null for pale ones.</param>
    public CountryOutline(
        string name,
        ReadOnlySpan<Vector2> outline,
        Vector2 boxSize,
        Vector2[][]? lands = null,
        GroundColours? ground = null
    )
    {
        _ground = ground ?? GroundColours.Light;
        var bounds = Bounds.Of(outline);
        var scale = Math.Min(boxSize.X / bounds.Size.X, boxSize.Y / bounds.Size.Y);
        Size = bounds.Size * scale;
        _country = name;
        BoxSize = boxSize;
        _name = $"{name} {Size.X:0}";
        _points = ScaleToBox(outline.ToArray());
        _lands = Array.ConvertAll(lands ?? [], ScaleToBox);

        Vector2[] ScaleToBox(Vector2[] points) =>
            Array.ConvertAll(points, point => (point - bounds.Min) * scale);
    }

    /// <summary>Size of the box into which the outline was scaled. The outline touches at least two opposite sides.</summary>
    public Vector2 BoxSize { get; }

    public Vector2 Size { get; }

    /// <summary>Points of the outline, in canvas units from the lower left corner of the country.</summary>
    public Vector2[] Points => _points;

    public CountryOutline FitIntoBox(Vector2 boxSize) =>
        new(_country, _points, boxSize, _lands, _ground);

    /// <summary>Picture of the country without paint: a thick slab of ground that casts a shadow.</summary>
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
                drawing.DrawSide(top, GroundThickness, _ground.Side);
                drawing.Fill(top, _ground.Top);
                drawing.DrawInside(top, () =>
                {
                    if (_lands is [])
                        drawing.Stroke(top, Colour.White, EdgeWidth * 2);
                    else
                        DrawSea(drawing, top);
                });
            },
            overhang: new(ShadowBlur * 2, ShadowBlur, ShadowBlur * 2, ShadowLength + ShadowBlur)
        );

    /// <summary>Returns a picture of the painted country, in the colour and pattern of its owner.</summary>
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

    /// <summary>Returns the lowest and highest point of the coast at a fraction of the width, or null if there is none.</summary>
    public (float Lower, float Upper)? GetEdgesAt(float xFraction) =>
        FindCoastYsAt(xFraction) is [var lower, .., var upper] ? (lower, upper) : null;

    /// <summary>Returns the lowest point of the coast between the left end of the country and x.</summary>
    public Vector2 FindLowestCoastUpTo(float x)
    {
        var lowest = new Vector2(x, GetEdgesAt(x / Size.X)?.Lower ?? Size.Y);
        foreach (var point in _points)
            if (point.X < x && point.Y < lowest.Y)
                lowest = point;
        return lowest;
    }

    /// <summary>The point inside the country that is farthest from the coast, where a character has most space.</summary>
    public Vector2 PointFarthestFromCoast =>
        _pointFarthestFromCoast ??= FindPointFarthestFromCoast();

    Vector2 FindPointFarthestFromCoast()
    {
        var (farthestPoint, maxDistance) = (Size / 2, 0f);
        for (var x = 1; x < GridSteps; x++)
        for (var y = 1; y < GridSteps; y++)
        {
            var place = new Vector2(x, y) / GridSteps * Size;
            var distance = Contains(place) ? MeshUtils.GetDistanceToOutline(place, _points) : 0;
            if (distance > maxDistance)
                (farthestPoint, maxDistance) = (place, distance);
        }
        return farthestPoint;
    }

    /// <summary>Returns the heights at which the outline crosses a vertical line, from low to high.</summary>
    List<float> FindCoastYsAt(float xFraction)
    {
        var coasts = new List<float>();
        var x = xFraction * Size.X;
        for (var i = 0; i < _points.Length; i++)
        {
            var (a, b) = (_points[i], _points[(i + 1) % _points.Length]);
            if (a.X > x != b.X > x)
                coasts.Add(a.Y + (b.Y - a.Y) * (x - a.X) / (b.X - a.X));
        }
        coasts.Sort();
        return coasts;
    }

    public bool Contains(Vector2 position) => MeshUtils.IsPointInside(position, _points);

    void DrawLand(
        DrawingContext drawing,
        Shape land,
        Colour colour,
        LandPattern pattern,
        float edgeWidth
    ) => drawing.DrawInside(land, () =>
        {
            drawing.Fill(land, colour);
            drawing.DrawAt(
                Vector2.Zero,
                () => LandView.DrawPattern(drawing, pattern, Size / PatternScale),
                scale: PatternScale
            );
            drawing.Stroke(land, Colour.White, edgeWidth * 2);
        });

    static void DrawSea(DrawingContext drawing, Shape sea)
    {
        drawing.Fill(sea, GlobeSeaTop, GlobeSeaBottom);
        drawing.Stroke(sea, Palette.Ground, ShoreWidth * 2);
    }

    Shape OutlineShape => MakeOutlineShape([_points]);

    Shape MakeOutlineShape(Vector2[][] outlines) =>
        Shape.Polygons(
            outlines.Select(outline =>
                Array.ConvertAll(outline, p => new Vector2(p.X, Size.Y - p.Y))
            )
        );
}
