using Tolva2.Economy;
using Tolva2.Events;
using Tolva2.LevelEnd;
using Tolva2.Skins;
using Tolva2.World;

namespace Tolva2.Tests.Events;

public sealed class BonusGameTests : EventTest
{
    const int MostSeconds = 20;
    const int CoinsForSparePercent = 10;

    readonly List<int> _ends = [];
    readonly List<int> _ticks = [];

    static BonusGameController Round => ServiceController.Get<BonusGameController>();

    [Fact]
    public void The_round_counts_down_and_its_match_ends_once()
    {
        Win();
        RunUntil<BonusGameRvPopupView>();
        Assert.Equal([5, 4, 3, 2, 1, 0], _ticks);
        Assert.Empty(_ends);

        Ui!.CurrentPopup!.Close();
        RunUntil<LevelEndScreenView>();
        Match.FinishGame(100, win: true, victoryPlayer: null);

        Assert.Equal([100], _ends);
    }

    [Fact]
    public void Who_has_every_skin_is_promised_no_other()
    {
        Assert.Contains(BonusGameSpawnee.GetAvailable(), IsSkinChest);
        foreach (var skin in ServiceController.Get<SkinController>().GetAllShopSkins())
            skin.SetLocked(false);

        Assert.DoesNotContain(BonusGameSpawnee.GetAvailable(), IsSkinChest);

        static bool IsSkinChest(BonusGameSpawnee kind) => kind.Type == BonusGamePrizeType.SkinChest;
    }

    [Theory]
    [InlineData(5, new[] { 5, 4, 3, 2, 1, 0 })] // for a ticket
    [InlineData(0, new int[0])] // not for a break that was left
    public void More_time_can_be_had_once(int tickets, int[] ticks)
    {
        CurrenciesController.SetCurrency(Currency.SK, tickets);
        Win();
        RunUntil<BonusGameRvPopupView>();
        _ticks.Clear();

        Tap("Free");
        if (tickets == 0)
        {
            RunFrames(Second);
            PressEscape();
            RunFrames(Second);
            Ui!.CurrentPopup?.Close();
        }
        RunUntil<LevelEndScreenView>();

        Assert.Equal(ticks, _ticks);
        Assert.Equal(Math.Max(0, tickets - 1), CurrenciesController.GetCurrency(Currency.SK));
    }

    [Theory]
    [InlineData("co_03")]
    [InlineData("chest_01")]
    public void What_is_picked_up_is_paid_at_once(string tap)
    {
        FeatureManager.Configuration.BonusGame.Config.Tap01 = tap;
        var picked = 0;
        Win();
        Round.OnPrizeCollected += (prize, count) =>
            picked += prize.TapId.Split('_')[0] is "co" or "chest" ? count : 0;
        var before = CurrenciesController.GetCurrency(Currency.CO);
        for (var i = 0; i < MostSeconds && picked == 0; i++)
        {
            Input.FeedStick(Maths.Direction(i * 60));
            RunFrames(Second);
        }
        RunUntil<BonusGameRvPopupView>();

        Assert.NotEqual(0, picked);
        Assert.Equal(
            before + picked,
            CurrenciesController.GetCurrency(Currency.CO) + UnopenedChestCount
        );
    }

    [Theory]
    [InlineData(false, false, 80)]
    [InlineData(true, false, 80)]
    [InlineData(true, true, 0)] // a quest's country was empty before
    public void Who_leaves_the_game_in_the_round_has_all_that_the_victory_earned(
        bool isKilled,
        bool isQuest,
        int sparePercent
    )
    {
        WorldDataModel.Instance.CurrentCountryProgressInt = 80;
        if (isQuest)
            BeginQuest();
        var countries = WorldDataModel.Instance.TotalCountriesConqueredCount;
        Win();
        RunFrames(3 * Second);
        var coins = CurrenciesController.GetCurrency(Currency.CO);

        for (var i = 0; i < 2; i++) // nothing is paid a second time
        {
            if (isKilled)
            {
                Preferences.SaveAndWait(); // what is under way to the disk arrives
                RestartAfterPowerLoss();
            }
            else
            {
                RestartProgram();
                Assert.Equal([100], _ends);
            }
            Start();
            RunFrames(Second);
        }

        Assert.Equal(countries + 1, WorldDataModel.Instance.TotalCountriesConqueredCount);
        Assert.Equal(
            coins + sparePercent * CoinsForSparePercent,
            CurrenciesController.GetCurrency(Currency.CO)
        );
    }

    static void BeginQuest()
    {
        var countries = ServiceController.Get<WorldCountryController>();
        countries.TryConquerCountry(countries.GetCountryByCode("mx")!, byQuest: false);
        ServiceController.Get<WorldQuestController>().TrySetQuestAvailable(force: true);
        ServiceController.Get<WorldQuestController>().SetQuestBeingPlayedNow(true);
    }

    void Win()
    {
        EventBus.CoreMatchFinished += _ends.Add;
        Match.Play();
        RunFrames(2 * Second);
        Match.MainPlayer!.TakeWholeArena();
        Match.MainPlayer.SetPercent();
        RunUntil<BonusGameScreenView>();
        Round.OnTimerTick += (left, isAdded) => _ticks.Add(left);
    }
}
