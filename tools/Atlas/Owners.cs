using Clipper2Lib;

namespace Tolva2.Atlas;

/// <summary>Says which land belongs to which country.</summary>
static class Owners
{
    public const string NoOwner = "";

    const string AntarcticaIsoNumber = "010";

    /// <summary>Places whose land the file counts elsewhere than the United Nations do, as longitude and latitude.</summary>
    static readonly (PointD Place, string Country)[] Corrections =
    [
        (new(45, 9.7), "so"),
        (new(34.3, 45.3), "ua"),
    ];

    /// <summary>The coasts of each country, and of all the rest together.</summary>
    public static ILookup<string, int[]> Assign(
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
