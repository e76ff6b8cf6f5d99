using Tolva2.Characters;
using Tolva2.Economy;
using Tolva2.Skins;

namespace Tolva2.Chests;

/// <summary>
/// Says which chest opens for a prize. Chests of coins, gems or a skin are those without characters; with them, there are such with
/// cards, and each kind has one that is as good among the other.
/// </summary>
public static class ChestsAdapter
{
    /// <summary>What the economy calls this, as it is shown, paid and opened.</summary>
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
        if (ServiceController.TryGet<PowersChestController>() is not { ChestsHoldCards: true })
            return ToChestWithoutCards(wonChest);
        if (ServiceController.Get<CharactersManager>().CanShowPowers)
            return ToChestWithCards(wonChest);
        // The one with the first character is a common one, whatever it was won for.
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
