using Clipper2Lib;
using Tolva2.Sdk;

namespace Tolva2.World;

/// <summary>A continent of the world map. Its countries are unlocked together.</summary>
public sealed class WorldV3ContinentModel
{
    Bounds? _bounds;

    /// <summary>Id by which saved worlds refer to the continent. It must not change.</summary>
    public required string Id { get; init; }

    public required string TitleTranslationKey { get; init; }

    public required GameplayDecorationsVariantId DecorationsVariant { get; init; }

    public required IReadOnlyList<WorldV3CountryModel> Countries { get; init; }

    public string Title => LocalizationManager.GetTranslation(TitleTranslationKey);

    /// <summary>
    /// Area of the map around the positions of the continent's countries. It ignores their outlines, because remote islands would
    /// make distant continents look like neighbours.
    /// </summary>
    public Bounds Bounds =>
        _bounds ??= Bounds.Of([.. Countries.Select(country => country.Position)]);

    /// <summary>Outlines of the continent on the map, without the borders between its countries.</summary>
    public IReadOnlyList<Vector2[]> Coastlines => field ??= Union(Countries);

    public override string ToString() => Id;

    /// <summary>Sets the property <see cref="WorldV3CountryModel.Continent"/> of all countries on this continent.</summary>
    public void AssignToCountries()
    {
        foreach (var country in Countries)
            country.Continent = this;
    }

    static List<Vector2[]> Union(IEnumerable<WorldV3CountryModel> countries)
    {
        var islands = countries
            .SelectMany(country => country.IslandOutlines)
            .Select(island => new PathD(island.Select(point => new PointD(point.X, point.Y))));
        return
        [
            .. Clipper
                .Union(new PathsD(islands), FillRule.NonZero)
                .Select(coast =>
                    coast.Select(point => new Vector2((float)point.x, (float)point.y)).ToArray()
                ),
        ];
    }
}

/// <summary>
/// A continent that was just unlocked but not shown on the map yet. The counts say how many countries the player has, and how
/// many were needed.
/// </summary>
public sealed record WorldV3PendingContinentUnlockModel(
    WorldV3ContinentModel Continent,
    int CurrentCount,
    int TargetCount
);
