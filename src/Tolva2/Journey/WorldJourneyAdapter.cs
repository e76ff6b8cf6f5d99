namespace Tolva2.Journey;

/// <summary>Answers for the map or for the journey, whichever is played.</summary>
[StandIn("the map and the journey")]
public sealed class WorldJourneyAdapter : IService
{
    /// <summary>The name of the country that the match is played in.</summary>
    public string? PlayingCountryName => null;

    public int CurrentCountryGamesStarted => 0;

    public int TotalCountriesConqueredCount => 0;

    public bool IsRoundArena => false;

    public int CurrentCountryProgress => 0;

    /// <summary>The country whose outline is the arena.</summary>
    public static string PlayingCode { get; set; } = "fr";

    World.CountryStandIn? _country;

    public World.CountryStandIn? GetPlayingCountry() => _country ??= Read(PlayingCode);

    public void OnGameStart() { }

    static World.CountryStandIn Read(string code)
    {
        var all = Newtonsoft.Json.Linq.JObject.Parse(
            File.ReadAllText(DataFiles.PathOf("countries.json"))
        );
        var found = all["countries"]!.First(country => (string?)country["code"] == code);
        return new(
            code,
            Points((string)found["corners"]!, 1),
            Points((string)found["corners"]!, 1.012f),
            (float)found["boundsSizeMagnitude"]!,
            1
        );
    }

    static Vector2[] Points(string corners, float scale) =>
        [
            .. corners
                .Split(' ')
                .Select(pair => pair.Split(','))
                .Select(pair => new Vector2(float.Parse(pair[0]), float.Parse(pair[1])) * scale),
        ];

    public void OnServiceInitialize() { }
}
