using Tolva2.Economy;
using Tolva2.LevelEnd;
using Tolva2.Skins;
using Tolva2.Tests.Core;
using Tolva2.World;

namespace Tolva2.Tests.LevelEnd;

public sealed class LevelEndModelTests : GameTest
{
    static readonly WorldV3CountryModel Anywhere = new() { Code = "xx", Name = "Anywhere" };

    public LevelEndModelTests() => StartServices(new EconomyController());

    [Theory]
    [InlineData(0.4f, 0.01f, false, 0.41f, false, 0.481f)]
    [InlineData(0.5f, 0, false, 0.5f, false, 0.38f)]
    [InlineData(0.5f, 0.15f, false, 0.65f, false, 1.9f)]
    [InlineData(0.5f, 0.05f, true, 0.55f, false, 0.443f)] // the animation of quests takes half the time
    [InlineData(0.9f, 0.09f, false, 0.99f, false, 1.292f)]
    [InlineData(0.9f, 0.1f, false, 1, true, 1.393f)]
    [InlineData(0.9f, 0.2f, false, 1, true, 0.697f)] // half the time, because there is more paint than the country needs
    public void Land_painted_in_a_match_is_added_to_the_country_progress_up_to_100_percent(
        float shareBefore,
        float paintedShare,
        bool isQuest,
        float shareAfter,
        bool isCompleted,
        float fillSeconds
    )
    {
        var model = MakeModel(shareBefore, paintedShare, isQuest);

        Assert.Equal(shareAfter, model.To, 1e-5);
        Assert.Equal(isCompleted, model.IsCountryCompleted);
        Assert.Equal(fillSeconds, model.FillDurationOverfill, 1e-3);
    }

    [Fact]
    public void Each_percent_painted_beyond_100_percent_of_a_country_is_worth_coins()
    {
        var coins = new EconomyController().GetTap("co_01").Quantity;

        Assert.Equal(10 * coins, MakeModel(0.9f, 0.2f).OverfillCoinAmount, 1e-3);
        Assert.Equal(2.14f, MakeModel(0.9f, 0.2f).TotalDurationOverfill, 1e-3);
        Assert.False(MakeModel(0.9f, 0.1f).IsOverfilling);
    }

    [Fact]
    public void The_paint_bucket_is_offered_once_after_a_match_unless_the_country_is_complete()
    {
        var model = MakeModel(0.4f, 0.2f);
        Assert.True(model.CanShowPaintbucket);

        model.PlayPaintbucket = true;

        Assert.False(model.CanShowPaintbucket);
        Assert.False(MakeModel(0.8f, 0.2f).CanShowPaintbucket);
    }

    static LevelEndModel MakeModel(float shareBefore, float paintedShare, bool isQuest = false) =>
        new()
        {
            CountryModel = Anywhere,
            SkinModel = new SkinController().GetCurrentSkin(),
            From = shareBefore,
            FillAmount = paintedShare,
            IsQuest = isQuest,
            IsPaintbucketEnabled = true,
        };
}
