using Tolva2.Calendar;
using Tolva2.Characters;
using Tolva2.Debugging;
using Tolva2.Events;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Skins;

namespace Tolva2.Tests.Events;

public sealed class KillRaceTests : EventTest
{
    static readonly DateTime Wednesday = Monday.AddDays(2);

    static KillToWinController Race => ServiceController.Get<KillToWinController>();

    static int Goal => FeatureManager.Configuration.KillToWin.Config.Kills;

    [Fact]
    public void A_player_who_finishes_every_kill_race_wins_40_to_60_percent_of_them()
    {
        const int races = 300;
        ZandorHalvex.Configuration = ConfigurationOverrides.MakeWithShippedFile();
        FeatureManager.Configuration.InitializeAllFeatures();
        var wins = 0;
        for (var i = 0; i < races; i++)
        {
            KillRace.StartRace();
            while (KillRace.Player.FinalRank is null)
                KillRace.AddKillsAndCheckFinish();
            wins += KillRace.Player.FinalRank == 0 ? 1 : 0;
        }

        Assert.InRange(wins / (float)races, 0.4f, 0.6f);
    }

    [Fact]
    public void Reaching_the_goal_of_a_kill_race_gives_the_prize_at_once_and_only_once()
    {
        SetDateAndUpdateEvents(Wednesday);
        Match.Play();
        RunFrames(Second);
        SetPlayerKills(Goal - 1);
        Assert.Equal(0, UnopenedChestCount);
        Kill();
        Assert.Equal((1, 0), (UnopenedChestCount, KillRace.Player.FinalRank));

        RestartGameAt(Wednesday.AddHours(1));
        RunUntilOpen<KillToWinScreenView>();
        Kill();
        Ui!.CurrentScreen!.GoBack();
        RunFrames(Second);
        Ui.CurrentScreen.GoBack();
        RunFrames(2 * Second);

        Assert.Equal((1, false), (UnopenedChestCount, KillToWinController.HasRaceToShow));
    }

    [Fact]
    public void The_first_prize_of_a_kill_race_is_a_chest_if_the_player_owns_all_special_skins()
    {
        FeatureManager.Configuration.KillToWin.Config.FirstTap = "skin_special";
        var skins = ServiceController.Get<SkinController>();
        while (KillToWinController.GetPrize(0) is var prize && prize.IsSkin())
            GrantedPrizes.Grant([prize], Placement.killtowin_event);

        Assert.All(skins.GetShopSkinsByCategory(SkinShopCategories.Special), skin =>
            Assert.False(skin.IsLocked)
        );
        Assert.True(KillToWinController.GetPrize(0).IsChest());
    }

    [Fact]
    public void The_result_of_a_kill_race_shows_the_skin_that_was_won_even_after_a_restart()
    {
        FeatureManager.Configuration.KillToWin.Config.FirstTap = "skin_special";
        SetDateAndUpdateEvents(Wednesday);
        Match.Play();
        RunFrames(Second);
        var won = ServiceController
            .Get<SkinController>()
            .GetFirstLockedSkinByToken(Currency.SKIN_SPECIAL_TOKEN)!;
        SetPlayerKills(Goal - 1);
        Kill();

        RestartGameAt(Wednesday.AddHours(1));
        RunUntilOpen<KillToWinScreenView>();

        Assert.Contains(Ui!.CurrentScreen!.Object.GetAll<Image>(), image =>
            image.Picture?.Name == won.Pictures.FullBody.Name
        );
    }

    [Theory]
    [InlineData(3, false, 0)] // the race ends during a match
    [InlineData(3, true, 2)] // the race ends while the game is closed
    [InlineData(3, true, 3)] // fourth place: no prize
    [InlineData(7, true, 0)] // the player returns when the next race can begin
    public void A_player_among_the_first_three_gets_one_prize_when_the_time_of_a_kill_race_is_over(
        int daysLater,
        bool isGameClosed,
        int rank
    )
    {
        SetDateAndUpdateEvents(Wednesday);
        Match.Play();
        RunFrames(Second);
        SetPlayerKills(30);
        foreach (var racer in KillRace.Racers[1..(rank + 1)])
            racer.KillCount = 40;
        var end = Wednesday.AddDays(daysLater);
        if (isGameClosed)
            RestartGameAt(end);
        else
        {
            Clock.SetUtc(end);
            RunFrames(2 * Second);
            Assert.IsType<GameScreenView>(Ui!.CurrentScreen);
            Match.FinishGame(5, win: false, Match.MainPlayer);
            ServiceController.Get<HomeController>().Open();
        }
        Assert.Equal(rank < 3 ? 1 : 0, UnopenedChestCount);

        RunUntilOpen<KillToWinScreenView>();
        Assert.Equal(30, KillRace.Player.KillCount);
        ServiceController.Get<HomeController>().Open();
        RunFrames(2 * Second);

        Assert.Equal(rank < 3 ? 1 : 0, UnopenedChestCount);
        Assert.Equal(daysLater == 7, KillToWinController.HasRaceToShow);
        Assert.Equal(daysLater == 7 ? 0 : 30, KillRace.Player.KillCount);
    }

