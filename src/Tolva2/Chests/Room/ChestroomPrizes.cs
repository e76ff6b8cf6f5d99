using Tolva2.Characters;
using Tolva2.Economy;
using Tolva2.Skins;

namespace Tolva2.Chests;

/// <summary>What lies in the chests of the room.</summary>
public static class ChestroomPrizes
{
    /// <summary>
    /// Draws what one visit brings, in the order in which the chests are opened. The best prize is among the first in the first
    /// room of a player, and among the last in all others.
    /// </summary>
    public static List<Reward> Draw(int chests, bool isFirstRoom)
    {
        var economy = ServiceController.Get<EconomyController>()!;
        var config = FeatureManager.Configuration.ChestroomV2.Config;
        var amounts = economy.GetTaps(config.Taps);
        // The last one is only for those who have every skin. A short list begins anew.
        var count = Math.Max(1, amounts.Count - 1);
        var plain = Enumerable.Range(0, chests - 1).Select(i => amounts[i % count]);
        List<Reward> prizes =
        [
            .. plain.Select(amount => new Reward(amount, Heap: HeapOf(amount, amounts))),
        ];
        Dice.Game.Shuffle(prizes);
        if (FindBest(economy, config) is { } best)
            prizes.Insert(
                Dice.Game.Next(ChestroomController.KeysNeededToOpen)
                    + (isFirstRoom ? 0 : chests - ChestroomController.KeysNeededToOpen),
                best
            );
        else
            prizes.Add(new(amounts[^1], Heap: HeapOf(amounts[^1], amounts)));
        return prizes;
    }

    /// <summary>The player is told of it before the first chest is open.</summary>
    public static bool IsBest(Reward prize) => prize.Skin is not null || prize.Amount.IsChest();

    /// <summary>A chest for those who have characters, a skin for all others; nothing where they have every skin.</summary>
    static Reward? FindBest(EconomyController economy, ChestroomV2Config config) =>
        ServiceController.TryGet<CharactersManager>() is { IsEnabled: true }
            ? new(ChestsAdapter.ReplaceUnusable(economy.GetTap(config.CharactersBestPrizeTap)))
        : ServiceController.Get<SkinController>()!.GetRandomSkinByToken(Currency.SKIN_COMMON_TOKEN)
            is { } skin
            ? new(new(Currency.SKIN_COMMON_TOKEN, 1), skin)
        : null;

    static int HeapOf(CurrencyAmount amount, IEnumerable<CurrencyAmount> all) =>
        all.Where(other => other.Currency == amount.Currency && other.Quantity < amount.Quantity)
            .Distinct()
            .Count();
}
