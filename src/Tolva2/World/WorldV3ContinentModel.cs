using Clipper2Lib;
using Tolva2.Sdk;

namespace Tolva2.World;

/// <summary>Countries that are unlocked together.</summary>
public sealed class WorldV3ContinentModel
{
    Bounds? _bounds;

    /// <summary>Saved worlds refer to the continent by it.</summary>
    public required string Id { get; init; }

    public required string TitleTranslationKey { get; init; }

    public required GameplayDecorationsVariantId DecorationsVariant { get; init; }

    public required IReadOnlyList<WorldV3CountryModel> Countries { get; init; }

    public string Title => LocalizationManager.GetTranslation(TitleTranslationKey);

    /// <summary>
    /// Where the continent lies on the map: a box around the centres of its countries, since islands overseas would blur
    /// which continent is next to which.
    /// </summary>
    public Bounds Bounds =>
        _bounds ??= Bounds.Of([.. Countries.Select(country => country.Position)]);

    /// <summary>Its coasts on the map, without the borders between its countries.</summary>
    public IReadOnlyList<Vector2[]> Coastlines => field ??= Union(Countries);

    public override string ToString() => Id;

    /// <summary>Tells each country where it belongs.</summary>
    public void AssignToCountries()
    {
        foreach (var country in Countries)
            country.Continent = this;
    }

    static List<Vector2[]> Union(IEnumerable<WorldV3CountryModel> countries)
    {
        var islands = countries
            .SelectMany(country => country.OutlineIslands)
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

/// <summary>A continent that was just unlocked and still has to be shown, with the figures to show.</summary>
public sealed record WorldV3PendingContinentUnlockModel(
    WorldV3ContinentModel Continent,
    int CurrentCount,
    int TargetCount
);
