using Tolva2.Characters;
using Tolva2.Economy;
using Tolva2.Skins;

namespace Tolva2.Chests;

/// <summary>
/// Chooses the kind of chest for a prize. If the game has heroes, chests with coins, gems or a skin become chests with cards for
/// heroes. Otherwise, chests with cards become chests with coins, gems or a skin.
/// </summary>
public static class ChestsAdapter
{
    /// <summary>
    /// Returns the amount with this ID in data/economy.json. The kind of a chest depends on the player's heroes.
    /// </summary>
    public static CurrencyAmount ResolvePrize(string currencyAmountId)
    {
        var prize = ServiceController.Get<EconomyController>().GetTap(currencyAmountId);
        return prize.IsChest()
            ? prize with
            {
                Quantity = (int)ResolvePrize(prize.ChestType),
            }
            : prize;
    }

    internal static ChestType ResolvePrize(ChestType wonChest)
    {
        if (!ServiceController.Get<PowersChestController>().ChestsHoldCards)
            return ToChestWithoutCards(wonChest);
        if (ServiceController.Get<CharactersManager>().CanShowPowers)
            return ToChestWithCards(wonChest);
        // Until the player has a hero, every chest becomes the simplest kind, because the first hero comes from such a chest.
        return wonChest == ChestType.CommonFtue ? wonChest : ChestType.Coins;
    }

    static ChestType ToChestWithCards(ChestType type) =>
        type switch
        {
            ChestType.Coins => ChestType.Common,
            ChestType.Gems => ChestType.Rare,
            ChestType.Skin => ChestType.Legendary,
            _ => type,
        };

    static ChestType ToChestWithoutCards(ChestType type) =>
        type switch
        {
            ChestType.Coins
            or ChestType.Common
            or ChestType.CommonNewChar
            or ChestType.CommonFtue => ChestType.Coins,
            ChestType.Skin
            or ChestType.Legendary
            or ChestType.LegendaryNewChar when HasLockedSpecialSkin => ChestType.Skin,
            _ => ChestType.Gems,
        };

    static bool HasLockedSpecialSkin =>
        ServiceController.Get<SkinController>().IsSkinAvailable(Currency.SKIN_SPECIAL_TOKEN);
}
