using static Tolva2.Scenery.MonumentPictures;

namespace Tolva2.World;

/// <summary>Famous building, statue or mountain that appears on a country once the player owns it.</summary>
/// <param name="Foot">Place relative to the country's centre, where its flag stands, in world units.</param>
/// <param name="Size">Width and height of the picture at the usual height of the camera, in world units.</param>
sealed record Monument(string CountryCode, Picture Picture, Vector2 Foot, float Size)
{
    static readonly Monument[] All =
    [
        new("us", TorchStatue, new(40, -6), 30),
        new("ca", MapleTree, new(-42, -22), 32),
        new("mx", StepPyramid, new(-16, 13), 23),
        new("pe", Llama, new(-12, 18), 22),
        new("br", HillStatue, new(31, -16), 30),
        new("gb", ClockTower, new(-7, 15), 20),
        new("fr", IronTower, new(-8, -16), 22),
        new("es", Windmill, new(-9, -12), 18),
        new("de", Castle, new(8, 4), 17),
        new("it", LeaningTower, new(6, -10), 15),
        new("gr", Temple, new(4, -8), 9),
        new("se", WoodenHorse, new(-14, -25), 20),
        new("ru", OnionDomes, new(-240, -40), 34),
        new("tr", Balloon, new(17, -6), 22),
        new("eg", Pyramids, new(12, -17), 18),
        new("ml", ClayTowers, new(12, -10), 22),
        new("mg", Baobab, new(-5, -20), 17),
        new("za", TableMountain, new(-15, -18), 22),
        new("kz", Rocket, new(27, -14), 28),
        new("mn", RoundTent, new(-24, -9), 24),
        new("cn", Wall, new(-44, -12), 32),
        new("in", WhiteDome, new(-24, 0), 26),
        new("mm", GoldenPagoda, new(-1, -18), 15),
        new("jp", Volcano, new(-14, -5), 15),
        new("au", Sails, new(40, -14), 32),
    ];

    /// <summary>Returns the monument of a country, or null if it has none.</summary>
    public static Monument? Find(string countryCode) =>
        Array.Find(All, monument => monument.CountryCode == countryCode);
}
