using Clipper2Lib;

namespace Tolva2.Atlas;

/// <summary>Finds out which land on the map belongs to which country of the game.</summary>
static class Owners
{
    public const string NoOwner = "";

    const string AntarcticaIsoNumber = "010";

    /// <summary>
    /// Places, as longitude and latitude, whose country is another one in the map file than for the United Nations.
    /// </summary>
    static readonly (PointD Place, string Country)[] Corrections =
    [
        (new(45, 9.7), "so"),
        (new(34.3, 45.3), "ua"),
    ];

    /// <summary>
    /// Returns the coasts of each country, as numbers of border lines. Other land is under <see cref="NoOwner"/>.
    /// </summary>
    public static ILookup<string, int[]> AssignCoasts(
        TopoJsonMap world,
        IReadOnlyDictionary<string, string> countriesByNumber
    ) =>
        (
            from territory in world.Territories
            where territory.IsoNumber != AntarcticaIsoNumber
            from coast in territory.Coasts
            let owner = GetCorrectedOwner(TopoJsonMap.JoinLines(coast, world.BorderLines))
                ?? countriesByNumber.GetValueOrDefault(territory.IsoNumber ?? "", NoOwner)
            select (Owner: owner, Coast: coast)
        ).ToLookup(land => land.Owner, land => land.Coast);

    static string? GetCorrectedOwner(PathD land) =>
        Corrections.FirstOrDefault(correction => land.ContainsPoint(correction.Place)).Country;
}
