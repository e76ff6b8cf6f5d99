using Tolva2.Economy;
using Tolva2.World;

namespace Tolva2.LevelEnd;

/// <summary>One of the prizes that a gift can contain.</summary>
/// <param name="Chance">Weight of the prize when one is picked at random. A prize with 0 is shown, but cannot be won.</param>
[UnusedInGame(Reason = "the game has no such gifts")]
public sealed record MilestonePrizeModel(CurrencyAmount Prize, int Chance);

/// <summary>A gift with several possible prizes. It can be opened twice per country, and both random prizes are saved.</summary>
[UnusedInGame(Reason = "the game has no such gifts")]
public sealed class MilestonesGiftModel(params IReadOnlyList<MilestonePrizeModel> prizes)
{
    public IReadOnlyList<MilestonePrizeModel> Prizes => prizes;

    /// <summary>Returns the amount of a prize. A percentage of the hourly earnings is converted to coins.</summary>
    public CurrencyAmount GetAmount(int prizeIndex) =>
        ServiceController
            .Get<WorldEconomyController>()
            .ConvertEarningsPercentToCoins(prizes[prizeIndex].Prize);

    /// <summary>Picks a random prize, saves it for the given slot, and returns its index in <see cref="Prizes"/>.</summary>
    /// <param name="slot">Which of the gift's two prizes to pick: 0 or 1.</param>
    public int GetWeightedPrizeAndCache(int slot)
    {
        var index = Draw();
        if (slot == 0)
            WorldDataModel.Instance.CachedMilestonePrizePosition1 = index;
        else
            WorldDataModel.Instance.CachedMilestonePrizePosition2 = index;
        WorldDataModel.Instance.Save();
        return index;
    }

    /// <summary>Returns the index of the prize that was saved for the slot. If there is none, picks one now.</summary>
    public int GetCachedPrizeIndex(int slot)
    {
        var index = slot switch
        {
            0 => WorldDataModel.Instance.CachedMilestonePrizePosition1,
            1 => WorldDataModel.Instance.CachedMilestonePrizePosition2,
            _ => throw new ArgumentOutOfRangeException(nameof(slot), slot, null),
        };
        return index < 0 ? GetWeightedPrizeAndCache(slot) : index % prizes.Count;
    }

    /// <summary>Picks a random index. The first prize is slightly more likely than its chance says, the last one less.</summary>
    int Draw()
    {
        var sum = prizes.Sum(prize => Math.Max(0, prize.Chance));
        if (sum == 0)
            return Dice.Game.Next(prizes.Count);
        var left = Dice.Game.Next(sum);
        for (var i = 0; ; i++)
            if (prizes[i].Chance > 0 && (left -= prizes[i].Chance) <= 0)
                return i;
    }
}
