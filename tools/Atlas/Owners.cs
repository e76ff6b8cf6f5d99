using Clipper2Lib;

namespace Tolva2.Atlas;

/// <summary>Says which land belongs to which country.</summary>
static class Owners
{
    public const string Nobody = "";

    const string Antarctica = "010";

    /// <summary>Places whose land the file counts elsewhere than the United Nations do, as longitude and latitude.</summary>
    static readonly (PointD Place, string Country)[] Corrections =
    [
        (new(45, 9.7), "so"),
        (new(34.3, 45.3), "ua"),
    ];

    /// <summary>The coasts of each country, and of all the rest together.</summary>
    public static ILookup<string, int[]> Assign(
        Topology world,
        IReadOnlyDictionary<string, string> countriesByNumber
    ) =>
        (
            from territory in world.Territories
            where territory.IsoNumber != Antarctica
            from coast in territory.Coasts
            let owner = Correct(Topology.Join(coast, world.Lines))
                ?? countriesByNumber.GetValueOrDefault(territory.IsoNumber ?? "", Nobody)
            select (Owner: owner, Coast: coast)
        ).ToLookup(land => land.Owner, land => land.Coast);

    static string? Correct(PathD land) =>
        Corrections.FirstOrDefault(correction => land.Surrounds(correction.Place)).Country;
}
