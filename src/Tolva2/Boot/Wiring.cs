using Tolva2.Characters;
using Tolva2.Economy;
using Tolva2.Journey;
using Tolva2.Match;
using Tolva2.Skins;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.Boot;

/// <summary>What folders ask of later ones, which they do not know: here each question finds who answers it.</summary>
static class Wiring
{
    /// <summary>Before the first scene.</summary>
    public static void Connect()
    {
        EconomyController.OtherUses = CharactersConfiguration.GetSinkIds;
        EconomyFormulaHelper.Ask = FindVariable;
        UIController.Views = static () => UIConfiguration.Views;
        UIController.IsInGame = static () => IGameModeController.Current is { IsInGame: true };
        UIController.GoHome = GameFlowController.GoHome;
    }

    static double? FindVariable(string name) =>
        name switch
        {
            "countryOwned" => Find<WorldJourneyAdapter>()?.OwnedCountryCount ?? 0,
            "totalUpgradesDone" => Find<WorldEconomyController>()?.TotalUpgradesDone ?? 0,
            "hourly" => Find<WorldEconomyController>()?.GetTotalYieldPerHour().Quantity ?? 0,
            "killCount" => IGameModeController.Current?.MainPlayer?.KillCount ?? 0,
            "serialKillCount" => IGameModeController.Current?.MainPlayer?.SerialKillCount ?? 0,
            "commonSkinsUnlocked" => CountSkins(SkinShopCategories.Common),
            "rareSkinsUnlocked" => CountSkins(SkinShopCategories.Rare),
            "epicSkinsUnlocked" => CountSkins(SkinShopCategories.Epic),
            "specialSkinsUnlocked" => CountSkins(SkinShopCategories.Special),
            _ => null,
        };

    static int CountSkins(SkinShopCategories category) =>
        Find<SkinController>()?.UnlockedSkinCount(category) ?? 0;

    static T? Find<T>()
        where T : class => ServiceController.TryGet<T>();
}
