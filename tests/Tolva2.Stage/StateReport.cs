using Tolva2.Characters;
using Tolva2.Economy;
using Tolva2.Match;
using Tolva2.World;

namespace Tolva2.Stage;

/// <summary>What can be said about the game from outside; each subsystem adds its own lines.</summary>
static class StateReport
{
    static readonly SortedDictionary<string, Func<object?>> Lines = new(StringComparer.Ordinal)
    {
        ["characters"] = () =>
            ServiceController
                .TryGet<CharactersManager>()
                ?.GetAllCharacters()
                .ToDictionary(c => c.Id, c => $"level {c.Level}, {c.CardCount} cards"),
        ["clock"] = () => Clock.UtcNow,
        ["frame"] = () => Clock.Frame,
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
            new
            {
                Country = WorldDataModel.Instance.CurrentCountryCode,
                Percent = WorldDataModel.Instance.CurrentCountryProgressInt,
                Conquered = WorldDataModel.Instance.TotalCountriesConqueredCount,
                Owned = ServiceController
                    .TryGet<WorldSimulationController>()
                    ?.LocalPlayer.Countries.Count,
            },
        ["wallet"] = () =>
            Enum.GetValues<Currency>()
                .Select(type => (type, Balance: CurrenciesController.GetCurrency(type)))
                .Where(entry => entry.Balance != 0)
                .ToDictionary(entry => entry.type, entry => entry.Balance),
    };

    public static void Add(string name, Func<object?> tell) => Lines[name] = tell;

    public static void Write(string file) =>
        File.WriteAllText(
            file,
            Json.Write(Lines.ToDictionary(line => line.Key, line => line.Value()), indented: true)
        );
}
