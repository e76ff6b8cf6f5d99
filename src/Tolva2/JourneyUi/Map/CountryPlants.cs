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

    /// <summary>Scale of a plant over time, in seconds since the wave has reached it.</summary>
    static readonly Curve Growth = new((0.4f, 0), (0.65f, 1.2f), (0.8f, 1));

    readonly Picture? _picture = Grounds.Get(country.CountryModel.Code).PlantPicture;

    /// <summary>How many times larger the plants are than in a match.</summary>
    readonly float _scale = Math.Clamp(country.Shape.MainlandBounds.Size.Length() / 45, 1, 3);
    float _growthStartTime = float.NegativeInfinity;

    public override Bounds Bounds => country.Shape.Bounds.Moved(Position.XY());

    Vector2[] PlantCentres =>
        field ??= [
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
        // From far away, small plants would look like dots.
        if (_picture is not { } picture || _scale * list.CanvasUnitsPerWorldUnit < 4.3f)
            return;
        foreach (var centre in PlantCentres)
        {
            var delay = GetDistanceToFlag(centre) * WaveSecondsPerWorldUnit;
            var scale = _scale * Growth.Evaluate(Clock.Time - _growthStartTime - delay);
            var size = picture.Size / ArenaScale.CanvasUnitsPerWorldUnit * scale;
            var matrix = Matrix4x4.CreateTranslation(Position + centre.WithZ(0));
            list.AddPicture(picture, size, matrix, Tint);
        }
    }

    bool HasSpaceForGroup(Vector2 place) =>
        GetDistanceToFlag(place) > FlagRadius + 3 * _scale
        && Enumerable
            .Range(0, 8)
            .All(i => country.Shape.Contains(place + 3 * _scale * Maths.Direction(45 * i)));

    float GetDistanceToFlag(Vector2 place) =>
        Vector2.Distance(place, country.CountryModel.Position);
}
