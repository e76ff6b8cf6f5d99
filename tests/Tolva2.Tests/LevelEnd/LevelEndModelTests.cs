using Tolva2.Economy;
using Tolva2.LevelEnd;
using Tolva2.Skins;
using Tolva2.Tests.Core;
using Tolva2.World;

namespace Tolva2.Tests.LevelEnd;

public sealed class LevelEndModelTests : GameTest
{
    static readonly WorldV3CountryModel Anywhere = new() { Code = "xx", Name = "Anywhere" };

    [Theory]
    [InlineData(0.4f, 0.01f, false, 0.41f, false, 0.481f)]
    [InlineData(0.5f, 0, false, 0.5f, false, 0.38f)]
    [InlineData(0.5f, 0.15f, false, 0.65f, false, 1.9f)]
    [InlineData(0.5f, 0.05f, true, 0.55f, false, 0.443f)] // quests are shown in half the time
    [InlineData(0.9f, 0.09f, false, 0.99f, false, 1.292f)]
    [InlineData(0.9f, 0.1f, false, 1, true, 1.393f)]
    [InlineData(0.9f, 0.2f, false, 1, true, 0.697f)] // and so is what does not fit
    public void A_match_fills_the_country(
        float from,
        float amount,
        bool isQuest,
        float to,
        bool isCompleted,
        float seconds
    )
    {
        var model = Make(from, amount, isQuest);

        Assert.Equal(to, model.To, 1e-5);
        Assert.Equal(isCompleted, model.IsCountryCompleted);
        Assert.Equal(seconds, model.FillDurationOverfill, 1e-3);
    }

    [Fact]
    public void Each_percent_that_does_not_fit_is_worth_some_coins()
    {
        StartServices(new EconomyController());
        var coins = new EconomyController().GetTap("co_01").Quantity;

        Assert.Equal(10 * coins, Make(0.9f, 0.2f).OverfillCoinAmount, 1e-3);
        Assert.False(Make(0.9f, 0.1f).IsOverfilling);
    }

    [Fact]
    public void The_bucket_comes_once_and_only_where_there_is_room()
    {
        var model = Make(0.4f, 0.2f);
        Assert.True(model.CanShowPaintbucket);

        model.PlayPaintbucket = true;

        Assert.False(model.CanShowPaintbucket);
        Assert.False(Make(0.8f, 0.2f).CanShowPaintbucket);
    }

    static LevelEndModel Make(float from, float amount, bool isQuest = false) =>
        new()
        {
            CountryModel = Anywhere,
            SkinModel = new SkinController().GetCurrentSkin(),
            From = from,
            FillAmount = amount,
            IsQuest = isQuest,
            IsPaintbucketEnabled = true,
        };
}
