using Tolva2.Economy;
using Tolva2.World;

namespace Tolva2.Stage;

/// <summary>Adds the player's progress and the opponents on the world map to the <see cref="GameStateReport"/>.</summary>
static class PlayerProgressReport
{
    public static void Register() => GameStateReport.Add("progress", GetPlayerProgress);

    static object? GetPlayerProgress()
    {
        if (ServiceController.TryGet<WorldSimulationController>() is not { } world)
            return null;
        var data = WorldDataModel.Instance;
        return new
        {
            country = data.CurrentCountryCode,
            filled = data.CurrentCountryProgressInt,
            completed = data.IsInWorldCompletedMode,
            coins = CurrenciesController.GetCurrency(Currency.CO),
            gems = CurrenciesController.GetCurrency(Currency.GE),
            players = world.AllPlayers.Select(player => new
            {
                name = player.PlayerName,
                shields = player.Shields,
                countries = string.Join(' ', player.Countries.Select(country => country.Code)),
            }),
        };
    }
}
