using Clipper2Lib;
using Tolva2.Geometry;
using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.Screens;

/// <summary>
/// Makes an island with the countries of a continent, none of which is conquered yet. The character stands on the largest country.
/// The other large countries have flags or monuments.
/// </summary>
sealed class ContinentIsland
{
    static readonly Vector2 PictureSize = new(1080, 840);

    /// <summary>Continents are scaled to fit into this size.</summary>
    static readonly Vector2 MaxLandSize = new(1000, 740);

    /// <summary>Space around the picture for the foam.</summary>
    const float Overhang = 100;

    /// <summary>Height of the island's middle above the middle of the stage.</summary>
    const float IslandY = -20;

    /// <summary>Height of land on the island, as a fraction of its height on the map, because it is seen at an angle.</summary>
    const float Tilt = 0.8f;

    const float BorderWidth = 3;
    const float BeachWidth = 12;
    const float MinPointDistance = 3;

    /// <summary>Bays that are smaller than this have no beach of their own.</summary>
    const float MinBeachPointDistance = 14;

    const float PedestalSize = 185;

    /// <summary>Height of the pedestal's middle above the place on which it stands, as a fraction of its size.</summary>
    const float PedestalFoot = 0.42f;

    static readonly Vector2 CharacterSize = new(200, 265);

    static readonly Vector2 FlagSize = new(135, 125);
    const int MaxFlags = 4;

    /// <summary>Smallest and largest width of a monument.</summary>
    static readonly RandomRange MonumentSizes = (70, 120);

    /// <summary>
    /// Area of the map that shows Europe. With Iceland and all of Russia, the other countries would be too small.
    /// </summary>
    static readonly Vector2[] ShownPartOfEurope =
    [
        new(-96, 0),
        new(125, 0),
        new(132, 175),
        new(155, 205),
        new(145, 255),
        new(162, 300),
        new(135, 365),
        new(-96, 365),
    ];

    readonly WorldV3ContinentModel _continent;
    readonly Vector2[][] _coasts;
    readonly Vector2 _mapCentre;
    readonly float _scale;

    /// <summary>Areas of everything that stands on the island. Nothing else may cover them.</summary>
    readonly List<Rect> _occupied = [];

    ContinentIsland(WorldV3ContinentModel continent)
    {
        _continent = continent;
        var coasts = GetShownCoasts(continent);
        var bounds = Bounds.Of([.. coasts.SelectMany(coast => coast)]);
        _mapCentre = bounds.Centre;
        _scale = Math.Min(MaxLandSize.X / bounds.Size.X, MaxLandSize.Y / (bounds.Size.Y * Tilt));
        _coasts = coasts.Select(MapToPicture).SimplifyOutlines(MinPointDistance);
    }

    public static VictoryGround Make(WorldV3ContinentModel continent) =>
        new ContinentIsland(continent).Make();

    VictoryGround Make()
    {
        var countries = _continent
            .Countries.Where(country => IsOnLand(MapToPicture(country.Position)))
            .OrderByDescending(country => country.BoundsSizeMagnitude)
            .ToArray();
        var pedestal = MapToPicture(countries[0].Position);
        TryOccupy(pedestal, CharacterSize);
        var flags = PickFlags(countries);
        var monuments = PickMonuments(countries);
        var ground = Picture.GetOrMake(
            $"Open {_continent.Id}",
            PictureSize.X,
            PictureSize.Y,
            Draw,
            overhang: Overhang
        );
        return new(
            new(ground, monuments),
            IslandY,
            PictureToIsland(pedestal) + new Vector2(0, IslandY + PedestalFoot * PedestalSize),
            PedestalSize
        )
        {
            PlantedFlags = flags,
        };
    }

    /// <summary>Returns the coasts of the continent without remote islands and, in Europe, without the east of Russia.</summary>
    static Vector2[][] GetShownCoasts(WorldV3ContinentModel continent)
    {
        var coasts = continent
            .Coastlines.Where(coast => Array.Exists(coast, continent.Bounds.Contains))
            .ToArray();
        return continent.Id == "europe"
            ? [.. TolvaClipper.ClipAll(coasts, [ShownPartOfEurope], ClipType.Intersection)]
            : coasts;
    }

