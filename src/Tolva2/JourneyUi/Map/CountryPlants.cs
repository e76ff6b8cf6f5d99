using Tolva2.Geometry;
using Tolva2.Scenery;
using Tolva2.WorldUi;

namespace Tolva2.JourneyUi;

/// <summary>Groups of the plants or rocks that are typical of a country. After a conquest, they grow in a wave from the flag.</summary>
sealed class CountryPlants(MapCountryPlace country) : Visual
{
    const int MaxGroups = 2;

    /// <summary>Radius of the free space around the flag, in world units.</summary>
    const float FlagRadius = 6;
    const float WaveSecondsPerWorldUnit = 0.004f;
    const float MinPlantWidthOnCanvas = 11;

    /// <summary>Scale of a plant over time, in seconds since the wave has reached it.</summary>
    static readonly Curve Growth = new((0.4f, 0), (0.65f, 1.2f), (0.8f, 1));

    readonly Picture? _picture = Grounds.Get(country.CountryModel.Code).PlantPicture;

    /// <summary>How many times larger the plants are than in a match: 1 for countries with a diagonal below 45 units.</summary>
    readonly float _scale = Math.Clamp(country.Shape.MainlandBounds.Size.Length() / 45, 1, 3);
    float _growthStartTime = float.NegativeInfinity;

    /// <summary>Radius of the space that a group needs, in world units.</summary>
    float GroupRadius => 3 * _scale;

    public override Bounds Bounds => country.Shape.Bounds.Moved(Position.XY());

    Vector2[] PlantCentres =>
        field ??= [
            // The distance between two groups is at least a seventh of the mainland's diagonal.
            .. new FreePlaces(country.Shape.Bounds, new Dice(7))
                .Find(country.Shape.MainlandBounds.Size.Length() / 14, HasSpaceForGroup)
                .Take(MaxGroups)
                .SelectMany(group => GroundView.PlantGroup.Select(plant => group + plant * _scale)),
        ];

    /// <summary>Shows the plants, which grow from nothing.</summary>
    public void Grow()
    {
        _growthStartTime = Clock.Time;
        Enabled = true;
    }

    protected override void Draw(DrawList list)
    {
        if (_picture is not { } picture)
            return;
        var fullSize = picture.Size / ArenaScale.CanvasUnitsPerWorldUnit * _scale;
        // From far away, small plants would look like dots.
        if (fullSize.X * list.CanvasUnitsPerWorldUnit < MinPlantWidthOnCanvas)
            return;
        foreach (var centre in PlantCentres)
        {
            var delay = GetDistanceToFlag(centre) * WaveSecondsPerWorldUnit;
            var size = fullSize * Growth.Evaluate(Clock.Time - _growthStartTime - delay);
            var matrix = Matrix4x4.CreateTranslation(Position + centre.WithZ(0));
            list.AddPicture(picture, size, matrix, Tint);
        }
    }

    bool HasSpaceForGroup(Vector2 place) =>
        GetDistanceToFlag(place) > FlagRadius + GroupRadius
        && Enumerable
            .Range(0, 8)
            .All(i => country.Shape.Contains(place + GroupRadius * Maths.Direction(45 * i)));

    float GetDistanceToFlag(Vector2 place) =>
        Vector2.Distance(place, country.CountryModel.Position);
}
