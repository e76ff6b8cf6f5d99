using Tolva2.Characters;
using Tolva2.Economy;
using Tolva2.Journey;
using Tolva2.Match;

namespace Tolva2.Stage;

/// <summary>Writes the state of the game to a JSON file. Other classes can add entries.</summary>
static class GameStateReport
{
    static readonly SortedDictionary<string, Func<object?>> Lines = new(StringComparer.Ordinal)
    {
        ["characters"] = () =>
            ServiceController
                .TryGet<CharactersManager>()
                ?.GetAllCharacters()
                .ToDictionary(c => c.Id, c => $"level {c.Level}, {c.CardCount} cards"),
        ["clock"] = () => Clock.UtcNow,
        ["frame"] = () => Clock.FrameNumber,
        ["players"] = () =>
            ServiceController
                .TryGet<ZoneManager>()
                ?.Players.Select(player => new
                {
                    player.PlayerName,
                    player.ZonePercent,
                    Place = $"{player.Position.XY():0}",
                    player.IsDead,
                }),
        ["world"] = () =>
            ServiceController.TryGet<WorldJourneyAdapter>() is { } world
                ? new
                {
                    Country = world.CurrentPlayerPlayingCountry?.Code,
                    Percent = world.ProgressInt,
                    Conquered = world.TotalCountriesConqueredCount,
                    Owned = world.OwnedCountryCount,
                }
                : null,
        ["wallet"] = () =>
            Enum.GetValues<Currency>()
                .Select(type => (type, Balance: CurrenciesController.GetCurrency(type)))
                .Where(entry => entry.Balance != 0)
                .ToDictionary(entry => entry.type, entry => entry.Balance),
    };

    public static void Add(string name, Func<object?> getValue) => Lines[name] = getValue;

    public static void Write(string file) =>
        File.WriteAllText(
            file,
            Json.Serialize(
                Lines.ToDictionary(line => line.Key, line => line.Value()),
                indented: true
            )
        );
}
