using Tolva2.Characters;
using Tolva2.Economy;

namespace Tolva2.Chests;

/// <summary>Turns a chest of coins, gems or skins into one with cards for those who have characters, and back.</summary>
public static class ChestsAdapter
{
    static readonly Dictionary<string, string> WithPowers = new()
    {
        ["chest_01"] = "chest_common",
        ["chest_02"] = "chest_rare",
        ["chest_03"] = "chest_legendary",
    };

    static readonly Dictionary<string, string> WithoutPowers = new()
    {
        ["chest_common"] = "chest_01",
        ["chest_rare"] = "chest_02",
        ["chest_epic"] = "chest_02",
        ["chest_legendary"] = "chest_03",
    };

    static bool ShouldOfferPowersChest =>
        ServiceController.TryGet<CharactersManager>() is { CanShowPowers: true };

    /// <summary>The identifier to give in the place of this one, which stays as it is where it names no such chest.</summary>
    public static string SanitizeChestReward(string reward) =>
        (ShouldOfferPowersChest ? WithPowers : WithoutPowers).GetValueOrDefault(reward, reward);

    /// <summary>The chest of coins, gems or a skin that is as good as one of cards.</summary>
    public static ChestType WithoutCards(ChestType type) =>
        type switch
        {
            <= ChestType.Skin => type,
            ChestType.Common or ChestType.CommonNewChar or ChestType.CommonFtue => ChestType.Coins,
            ChestType.Legendary or ChestType.LegendaryNewChar => ChestType.Skin,
            _ => ChestType.Gems,
        };

    /// <summary>
    /// Chests of characters are of no use until the player has found one, in the first chest or any of the plain ones; until
    /// then there is something else in their place.
    /// </summary>
    public static CurrencyAmount ReplaceUnusable(CurrencyAmount prize) =>
        prize.IsChest() && !CanOpen(prize.ChestType)
            ? ServiceController
                .Get<PowersChestController>()
                .GetChestFallbackCurrency(prize.ChestType)
            : prize;

    static bool CanOpen(ChestType type) =>
        type is ChestType.Coins or ChestType.Gems or ChestType.Skin or ChestType.CommonFtue
        || ServiceController.TryGet<CharactersManager>()
            is not { IsEnabled: true, CanShowPowers: false };
}
