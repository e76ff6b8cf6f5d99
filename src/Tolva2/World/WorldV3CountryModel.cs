using Tolva2.Geometry;
using Tolva2.Sdk;

namespace Tolva2.World;

/// <summary>A country: its place on the map, the arena in which it is played for, and who lies next to it.</summary>
public sealed class WorldV3CountryModel
{
    const float WallDistance = 1;

    Bounds? _bounds;

    /// <summary>Two small letters. Saved worlds refer to the country by them.</summary>
    public required string Code { get; init; }

    /// <summary>The name in English.</summary>
    public required string Name { get; init; }

    /// <summary>Where what belongs to the country stands on the map.</summary>
    public Vector2 Position { get; init; }

    /// <summary>How large the country is among all, from 1.76 to 32.75.</summary>
    public float BoundsSizeMagnitude { get; init; }

    public float NormalizeMultiplier { get; init; } = 1;

    /// <summary>The other countries that can be reached from this one, nearest first.</summary>
    public IReadOnlyList<WorldNearestCountryModel> NearestCountries { get; internal set; } = [];

    public WorldV3ContinentModel? Continent { get; internal set; }

    internal SerializedOutline SerializedArenaOutline { get; init; } = SerializedOutline.Empty;

    internal IReadOnlyList<SerializedOutline> SerializedOutlineIslands { get; init; } = [];

    /// <summary>The term of its name, for labels that follow the language.</summary>
    public string NameTranslationKey => $"Countries/{Code}";

    public string LocalizedName =>
        LocalizationManager.GetTranslation(NameTranslationKey) is { Length: > 0 } name
            ? name
            : Name;

    /// <summary>The outline of the arena around the origin, before the level size scales it.</summary>
    public Vector2[] Points => field ??= CountrySmoother.Smooth(SerializedArenaOutline.Points);

    /// <summary>The inner side of the arena's walls.</summary>
    public Vector2[] CollisionPoints => CountrySmoother.Expand(Points, WallDistance);

    /// <summary>The arena as a surface; its corners are the points of the outline, in order.</summary>
    public Mesh SmoothMesh => field ??= CountrySmoother.ToMesh(Points);

    /// <summary>The lands of the country on the map, the largest first.</summary>
    public IReadOnlyList<Vector2[]> OutlineIslands =>
        field ??= [.. SerializedOutlineIslands.Select(island => island.Points)];

    /// <summary>Around all its lands on the map.</summary>
    public Bounds Bounds => _bounds ??= Bounds.Of([.. OutlineIslands.SelectMany(island => island)]);

    public Picture? Flag => Flags.GetFlag(Code);

    /// <summary>Whether the other country lies wholly inside this one.</summary>
    public bool Surrounds(WorldV3CountryModel other) =>
        other != this
        && Bounds.Contains(other.Bounds.Min)
        && Bounds.Contains(other.Bounds.Max)
        && OutlineIslands.Any(island =>
            Array.TrueForAll(other.OutlineIslands[0], point =>
                MeshUtils.IsPointInside(point, island)
            )
        );

    public override string ToString() => Name;
}

/// <summary>A country that can be reached from another.</summary>
/// <param name="Distance">From the centre of the other country to this one's border, on the map.</param>
public sealed record WorldNearestCountryModel(WorldV3CountryModel CountryModel, float Distance);
