using Tolva2.Economy;
using Tolva2.Events;
using Tolva2.LevelEnd;
using Tolva2.Match;
using Tolva2.Skins;
using Tolva2.World;

namespace Tolva2.Tests.Events;

public sealed class BonusGameTests : EventTest
{
    const int MaxCollectSeconds = 20;
    const int CoinsPerSurplusPercent = 10;

    readonly List<int> _ends = [];
    readonly List<int> _ticks = [];

    static BonusGameController Round => ServiceController.Get<BonusGameController>();

    [Fact]
    public void A_won_match_ends_exactly_once_and_only_after_the_bonus_game_is_over()
    {
        Win();
        RunUntilOpen<BonusGameRvPopupView>();
        Assert.Equal([5, 4, 3, 2, 1, 0], _ticks);
        Assert.Empty(_ends);

        Ui!.CurrentPopup!.Close();
        RunUntilOpen<LevelEndScreenView>();
        Match.FinishGame(100, win: true, victoryPlayer: null);

        Assert.Equal([100], _ends);
    }

    [Fact]
    public void The_bonus_game_has_no_skin_chests_for_a_player_who_owns_every_skin()
    {
        Assert.Contains(BonusGameSpawnee.GetSpawnablePrizes(), IsSkinChest);
        foreach (var skin in ServiceController.Get<SkinController>().GetAllShopSkins())
            skin.SetLocked(false);

        Assert.DoesNotContain(BonusGameSpawnee.GetSpawnablePrizes(), IsSkinChest);

        static bool IsSkinChest(BonusGameSpawnee kind) => kind.Type == BonusGamePrizeType.SkinChest;
    }

    [Fact]
    public void Prizes_of_the_bonus_game_keep_appearing_ahead_of_a_player_who_has_released_the_keys()
    {
        Win();
        Input.FeedStick(-Vector2.UnitY);
        RunFrames(3 * Second);
        Input.FeedStick(Vector2.Zero);
        var old = Scenes.FindComponents<Spawnable>();

        RunFrames(Second);

        var player = Match.MainPlayer!;
        var added = Scenes.FindComponents<Spawnable>().Except(old).ToArray();
        Assert.NotEmpty(added);
        Assert.All(added, prize => Assert.True(prize.Position.Y < player.Position.Y));
    }

    [Theory]
    [InlineData(5, new[] { 5, 4, 3, 2, 1, 0 })] // the player uses a ticket instead of waiting
    [InlineData(0, new int[0])] // the player stops waiting
    public void A_ticket_extends_the_bonus_game_once_but_a_cancelled_wait_for_the_extension_does_not(
        int ticketCount,
        int[] ticks
    )
    {
        CurrenciesController.SetCurrency(Currency.SK, ticketCount);
        Win();
        RunUntilOpen<BonusGameRvPopupView>();
        _ticks.Clear();

        Tap("Free");
        if (ticketCount == 0)
        {
            RunFrames(Second);
            PressEscape();
            RunFrames(Second);
            Ui!.CurrentPopup?.Close();
        }
        RunUntilOpen<LevelEndScreenView>();

        Assert.Equal(ticks, _ticks);
        Assert.Equal(Math.Max(0, ticketCount - 1), CurrenciesController.GetCurrency(Currency.SK));
    }

    [Theory]
    [InlineData("co_03")]
    [InlineData("chest_01")]
    public void Coins_and_chests_collected_in_the_bonus_game_are_given_to_the_player_at_once(
        string tapId
    )
    {
        FeatureManager.Configuration.BonusGame.Config.Tap01 = tapId;
        var picked = 0;
        Win();
        Round.OnPrizeCollected += (prize, count) =>
            picked += prize.TapId.Split('_')[0] is "co" or "chest" ? count : 0;
        var before = CurrenciesController.GetCurrency(Currency.CO);
        for (var i = 0; i < MaxCollectSeconds && picked == 0; i++)
        {
            Input.FeedStick(Maths.Direction(i * 60));
            RunFrames(Second);
        }
        RunUntilOpen<BonusGameRvPopupView>();

        Assert.NotEqual(0, picked);
        Assert.Equal(
            before + picked,
            CurrenciesController.GetCurrency(Currency.CO) + UnopenedChestCount
        );
    }

    [Theory]
    [InlineData(false, false, 80)]
    [InlineData(true, false, 80)]
    [InlineData(true, true, 0)] // the country of the quest was empty, so no paint is left over
    public void A_victory_still_counts_if_the_game_is_closed_or_killed_during_the_bonus_game(
        bool isKilled,
        bool isQuest,
        int surplusPercent
    )
    {
        WorldDataModel.Instance.CurrentCountryProgressInt = 80;
        if (isQuest)
            StartQuest();
        var countries = WorldDataModel.Instance.TotalCountriesConqueredCount;
        Win();
        RunFrames(3 * Second);
        var coins = CurrenciesController.GetCurrency(Currency.CO);

        for (var i = 0; i < 2; i++) // the second restart must not give the coins again
        {
            if (isKilled)
            {
                Preferences.SaveAndWait(); // waits until everything is written to the disk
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
            coins + surplusPercent * CoinsPerSurplusPercent,
            CurrenciesController.GetCurrency(Currency.CO)
        );
    }

    static void StartQuest()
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
        RunUntilOpen<BonusGameScreenView>();
        Round.OnTimerTick += (left, isAdded) => _ticks.Add(left);
    }
}
