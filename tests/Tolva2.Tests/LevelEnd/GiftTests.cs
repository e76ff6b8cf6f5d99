using Tolva2.Economy;
using Tolva2.LevelEnd;
using Tolva2.Tests.Core;

namespace Tolva2.Tests.LevelEnd;

public sealed class GiftTests : GameTest
{
    [Theory]
    [InlineData(0, 30, 10)]
    [InlineData(0, 0, 0)] // then each is as likely as the others
    public void A_gift_remembers_what_each_place_drew(params int[] chances)
    {
        var gift = new MilestonesGiftModel([
            .. chances.Select((chance, i) => new MilestonePrizeModel(new(Currency.CO, i), chance)),
        ]);
        int[] counts = [0, 0, 0];
        for (var i = 0; i < 400; i++)
        {
            var drawn = gift.GetWeightedPrizeAndCache(position: 1);
            counts[drawn]++;
            Assert.Equal(drawn, gift.GetCachedPrizeIndex(position: 1));
        }

        var sum = chances.Sum();
        for (var i = 0; i < chances.Length; i++)
            Assert.Equal(sum > 0 ? 400.0 * chances[i] / sum : 133, counts[i], tolerance: 40.0);
        Assert.Throws<ArgumentOutOfRangeException>(() => gift.GetCachedPrizeIndex(position: 2));
    }
}
