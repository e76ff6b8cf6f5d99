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
    public static ChestroomPrizes Draw(int chests, bool isFirstRoom)
    {
        var economy = ServiceController.Get<EconomyController>();
        var config = FeatureManager.Configuration.ChestroomV2.Config;
        var amounts = economy.GetTaps(config.Taps);
        // The last one is only for those who have every skin. A short list begins anew; chance leaves out what is too much.
        var count = Math.Max(1, amounts.Count - 1);
        var plain = Enumerable
            .Range(0, Math.Max(count, chests - 1))
            .Select(i => amounts[i % count]);
        List<Reward> prizes =
        [
            .. plain.Select(amount => new Reward(amount, PileSize: HeapOf(amount))),
        ];
        Dice.Game.Shuffle(prizes);
        prizes.RemoveRange(chests - 1, prizes.Count - chests + 1);
        var best = FindBest(config);
        var place = best is null
            ? chests - 1
            : Dice.Game.Next(ChestroomController.KeysNeededToOpen)
                + (isFirstRoom ? 0 : chests - ChestroomController.KeysNeededToOpen);
        best ??= new(amounts[^1], PileSize: HeapOf(amounts[^1]));
        prizes.Insert(place, best);
        return new(best, prizes);

        int HeapOf(CurrencyAmount amount) =>
            amounts
                .Where(other =>
                    other.Currency == amount.Currency && other.Quantity < amount.Quantity
                )
                .Distinct()
                .Count();
    }

    /// <summary>A chest for those who have characters, a skin for all others; nothing where they have every skin.</summary>
    static Reward? FindBest(ChestroomV2Config config) =>
        ServiceController.TryGet<CharactersManager>() is { IsEnabled: true }
            ? new(ChestsAdapter.Resolve(config.CharactersBestPrizeTap))
        : ServiceController.Get<SkinController>().GetRandomSkinByToken(Currency.SKIN_COMMON_TOKEN)
            is { } skin
            ? new(new(Currency.SKIN_COMMON_TOKEN, 1), skin)
        : null;
}
