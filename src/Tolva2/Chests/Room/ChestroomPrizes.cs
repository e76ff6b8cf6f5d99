using Tolva2.Characters;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Skins;

namespace Tolva2.Chests;

/// <summary>What one visit to the room brings.</summary>
/// <param name="Best">Of them; the player is told of it before the first chest is open.</param>
/// <param name="All">In the order in which chests are opened, whichever these are.</param>
public sealed record ChestroomPrizes(Reward Best, IReadOnlyList<Reward> All)
{
    /// <summary>The best one is among the first in the first room of a player, and among the last in all others.</summary>
    public static ChestroomPrizes Draw(int chestCount, bool isFirstRoom)
    {
        var economy = ServiceController.Get<EconomyController>();
        var config = FeatureManager.Configuration.ChestroomV2.Config;
        var amounts = economy.GetTaps(config.Taps);
        // The last one is only for those who have every skin. A short list begins anew; chance leaves out what is too much.
        var count = Math.Max(1, amounts.Count - 1);
        var plain = Enumerable
            .Range(0, Math.Max(count, chestCount - 1))
            .Select(i => amounts[i % count]);
        List<Reward> prizes =
        [
            .. plain.Select(amount => new Reward(amount, PileSize: GetPileSize(amount))),
        ];
        Dice.Game.Shuffle(prizes);
        prizes.RemoveRange(chestCount - 1, prizes.Count - chestCount + 1);
        var best = PickBestPrize(config);
        var place = best is null
            ? chestCount - 1
            : Dice.Game.Next(ChestroomController.KeysNeededToOpen)
                + (isFirstRoom ? 0 : chestCount - ChestroomController.KeysNeededToOpen);
        best ??= new(amounts[^1], PileSize: GetPileSize(amounts[^1]));
        prizes.Insert(place, best);
        return new(best, prizes);

        int GetPileSize(CurrencyAmount amount) =>
            amounts
                .Where(other =>
                    other.Currency == amount.Currency && other.Quantity < amount.Quantity
                )
                .Distinct()
                .Count();
    }

    /// <summary>A chest for those who have characters, a skin for all others; nothing where they have every skin.</summary>
    static Reward? PickBestPrize(ChestroomV2Config config) =>
        ServiceController.TryGet<CharactersManager>() is { IsEnabled: true }
            ? new(ChestsAdapter.ResolvePrize(config.CharactersBestPrizeTap))
        : ServiceController.Get<SkinController>().GetRandomSkinByToken(Currency.SKIN_COMMON_TOKEN)
            is { } skin
            ? new(new(Currency.SKIN_COMMON_TOKEN, 1), skin)
        : null;
}
