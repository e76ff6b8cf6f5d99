using Tolva2.World;

namespace Tolva2.LevelEnd;

/// <param name="Chance">Beside those of the others; what has none is only seen passing by.</param>
[UnusedInGame(Reason = "no prize on the map is a gift")]
public sealed record MilestonePrizeModel(CurrencyAmount Prize, int Chance);

/// <summary>A gift that holds one of several prizes. What was drawn for the two places of a country is remembered.</summary>
[UnusedInGame(Reason = "no prize on the map is a gift")]
public sealed class MilestonesGiftModel(params IReadOnlyList<MilestonePrizeModel> prizes)
{
    public IReadOnlyList<MilestonePrizeModel> Prizes => prizes;

    /// <summary>A share of the hourly yield is paid in coins.</summary>
    public CurrencyAmount GetAmount(int prizeIndex) =>
        ServiceController
            .TryGet<WorldEconomyController>()
            ?.ConvertEarningsPercentToCoins(prizes[prizeIndex].Prize)
        ?? prizes[prizeIndex].Prize;

    /// <summary>Draws anew; answers where in the list the prize stands.</summary>
    /// <param name="slot">0 or 1.</param>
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

    /// <summary>What was drawn for this place, now or before.</summary>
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

    /// <summary>The first one is a little likelier than its chance, and the last one a little less.</summary>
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
