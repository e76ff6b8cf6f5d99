using Tolva2.Geometry;
using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>
/// A whale, boats and islets around a country, where the country leaves room in its box. So narrow countries do not lie in an empty
/// sea.
/// </summary>
sealed class SeaLifeView : Element
{
    /// <summary>Width of the country's box at which everything has its full size, in canvas units.</summary>
    const float FullSizeWidth = 1500;
    const float MinScale = 0.6f;

    /// <summary>Distance between the places that are tried, in canvas units.</summary>
    const float TriedSpacing = 70;

    /// <summary>Radius of the area in which a thing is alone, as a multiple of half its width.</summary>
    const float FreeRadius = 1.2f;

    /// <summary>Space between a thing and the percentage of the country. Boats drift, and 100% is wider than 10%.</summary>
    const float SpaceAroundPercentage = 45;

    const float SecondsPerBreath = 6;

    /// <summary>Part of each breath in which the whale blows water.</summary>
    const float SpoutShare = 0.3f;

    /// <summary>Foot of the fountain and its size, as fractions of the whale's width from its lower left corner.</summary>
    static readonly Vector2 SpoutFoot = new(0.36f, 0.42f);
    const float SpoutWidth = 0.42f;

    /// <summary>Things with their widths. If the country leaves little room, only the first ones are there.</summary>
    static readonly Thing[] Things =
    [
        new(CoastPictures.Whale, 250, BlowsWater: true),
        new(FestivePictures.Boat(Palette.Danger), 190),
        new(FestivePictures.Boat(Palette.Gold), 140),
        new(CoastPictures.Islet, 240, DecorationPictures.Palm()),
    ];

    readonly CountryView _country;

    /// <summary>Where each of the things is, measured from the lower left corner, or null if it has no room.</summary>
    readonly Vector2?[] _places = new Vector2?[Things.Length];

    bool _isPlaced;

    public SeaLifeView(CountryView country)
        : base("Sea Life")
    {
        _country = country;
        FillParent();
    }

    /// <summary>Part of the width in which things can be, from the left edge. Texts may cover the rest.</summary>
    public float FreeWidthFraction { get; set; } = 1;

    float Scale => Math.Clamp(Width / FullSizeWidth, MinScale, 1);

    /// <summary>Moves everything to where the country leaves room. Call this when it shows another country.</summary>
    public void PlaceAroundCountry() => _isPlaced = false;

    protected override void OnResized() => _isPlaced = false;

    protected override void OnUpdate()
    {
        // Not before, because the country may adapt to a new window only after this element.
        if (_isPlaced)
            return;
        _isPlaced = true;
        var percentages = _country.GetIndicatorAreas();
        var sea = new Rect(0, 0, Width * FreeWidthFraction, Height);
        var places = new FreePlaces(new(Vector2.Zero, sea.Size), new(3));
        for (var i = 0; i < Things.Length; i++)
        {
            var radius = Things[i].Width * Scale / 2;
            _places[i] = places
                .Find(TriedSpacing, FreeRadius * radius, place => HasRoom(place, radius))
                .Select(place => (Vector2?)place)
                .FirstOrDefault();
        }

        bool HasRoom(Vector2 place, float radius) =>
            sea.Shrunk(radius).Contains(place)
            && _country.HasSeaAround(place, radius)
            && !Array.Exists(percentages, area =>
                area.Shrunk(-radius - SpaceAroundPercentage).Contains(place)
            );
    }

    protected override void Draw(Painter painter)
    {
        for (var i = 0; i < Things.Length; i++)
            if (_places[i] is { } place)
                DrawThing(painter, Things[i], new Vector2(LocalArea.X, LocalArea.Y) + place, i);
    }

    void DrawThing(Painter painter, in Thing thing, Vector2 centre, float timeOffset)
    {
        var width = thing.Width * Scale;
        if (thing.Plant is null)
            centre += Scale * ToyBoatsView.GetDrift(Clock.UnscaledTime + timeOffset);
        var height = width * thing.Picture.Size.Y / thing.Picture.Size.X;
        var area = Rect.Around(centre, new(width, height));
        if (thing.BlowsWater)
            DrawSpout(painter, area);
        painter.Add(thing.Picture, area, Colour.White);
        if (thing.Plant is not { } plant)
            return;
        var size = plant.Size * Scale;
        painter.Add(plant, new(centre.X - size.X / 2, centre.Y, size.X, size.Y), Colour.White);
    }

    static void DrawSpout(Painter painter, Rect whale)
    {
        var progress = Clock.UnscaledTime / SecondsPerBreath % 1 / SpoutShare;
        if (progress >= 1)
            return;
        var strength = MathF.Sin(progress * MathF.PI);
        var spout = CoastPictures.Spout;
        var size = spout.Size * (SpoutWidth * whale.Width / spout.Size.X);
        painter.Add(
            spout,
            new(
                whale.X + SpoutFoot.X * whale.Width - size.X / 2,
                whale.Y + SpoutFoot.Y * whale.Width,
                size.X,
                size.Y * strength
            ),
            Colour.White.WithAlpha(Math.Min(1, 2 * strength))
        );
    }

    readonly record struct Thing(
        Picture Picture,
        float Width,
        Picture? Plant = null,
        bool BlowsWater = false
    );
}