    /// <summary>Picks the largest countries whose flags have room, and sorts them from north to south.</summary>
    (string CountryCode, Vector2 Foot)[] PickFlags(WorldV3CountryModel[] countries) =>
        [
            .. countries
                .Where(country =>
                    TryOccupy(
                        MapToPicture(country.Position) + new Vector2(FlagSize.X / 2, 0),
                        FlagSize
                    )
                )
                .Take(MaxFlags)
                .OrderByDescending(country => country.Position.Y)
                .Select(country => (country.Code, PictureToIsland(MapToPicture(country.Position)))),
        ];

    /// <summary>Picks the monuments that have room, and sorts them from north to south.</summary>
    (Picture Picture, Vector2 Foot, float Scale)[] PickMonuments(WorldV3CountryModel[] countries)
    {
        var monuments = new List<(Picture Picture, Vector2 Foot, float Scale)>();
        foreach (var country in countries)
        {
            if (Monument.Find(country.Code) is not { } monument)
                continue;
            var foot = MapToPicture(country.Position + monument.Foot);
            var size = Math.Clamp(monument.Size * _scale, MonumentSizes.From, MonumentSizes.To);
            if (TryOccupy(foot, new(size)))
                monuments.Add(
                    (monument.Picture, PictureToIsland(foot), size / monument.Picture.Size.X)
                );
        }
        return [.. monuments.OrderByDescending(monument => monument.Foot.Y)];
    }

    /// <summary>Reserves room for something that stands here on the picture. Returns false if there is none.</summary>
    bool TryOccupy(Vector2 foot, Vector2 size)
    {
        var area = new Rect(foot.X - size.X / 2, foot.Y - size.Y, size.X, size.Y);
        if (area.X < 0 || area.Right > PictureSize.X || _occupied.Exists(area.Overlaps))
            return false;
        _occupied.Add(area);
        return true;
    }

    void Draw(DrawingContext drawing)
    {
        var land = Shape.Polygons(_coasts);
        var beach = Shape.Polygons(_coasts.SimplifyOutlines(MinBeachPointDistance));
        var countries = _continent.Countries.Select(country =>
            (
                country.Ground,
                Outlines: country
                    .IslandOutlines.Select(MapToPicture)
                    .SimplifyOutlines(MinPointDistance)
            )
        );
        IslandGround.Draw(
            drawing,
            beach.With(beach.Stroked(2 * BeachWidth)),
            GroundColours.Sand,
            Grounds.Meadow.Side,
            _ =>
            {
                drawing.DrawInside(land, () =>
                {
                    foreach (var (ground, outlines) in countries)
                        DrawCountry(drawing, Shape.Polygons(outlines), ground);
                });
                drawing.Stroke(land, Colour.White, BorderWidth * 2);
            }
        );
    }

    static void DrawCountry(DrawingContext drawing, Shape country, GroundColours ground)
    {
        // The blue marks of snowy ground would make the land look like water.
        var colour =
            ground.Top.B > ground.Top.G
                ? ground.Top
                : ground.SecondTop.Mix(ground.MarkColour, 0.6f);
        drawing.Fill(country, colour);
        drawing.Stroke(country, Colour.White.WithAlpha(0.8f), BorderWidth);
    }

    bool IsOnLand(Vector2 picturePlace) =>
        Array.Exists(_coasts, coast => MeshUtils.IsPointInside(picturePlace, coast));

    Vector2[] MapToPicture(Vector2[] outline) => Array.ConvertAll(outline, MapToPicture);

    Vector2 MapToPicture(Vector2 mapPlace) =>
        PictureSize / 2 + (mapPlace - _mapCentre) * new Vector2(1, -Tilt) * _scale;

    /// <summary>Returns a place relative to the middle of the island. There, y points up.</summary>
    static Vector2 PictureToIsland(Vector2 picturePlace) =>
        (picturePlace - PictureSize / 2) * new Vector2(1, -1);
}
