using Tolva2.Geometry;
using Tolva2.Scenery;
using Tolva2.Sdk;

namespace Tolva2.World;

/// <summary>A country, with its position and outline on the world map, the outline of its arena, and its neighbours.</summary>
public sealed class WorldV3CountryModel
{
    const float WallDistance = 1;

    Bounds? _bounds;

    /// <summary>Code of two lower-case letters, such as "us". Saved worlds refer to the country by this code.</summary>
    public required string Code { get; init; }

    /// <summary>Name in English. For the player's language, use <see cref="LocalizedName"/>.</summary>
    public required string Name { get; init; }

    /// <summary>Point on the map at which the country's flag and other markers stand.</summary>
    public Vector2 Position { get; init; }

    /// <summary>Colours of the ground while nobody owns the country.</summary>
    public GroundColours Ground => Grounds.Get(Code);

    /// <summary>Size of the country, from 1.76 to 32.75. Larger countries usually have larger arenas.</summary>
    public float BoundsSizeMagnitude { get; init; }

    public float ArenaSizeFactor { get; init; } = 1;

    /// <summary>The countries that can be conquered next from this one, nearest first.</summary>
    public IReadOnlyList<WorldNearestCountryModel> NearestCountries { get; internal set; } = [];

    public WorldV3ContinentModel? Continent { get; internal set; }

    internal SerializedOutline SerializedArenaOutline { get; init; } = SerializedOutline.Empty;

    internal IReadOnlyList<SerializedOutline> SerializedIslandOutlines { get; init; } = [];

    public string NameTranslationKey => $"Countries/{Code}";

    public string LocalizedName =>
        LocalizationManager.GetTranslation(NameTranslationKey) is { Length: > 0 } name
            ? name
            : Name;

    /// <summary>Outline of the arena around the origin. For a match, it is enlarged or reduced.</summary>
    public Vector2[] Points => field ??= CountrySmoother.Smooth(SerializedArenaOutline.Points);

    /// <summary>Outline of the walls around the arena, a little outside of <see cref="Points"/>.</summary>
    public Vector2[] CollisionPoints => CountrySmoother.Expand(Points, WallDistance);

    /// <summary>Outlines of the country's islands and other separate pieces of land on the map, the largest first.</summary>
    public IReadOnlyList<Vector2[]> IslandOutlines =>
        field ??= [.. SerializedIslandOutlines.Select(island => island.Points)];

    /// <summary>Area of the map that contains all land of the country.</summary>
    public Bounds Bounds => _bounds ??= Bounds.Of([.. IslandOutlines.SelectMany(island => island)]);

    public Picture? Flag => Flags.GetFlag(Code);

    /// <summary>Whether the other country lies completely inside this one.</summary>
    public bool Surrounds(WorldV3CountryModel other) =>
        other != this
        && Bounds.Contains(other.Bounds.Min)
        && Bounds.Contains(other.Bounds.Max)
        && IslandOutlines.Any(island =>
            Array.TrueForAll(other.IslandOutlines[0], point =>
                MeshUtils.IsPointInside(point, island)
            )
        );

    public override string ToString() => Name;
}

/// <summary>A neighbour of a country, with the distance between them.</summary>
/// <param name="Distance">Distance on the map from the centre of the country to the border of this neighbour.</param>
public sealed record WorldNearestCountryModel(WorldV3CountryModel CountryModel, float Distance);
