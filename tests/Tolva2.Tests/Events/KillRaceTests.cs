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
    public void Whoever_gets_to_the_goal_wins_about_every_second_race()
    {
        const int races = 300;
        ZandorHalvex.Configuration = ConfigurationOverrides.MakeWithShippedFile();
        FeatureManager.Configuration.InitializeAllFeatures();
        var wins = 0;
        for (var i = 0; i < races; i++)
        {
            KillRace.StartRace();
            while (KillRace.Player.FinalRank is null)
                KillRace.AddKills();
            wins += KillRace.Player.FinalRank == 0 ? 1 : 0;
        }

        Assert.InRange(wins / (float)races, 0.4f, 0.6f);
    }

    [Fact]
    public void The_prize_is_paid_with_the_last_kill_and_its_race_ends_when_that_was_seen()
    {
        TurnTo(Wednesday);
        Match.Play();
        RunFrames(Second);
        LeadTo(Goal - 1);
        Assert.Equal(0, UnopenedChestCount);
        Kill();
        Assert.Equal((1, 0), (UnopenedChestCount, KillRace.Player.FinalRank));

        ReturnAt(Wednesday.AddHours(1));
        RunUntil<KillToWinScreenView>();
        Kill();
        Ui!.CurrentScreen!.GoBack();
        RunFrames(Second);
        Ui.CurrentScreen.GoBack();
        RunFrames(2 * Second);

        Assert.Equal((1, false), (UnopenedChestCount, KillToWinController.HasRace));
    }

    [Fact]
    public void The_first_prize_is_a_special_skin_as_long_as_there_are_any()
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

    [Theory]
    [InlineData(3, false, 0)] // it ends while the player is in a match
    [InlineData(3, true, 2)] // and while the game is closed
    [InlineData(3, true, 3)] // too late for a prize
    [InlineData(7, true, 0)] // when the player comes back, the next race could begin
    public void The_place_at_the_end_is_paid_and_shown_once(int days, bool isClosed, int place)
    {
        TurnTo(Wednesday);
        Match.Play();
        RunFrames(Second);
        LeadTo(30);
        foreach (var racer in KillRace.Racers[1..(place + 1)])
            racer.KillCount = 40;
        var end = Wednesday.AddDays(days);
        if (isClosed)
            ReturnAt(end);
        else
        {
            Clock.SetUtc(end);
            RunFrames(2 * Second);
            Assert.IsType<GameScreenView>(Ui!.CurrentScreen);
            Match.FinishGame(5, win: false, Match.MainPlayer);
            ServiceController.Get<HomeController>().Open();
        }
        Assert.Equal(place < 3 ? 1 : 0, UnopenedChestCount);

        RunUntil<KillToWinScreenView>();
        Assert.Equal(30, KillRace.Player.KillCount);
        ServiceController.Get<HomeController>().Open();
        RunFrames(2 * Second);

        Assert.Equal(place < 3 ? 1 : 0, UnopenedChestCount);
        Assert.Equal(days == 7, KillToWinController.HasRace);
        Assert.Equal(days == 7 ? 0 : 30, KillRace.Player.KillCount);
    }

    [Fact]
    public void The_chest_of_a_race_that_ended_while_the_game_was_closed_is_as_good_as_any_other()
    {
        ConfigurationFiles = [Path.Combine(AppContext.BaseDirectory, "with-powers.json")];
        ReturnAt(Wednesday);
        ServiceController.Get<CharactersManager>().MarkPowersDiscovered();
        TurnTo(Wednesday);
        LeadTo(30);

        ReturnAt(Wednesday.AddDays(3));

        Assert.Contains("\"legendary\"", TolvaStorage.GetString("ChestsPending"));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(30)]
    public void One_start_with_a_wrong_clock_costs_nobody_the_race(int kills)
    {
        TurnTo(Wednesday);
        LeadTo(kills);

        ReturnAt(Monday.AddDays(-58)); // a Saturday, on which nobody races
        ReturnAt(Wednesday.AddHours(1));
        GoHome(); // the result of the first one was shown

        Assert.True(Race.IsActive);
    }

    [Fact]
    public void A_race_that_begins_overnight_is_there_in_the_morning()
    {
        TurnTo(Wednesday.AddDays(-1));
        GoHome();
        Assert.False(Button.IsInitialized);

        Clock.SetUtc(Wednesday);
        RunFrames(2 * Second);

        Assert.True(Button.IsInitialized);
        Assert.True(Race.IsActive);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // nor told of a place that brings nothing
    public void Who_did_not_take_part_is_not_bothered_and_lost_places_are_none(bool isWatching)
    {
        TurnTo(Wednesday);
        if (isWatching)
            Race.Open();
        TolvaStorage.DeleteKey("KILL_TO_WIN_PLAYER_FINISHED_3");
        Assert.Null(KillRace.Racers[3].FinalRank);
        Assert.True(Race.IsActive);

        Clock.SetUtc(Wednesday.AddDays(3));
        RunFrames(2 * Second);

        Assert.False(KillToWinController.HasRace);
        Assert.False(Race.CheckAndShow());
        Assert.Equal(0, UnopenedChestCount);
        Assert.DoesNotContain(Scenes.FindComponents<Label>(), label =>
            label.Text.StartsWith("The race is over")
        );
    }

    [Fact]
    public void A_race_that_is_switched_off_is_not_seen_and_testers_can_begin_it_anew()
    {
        TurnTo(Wednesday);
        GoHome();
        Assert.True(Button.IsInitialized);

        Race.Open();
        RunFrames(Second);
        FeatureManager.Configuration.KillToWin.Config.IsEnabled = false;
        GoHome();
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
            testers.Draw("Force Events")!.Find(field)!.TrySimulateInput(value);
    }

    static EventButtonView Button =>
        ServiceController.Get<EventButtonsGroupController>().GetEventButton(EventId.KillToWin);

    void GoHome()
    {
        ServiceController.Get<HomeController>().Open();
        RunFrames(Second);
    }

    /// <summary>So many kills, and nobody is near.</summary>
    static void LeadTo(int kills)
    {
        foreach (var racer in KillRace.Racers)
        {
            var entry = racer;
            entry.KillCount = racer.IsPlayer ? kills : 0;
        }
    }

    static void Kill() => Match.MainPlayer?.IncreaseKillCount();
}
