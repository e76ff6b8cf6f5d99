using Tolva2.ArenaItems;
using Tolva2.Breaks;
using Tolva2.Debugging;
using Tolva2.Economy;
using Tolva2.Match;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Tests.Screens;
using Tolva2.Ui;

namespace Tolva2.Tests.ArenaItems;

public sealed class ReviveTests : FullGameTest
{
    public ReviveTests()
    {
        CurrenciesController.SetCurrency(Currency.SK, 0);
        CurrenciesController.SetCurrency(Currency.GE, 0);
        Match.Play();
        RunFrames(2 * Second);
        Die();
    }

    [Fact]
    public void The_player_revives_after_waiting_a_few_seconds()
    {
        Tap("Free");
        RunFrames(4 * Second);
        Assert.True(Match.MainPlayer!.IsDead);

        RunFrames(2 * Second);

        Assert.False(Match.MainPlayer.IsDead);
        Assert.Equal((1, 0), (Match.RvReviveCount, Match.GemReviveCount));
        Assert.False(Clock.IsPaused || Match.IsWaitingForRevive); // otherwise, bots would keep dying in the player's land
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_revive_offer_shows_the_killer_unless_the_player_crossed_their_own_trail(
        bool isOwnTrail
    )
    {
        Tap("Free");
        RunFrames(6 * Second);
        var bot = ServiceController.Get<ZoneManager>().Players.Find(player => player.IsAI)!;

        Match.MainPlayer!.Die(killer: isOwnTrail ? Match.MainPlayer : bot);
        RunUntil(() => Ui!.CurrentPopup is RevivePopupView);

        Assert.Equal(isOwnTrail, UserInterface.Find("Killed By") is null);
    }

    [Fact]
    public void The_highest_hat_does_not_cover_the_title_of_the_revive_offer()
    {
        var skins = ServiceController.Get<SkinController>();
        var skin = skins.AllSkinsIncludingNonPurchasable.MaxBy(skin => skin.Pictures.Height)!;
        skins.SetCurrentSkin(skin);
        Tap("Free");
        RunFrames(6 * Second);
        Die();

        var figure = UserInterface.Find("Figure")!.CanvasArea;
        var hat = (SkinPictures.CubeWidth / 2 + skin.Pictures.Height) / SkinPictures.Size;

        Assert.True(
            figure.Centre.Y + hat * figure.Height < UserInterface.Find("Title")!.CanvasArea.Y
        );
    }

    [Fact]
    public void A_revived_player_stands_still_for_a_second()
    {
        FeatureManager.Configuration.GameplayVfx.Config.IsSpawnReviveVFXV3 = true;
        Match.MainPlayer!.Respawn();
        var place = Match.MainPlayer.Position;

        RunFrames(Second - 2);
        Assert.Equal(place, Match.MainPlayer.Position);
        RunFrames(5);
        Assert.NotEqual(place, Match.MainPlayer.Position);
    }

    [Fact]
    public void Bots_stand_still_while_the_player_decides_about_a_revive_and_move_again_after_it()
    {
        Tap("Free");
        RunFrames(6 * Second);
        FeatureManager.Configuration.Gameplay.Config.PauseBotsDuringRevive = true;
        CurrenciesController.SetCurrency(Currency.GE, 100);
        Die();
        var places = GetBotPlaces();
        Assert.NotEmpty(places);

        RunFrames(Second);
        Assert.Equal(places, GetBotPlaces());
        Tap("ReviveForGems");
        RunFrames(Second);

        Assert.NotEqual(places, GetBotPlaces());

        static Vector3[] GetBotPlaces() =>
            [
                .. ServiceController
                    .Get<ZoneManager>()
                    .Players.Where(player => player.IsAI)
                    .Select(player => player.Position),
            ];
    }

    [Fact]
    public void A_player_who_cancels_the_wait_for_a_revive_sees_the_revive_offer_again()
    {
        Tap("Free");
        RunFrames(4 * Second);
        PressEscape();
        RunFrames(4 * Second);
        Assert.True(Match.IsInGame);
        Assert.IsType<RevivePopupView>(Ui!.CurrentPopup);

        PressEscape();

        Assert.False(Match.IsInGame);
    }

    [Fact]
    public void A_player_who_steers_and_presses_Enter_during_the_wait_for_a_revive_still_gets_it()
    {
        Tap("Free");
        RunFrames(Second);

        Type(Key.Right);
        Type(Key.Enter);
        RunFrames(5 * Second);

        Assert.False(Match.MainPlayer!.IsDead);
    }

    [Fact]
    public void Escape_does_not_decline_a_revive_offer_that_has_just_opened()
    {
        Tap("Free");
        RunFrames(6 * Second);
        Match.MainPlayer!.Die();
        RunUntil(() => Ui!.CurrentPopup is RevivePopupView);

        PressEscape();
        Assert.True(Match.IsInGame);
        RunFrames(Second);
        PressEscape();

        Assert.False(Match.IsInGame);
    }

    [Fact]
    public void The_revive_offer_waits_until_the_settings_are_closed()
    {
        Tap("Free");
        RunFrames(6 * Second);
        Match.MainPlayer!.Die();
        PressEscape();
        RunFrames(3 * Second);
        Assert.IsType<SettingsPopupViewV2>(Ui!.CurrentPopup);

        PressEscape();
        RunFrames(Second + 2);

        Assert.IsType<RevivePopupView>(Ui.CurrentPopup);
    }

    [Fact]
    public void The_match_ends_if_a_revive_offer_is_not_answered_within_five_seconds()
    {
        RunFrames(3 * Second);
        Assert.True(Match.IsInGame);

        RunFrames(2 * Second);

        Assert.False(Match.IsInGame);
        Match.Play();
        RunFrames(2 * Second);
        Die();
        Tap("Free"); // each match offers this revive once, so it is back
    }

    [Fact]
    public void The_revive_countdown_pauses_while_there_is_no_network()
    {
        FeatureManager.Configuration.PlaneModeBlocker.Initialize(
            new() { FlightModeEnabled = true }
        );
        AnalyticsHelper.SetGameCount(30);
        FlightModeController.IsNetworkAvailable = static () => false;
        Assert.False(ServiceController.Get<FlightModeController>().TryStartGame(null));
        PressEscape();
        RunFrames(10 * Second);
        Assert.IsType<RevivePopupView>(Ui!.CurrentPopup);

        FlightModeController.IsNetworkAvailable = static () => true;
        Tap("TryAgain");
        RunFrames(Second);
        Tap("Free");
        RunFrames(6 * Second);

        Assert.False(Match.MainPlayer!.IsDead);
    }

    [Fact]
    public void The_revive_countdown_pauses_while_players_cannot_wait_a_few_seconds_instead_of_paying()
    {
        var features = FeatureManager.Configuration;
        Tap("Free");
        RunFrames(6 * Second);
        features.ReskinnedUI.Config.IsRevive = features.RvUxImprovements.Config.IsEnabled = true;
        features.GemRevive.Config.SecondPlusReviveSink = "rv";
        Die();
        Assert.IsType<RevivePopupViewV2>(Ui!.CurrentPopup);

        SetWaitingAvailable("off");
        RunFrames(10 * Second);
        Assert.True(Match.IsInGame);
        SetWaitingAvailable("on");
        RunFrames(5 * Second);

        Assert.False(Match.IsInGame);
    }

    [Fact]
    public void A_ticket_revives_the_player_without_waiting()
    {
        CurrenciesController.SetCurrency(Currency.SK, 2);

        Tap("Free");

        Assert.False(Match.MainPlayer!.IsDead);
        Assert.Equal(1, CurrenciesController.GetCurrency(Currency.SK));
    }

    [Fact]
    public void The_second_revive_in_a_match_costs_gems()
    {
        Tap("Free");
        RunFrames(6 * Second);
        Die();
        var price = (int)RevivePopupController.GetCost(2).Quantity;
        Assert.True(price > 0);

        Tap("ReviveForGems");
        RunFrames(Second);
        PressEscape(); // closes the offer of gems, which covers the revive offer
        RunFrames(Second);
        Assert.True(Match.MainPlayer!.IsDead);
        CurrenciesController.SetCurrency(Currency.GE, price + 3);
        Tap("ReviveForGems");

        Assert.False(Match.MainPlayer.IsDead);
        Assert.Equal(3, CurrenciesController.GetCurrency(Currency.GE));
        Assert.Equal((1, price), (Match.GemReviveCount, Match.TotalGemsSpentForRevives));
    }

    [Fact]
    public void A_player_who_waits_a_few_seconds_for_a_reward_cannot_ask_for_a_second_one_meanwhile()
    {
        var answers = new List<string>();

        ZandorHalvexWrapper.ShowRewardedVideo(isEarned => answers.Add($"first {isEarned}"), "");
        ZandorHalvexWrapper.ShowRewardedVideo(isEarned => answers.Add($"second {isEarned}"), "");
        RunFrames(6 * Second);

        Assert.Equal(["second False", "first True"], answers);
    }

    static void SetWaitingAvailable(string onOrOff) =>
        ServiceController
            .Get<TolvaDebugger>()
            .BuildPage("Short Breaks")!
            .Find("Is RV available")!
            .TrySimulateInput(onOrOff);

    void Die()
    {
        Match.MainPlayer!.Die();
        RunFrames(2 * Second);
    }
}
