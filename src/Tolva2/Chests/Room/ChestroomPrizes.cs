using Tolva2.Characters;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Skins;

namespace Tolva2.Chests;

/// <summary>The prizes for one visit to the chest room.</summary>
/// <param name="Best">The main prize, which is also in All. The player sees it before opening a chest.</param>
/// <param name="All">The prizes in the order in which the player gets them, whichever chests the player opens.</param>
public sealed record ChestroomPrizes(Reward Best, IReadOnlyList<Reward> All)
{
    /// <summary>
    /// Picks the prizes at random. The main prize is among the first three on the first visit, and later among the last three.
    /// </summary>
    public static ChestroomPrizes Draw(int chestCount, bool isFirstRoom)
    {
        var economy = ServiceController.Get<EconomyController>();
        var config = FeatureManager.Configuration.ChestroomV2.Config;
        var amounts = economy.GetTaps(config.Taps);
        // The last amount is left out, because it is the main prize of players who have all skins. If there are too few other
        // amounts, they are repeated. If there are too many, some are removed at random.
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
        var bestIndex = best is null
            ? chestCount - 1
            : Dice.Game.Next(ChestroomController.KeysNeededToOpen)
                + (isFirstRoom ? 0 : chestCount - ChestroomController.KeysNeededToOpen);
        best ??= new(amounts[^1], PileSize: GetPileSize(amounts[^1]));
        prizes.Insert(bestIndex, best);
        return new(best, prizes);

        int GetPileSize(CurrencyAmount amount) =>
            amounts
                .Where(other =>
                    other.Currency == amount.Currency && other.Quantity < amount.Quantity
                )
                .Distinct()
                .Count();
    }

    /// <summary>Returns a chest as the main prize or, if heroes are disabled, a skin. Null if the player has all skins.</summary>
    static Reward? PickBestPrize(ChestroomV2Config config) =>
        ServiceController.Get<CharactersManager>().IsEnabled
            ? new(ChestsAdapter.ResolvePrize(config.CharactersBestPrizeTap))
        : ServiceController.Get<SkinController>().GetRandomSkinByToken(Currency.SKIN_COMMON_TOKEN)
            is { } skin
            ? new(new(Currency.SKIN_COMMON_TOKEN, 1), skin)
        : null;
}
