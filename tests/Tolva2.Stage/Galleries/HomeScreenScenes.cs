using Tolva2.Boot;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.World;

namespace Tolva2.Stage;

/// <summary>Scenes that start the game for a player who already has some coins, gems and land.</summary>
static class HomeScreenScenes
{
    public static void Register()
    {
        Scenes.Register("HomeScreen", () => LaunchGameInCountry("fr", 62));
        Scenes.Register("HomeScreenWithFullCountry", () => LaunchGameInCountry("it", 100));
        Scenes.Register("NotEnoughCoins", () =>
        {
            LaunchGameInCountry("fr", 62);
            DelayedCall.After(2, () =>
                ServiceController
                    .Get<NotEnoughPopUpController>()
                    .Show(Currency.CO, 900, Placement.upgrade)
            );
        });
    }

    static void LaunchGameInCountry(string countryCode, int countryPercent)
    {
        CurrenciesController.SetCurrency(Currency.CO, 2400);
        CurrenciesController.SetCurrency(Currency.GE, 85);
        TolvaStorage.SetString(SkinController.CurrentSkin, "FOX");
        var world = WorldDataModel.Instance;
        (world.CurrentCountryCode, world.CurrentCountryProgressInt) = (countryCode, countryPercent);
        DelayedCall.NextFrame(GameScenes.LaunchGame);
    }
}
