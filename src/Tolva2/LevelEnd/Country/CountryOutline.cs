using Tolva2.Geometry;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>The outline of a country, scaled to fit into a box, and the pictures that are drawn from it.</summary>
sealed class CountryOutline
{
    /// <summary>How far the side of the land reaches down below its coast, in canvas units.</summary>
    public const float GroundThickness = 34;

    const float EdgeWidth = 7;
    const float BorderWidth = 1.5f;
    const float ShoreWidth = 14;
    const float LandThickness = 9;

    /// <summary>Width of the light water around the land of a globe. The land hides half of it.</summary>
    const float GlobeShallowsWidth = 22;

    /// <summary>Width of the white line around the land of a globe. The land hides half of it.</summary>
    const float ShoreLineWidth = 7;

    /// <summary>How many shades of the player's colour the countries on a globe have, so that each can be seen.</summary>
    const int LandShades = 4;
    const float LandShadeStep = 0.07f;
    static readonly Colour GlobeSeaTop = "#A6F3EE";
    static readonly Colour GlobeSeaBottom = "#5CD0E4";
    const int GridSteps = 20;

    /// <summary>Codes of the countries on which a character would hide most of the width, and so how much is painted.</summary>
    static readonly string[] NarrowCountries =
    [
        "cl",
        "cu",
        "il",
        "it",
        "jp",
        "mw",
        "my",
        "no",
        "se",
        "tg",
        "vn",
    ];

    /// <summary>Width or height of a country from which on details such as plants have their full size, in canvas units.</summary>
    const float FullDetailSize = 1200;
    const float MinDetailScale = 0.55f;
    const float PatternScale = 2;

    /// <summary>Width of the outer band of shallow water. The land hides half of it.</summary>
    const float OuterCoastWidth = 176;

    /// <summary>Width of the inner band of shallow water. The land hides half of it.</summary>
    const float InnerCoastWidth = 88;

    /// <summary>Width of the line of foam. The land hides half of it.</summary>
    const float FoamWidth = 18;

    /// <summary>Resolution of the shadow, the shallow water and the foam, which look soft anyway.</summary>
    const float CoastResolution = 0.6f;
    const float ShadowBlur = 14;
    const float ShadowLength = 60;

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
        Country = name;
        BoxSize = boxSize;
        _name = $"{name} {Size.X:0}";
        _points = ScaleToBox(outline.ToArray());
        _lands = Array.ConvertAll(lands ?? [], ScaleToBox);

        Vector2[] ScaleToBox(Vector2[] points) =>
            Array.ConvertAll(points, point => (point - bounds.Min) * scale);
    }

    /// <summary>Code of the country, or the name of a globe.</summary>
    public string Country { get; }

    /// <summary>Size of the box into which the outline was scaled. The outline touches at least two opposite sides.</summary>
    public Vector2 BoxSize { get; }

    public Vector2 Size { get; }

    /// <summary>Scale of everything that is drawn on and around the land, such as plants. Smaller than 1 on small pictures.</summary>
    public float DetailScale =>
        Math.Clamp(Math.Max(Size.X, Size.Y) / FullDetailSize, MinDetailScale, 1);

    /// <summary>Scale of <see cref="CountryLandscape"/> on this outline.</summary>
    public float LandscapeScale => Math.Max(Size.X, Size.Y) / CountryLandscape.CountrySize;

    /// <summary>Whether everything inside the outline is land, as on a country. A globe also has sea.</summary>
    public bool IsAllLand => _lands is [];

    /// <summary>Whether the country is so narrow that a character stands on an islet beside it.</summary>
    public bool IsNarrow => NarrowCountries.Contains(Country);

    public GroundColours GroundColours => _ground;

    /// <summary>Points of the outline, in canvas units from the lower left corner of the country.</summary>
    public Vector2[] Points => _points;

    public CountryOutline FitIntoBox(Vector2 boxSize) =>
        new(Country, _points, boxSize, _lands, _ground);

    /// <summary>Picture of the country without paint: a thick slab of ground.</summary>
    public Picture GroundPicture =>
        Picture.GetOrMake(
            $"Ground of {_name}",
            Size.X,
            Size.Y,
            drawing =>
            {
                var top = OutlineShape;
                drawing.DrawSide(top, GroundThickness, _ground.Side);
                if (IsAllLand)
                    CountryGround.Draw(drawing, top, _ground, LandscapeScale);
                else
                    drawing.DrawInside(top, () => DrawSea(drawing, top));
            },
            overhang: new(0, 0, 0, GroundThickness)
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
            var slabs = lands.With(lands.Transformed(0, LandThickness));
            drawing.Stroke(slabs, Colour.White.WithAlpha(0.4f), GlobeShallowsWidth);
            drawing.Stroke(slabs, Colour.White, ShoreLineWidth);
            drawing.Fill(slabs, colour.Darker());
            DrawLand(drawing, lands, colour, pattern, BorderWidth);
            for (var i = 0; i < _lands.Length; i++)
                drawing.Fill(
                    MakeOutlineShape([_lands[i]]),
                    Colour.White.WithAlpha(i % LandShades * LandShadeStep)
                );
        });

    /// <summary>Returns the lowest and highest point of the coast at a fraction of the width, or null if there is none.</summary>
    public (float Lower, float Upper)? GetEdgesAt(float xFraction) =>
        FindCoastYsAt(xFraction) is [var lower, .., var upper] ? (lower, upper) : null;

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

    /// <summary>Picture of the soft shadow that the ground casts on what is below it.</summary>
    public Picture ShadowPicture =>
        Picture.GetOrMake(
            $"Shadow of {_name}",
            Size.X,
            Size.Y,
            drawing =>
                drawing.DrawShadow(
                    OutlineShape,
                    Palette.Ink.WithAlpha(0.28f),
                    ShadowBlur,
                    ShadowLength - ShadowBlur
                ),
            overhang: new(ShadowBlur * 2, ShadowBlur, ShadowBlur * 2, ShadowLength + ShadowBlur),
            resolutionScale: CoastResolution
        );

    /// <summary>Picture of two light bands of shallow water, which follow the foot of the land.</summary>
    public Picture CoastPicture =>
        Picture.GetOrMake(
            $"Coast of {_name}",
            Size.X,
            Size.Y,
            drawing =>
            {
                var (foot, scale) = (FootShape, DetailScale);
                drawing.Stroke(foot, Palette.OuterShallows, OuterCoastWidth * scale);
                drawing.Stroke(foot, Palette.InnerShallows, InnerCoastWidth * scale);
            },
            overhang: OuterCoastWidth / 2 + GroundThickness,
            resolutionScale: CoastResolution
        );

    /// <summary>Picture of a white line around the foot of the land. Its inner half is hidden behind the land.</summary>
    public Picture FoamPicture =>
        Picture.GetOrMake(
            $"Foam of {_name}",
            Size.X,
            Size.Y,
            drawing => drawing.Stroke(FootShape, Colour.White.WithAlpha(0.75f), FoamWidth),
            overhang: FoamWidth + GroundThickness,
            resolutionScale: CoastResolution
        );

    /// <summary>The area that the side of the land covers together with its top.</summary>
    Shape FootShape => OutlineShape.With(OutlineShape.Transformed(0, GroundThickness));

    Shape OutlineShape => MakeOutlineShape([_points]);

    Shape MakeOutlineShape(Vector2[][] outlines) =>
        Shape.Polygons(
            outlines.Select(outline =>
                Array.ConvertAll(outline, p => new Vector2(p.X, Size.Y - p.Y))
            )
        );
}