    [Fact]
    public void A_kill_race_that_ends_while_the_game_is_closed_still_gives_a_legendary_chest()
    {
        ConfigurationFiles = [Path.Combine(AppContext.BaseDirectory, "with-powers.json")];
        RestartGameAt(Wednesday);
        ServiceController.Get<CharactersManager>().MarkPowersDiscovered();
        SetDateAndUpdateEvents(Wednesday);
        SetPlayerKills(30);

        RestartGameAt(Wednesday.AddDays(3));

        Assert.Contains("\"legendary\"", TolvaStorage.GetString("ChestsPending"));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(30)]
    public void A_kill_race_is_running_again_once_a_wrong_date_of_the_computer_has_been_corrected(
        int kills
    )
    {
        SetDateAndUpdateEvents(Wednesday);
        SetPlayerKills(kills);

        RestartGameAt(Monday.AddDays(-58)); // a Saturday, when no race can begin
        RestartGameAt(Wednesday.AddHours(1));
        OpenHomeScreen(); // the first visit has only shown the result of the old race

        Assert.True(Race.IsActive);
    }

    [Fact]
    public void A_kill_race_starts_on_its_day_even_if_the_game_stays_open_on_the_home_screen()
    {
        SetDateAndUpdateEvents(Wednesday.AddDays(-1));
        OpenHomeScreen();
        Assert.False(Button.IsInitialized);

        Clock.SetUtc(Wednesday);
        RunFrames(2 * Second);

        Assert.True(Button.IsInitialized);
        Assert.True(Race.IsActive);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // the open race screen shows no result either
    public void A_player_without_any_kills_sees_no_result_when_a_kill_race_ends(
        bool isRaceScreenOpen
    )
    {
        SetDateAndUpdateEvents(Wednesday);
        if (isRaceScreenOpen)
            Race.Open();
        TolvaStorage.DeleteKey("KILL_TO_WIN_PLAYER_FINISHED_3");
        Assert.Null(KillRace.Racers[3].FinalRank);
        Assert.True(Race.IsActive);

        Clock.SetUtc(Wednesday.AddDays(3));
        RunFrames(2 * Second);

        Assert.False(KillToWinController.HasRaceToShow);
        Assert.False(Race.CheckAndShow());
        Assert.Equal(0, UnopenedChestCount);
        Assert.DoesNotContain(Scenes.FindComponents<Label>(), label =>
            label.Text.StartsWith("The race is over")
        );
    }

    [Fact]
    public void A_disabled_kill_race_has_no_button_but_can_be_restarted_in_the_debug_menu()
    {
        SetDateAndUpdateEvents(Wednesday);
        OpenHomeScreen();
        Assert.True(Button.IsInitialized);

        Race.Open();
        RunFrames(Second);
        FeatureManager.Configuration.KillToWin.Config.IsEnabled = false;
        OpenHomeScreen();
        Assert.False(Button.IsInitialized);

        var testers = ServiceController.Get<TolvaDebugger>();
        Set("Activate to enable/disable events", "on");
        for (var i = 0; i < 2; i++)
        {
            Set("Enable Kill To Win", "off");
            Assert.False(Race.IsActive);
            Set("Enable Kill To Win", "on");
            Assert.True(Race.IsActive);
        }

        void Set(string field, string value) =>
            testers.BuildPage("Force Events")!.Find(field)!.TrySimulateInput(value);
    }

    static EventButtonView Button =>
        ServiceController.Get<EventButtonsGroupController>().GetEventButton(EventId.KillToWin);

    void OpenHomeScreen()
    {
        ServiceController.Get<HomeController>().Open();
        RunFrames(Second);
    }

    /// <summary>Sets the player's kills in the race. All other racers have 0 kills.</summary>
    static void SetPlayerKills(int kills)
    {
        foreach (var racer in KillRace.Racers)
        {
            var entry = racer;
            entry.KillCount = racer.IsPlayer ? kills : 0;
        }
    }

    static void Kill() => Match.MainPlayer?.IncreaseKillCount();
}
