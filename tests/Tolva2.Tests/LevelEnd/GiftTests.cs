using Tolva2.LevelEnd;
using Tolva2.Tests.Core;

namespace Tolva2.Tests.LevelEnd;

public sealed class GiftTests : GameTest
{
    const int RollCount = 400;

    [Theory]
    [InlineData(new[] { 0, 30, 10 }, new[] { 0, 0.775, 0.225 })]
    [InlineData(new[] { 0, 3, 1 }, new[] { 0.0, 1, 0 })]
    [InlineData(new[] { 0, 0 }, new[] { 0.5, 0.5 })]
    public void A_gift_picks_a_random_prize_by_the_configured_chances_and_saves_which_one_it_was(
        int[] chances,
        double[] expectedShares
    )
    {
        var gift = new MilestonesGiftModel([
            .. chances.Select(chance => new MilestonePrizeModel(new(Currency.CO, 5), chance)),
        ]);
        var counts = new double[chances.Length];
        for (var i = 0; i < RollCount; i++)
        {
            var drawn = gift.GetWeightedPrizeAndCache(slot: 1);
            counts[drawn]++;
            Assert.Equal(drawn, gift.GetCachedPrizeIndex(slot: 1));
        }

        Assert.All(expectedShares, (share, i) => Assert.Equal(share, counts[i] / RollCount, 0.08));
        Assert.Throws<ArgumentOutOfRangeException>(() => gift.GetCachedPrizeIndex(slot: 2));
    }
}
