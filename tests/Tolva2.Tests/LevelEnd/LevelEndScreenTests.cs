using Tolva2.ArenaItems;
using Tolva2.CountryUi;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.LevelEnd;
using Tolva2.Missions;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Tests.Screens;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.Tests.LevelEnd;

public sealed class LevelEndScreenTests : FullGameTest
{
    const int FirstMatchWithPrizes = 3;

    static LevelEndScreenView Screen => (LevelEndScreenView)Ui!.CurrentScreen!;

    [Fact]
    public void Doubling_the_prizes_after_a_country_is_conquered_grants_exactly_twice_their_coins()
    {
        WorldDataModel.Instance.CurrentCountryProgressInt = 82;
        AnalyticsHelper.SetGameCount(FirstMatchWithPrizes - 1);
        Match.Play();
        RunFrames(Second);
        SetPlayerLandShare(0.4f);
        Match.FinishGame(40, win: false, victoryPlayer: null);
        var earned = ServiceController.Get<GameplayMilestonesController>().GetPendingPrizes();
        Assert.Equal([0.05f, 0.35f], earned.Select(prize => prize.Position));

        // These two cards, for the country and for surplus paint, have no prize because the player already has their rewards.
        RunUntil(() => Screen.Prizes.Cards.Count(card => card.Prize is null) == 2);
        RunUntil(() => UserInterface.Find("Collect") is not null);

        // The two cards are gone, so only the prizes that can be doubled are left.
        Assert.Equal(earned, Screen.Prizes.Cards.Select(card => card.Prize).Reverse());

        var coins = earned.Sum(prize =>
            prize.CurrencyAmount.Currency == Currency.CO ? prize.CurrencyAmount.Quantity : 0
        );
        var before = CurrenciesController.GetCurrency(Currency.CO);
        Screen.MultiplyPrizes(2);
        Assert.Equal(before + 2 * coins, CurrenciesController.GetCurrency(Currency.CO));
    }

    [Fact]
    public void Paint_that_does_not_fit_into_a_conquered_country_runs_out_of_the_progress_bar_into_coins()
    {
        WorldDataModel.Instance.CurrentCountryProgressInt = 82;
        Match.Play();
        RunFrames(Second);
        Match.FinishGame(40, win: false, victoryPlayer: null);
        RunUntil(() => Ui!.CurrentScreen is LevelEndScreenView);

        RunUntil(() => Screen.Prizes.Cards.Any(card => card.Amount.Currency == Currency.CO));
        RunFrames(Second);
        Assert.NotNull(UserInterface.Find("Share"));
        RunUntil(() => UserInterface.Find("Share") is null);
    }

    [Fact]
    public void A_click_that_skips_the_result_of_a_match_does_not_skip_its_rewards()
    {
        WorldDataModel.Instance.CurrentCountryProgressInt = 82;
        EventBus.FireCoreMatchFinished(40);
        RunUntil(() => Ui!.CurrentScreen is LevelEndScreenView);
        RunFrames(Second);

        Screen.SkipOrContinue();
        RunUntil(() => Screen.Prizes.Cards.Count > 0);
        RunFrames(Second / 2);

        // The coins for spare paint come later.
        Assert.Equal(Currency.XP, Assert.Single(Screen.Prizes.Cards).Amount.Currency);
    }

    [Fact]
    public void A_click_that_skips_the_paint_animation_does_not_skip_the_feast_for_a_conquered_country()
    {
        WorldDataModel.Instance.CurrentCountryProgressInt = 82;
        EventBus.FireCoreMatchFinished(40);
        RunUntil(() => Ui!.CurrentScreen is LevelEndScreenView);
        RunFrames(Second / 2);

        Screen.SkipOrContinue();
        RunUntilTextAppears("All yours!");
        RunFrames(Second);

        // The prizes come after the feast.
        Assert.Empty(Screen.Prizes.Cards);
    }

    [Fact]
    public void A_click_that_skips_the_paint_animation_does_not_skip_how_a_secret_prize_is_revealed()
    {
        AnalyticsHelper.SetGameCount(FirstMatchWithPrizes - 1);
        Match.Play();
        RunFrames(Second);
        SetPlayerLandShare(0.4f);
        Match.FinishGame(40, win: false, victoryPlayer: null);
        RunUntil(() => Ui!.CurrentScreen is LevelEndScreenView);
        RunFrames(Second / 2);

        Screen.SkipOrContinue();
        RunUntil(() => UserInterface.Find("Collect") is not null);

        Assert.Contains(Screen.Prizes.Cards, card => card.Prize!.IsRoulette);
        Assert.DoesNotContain(Screen.Prizes.Cards, card => card.IsAnimating);
    }

    [Fact]
    public void A_country_stops_filling_at_a_chest_and_continues_after_the_chest_was_opened()
    {
        AnalyticsHelper.SetGameCount(FirstMatchWithPrizes - 1);
        Match.Play();
        RunFrames(Second);
        var milestones = ServiceController.Get<GameplayMilestonesController>();
        var prize = milestones.GetLastGamePrizes()[0];
        Assert.Equal(0.05f, prize.Position);
        prize.CurrencyAmount = ServiceController.Get<EconomyController>().GetTap("chest_01");
        SetPlayerLandShare(0.2f);
        Match.FinishGame(20, win: false, victoryPlayer: null);

        RunUntil(() => Ui!.CurrentPopup is not null);
        Assert.Empty(milestones.GetPendingPrizes());
        var country = Screen.Object.GetInChildren<CountryView>()!;
        Assert.Equal(0.15f, country.Progress, 0.005f);

        RunUntil(() =>
        {
            Ui!.CurrentPopup?.GoBack();
            return country.Progress > 0.195f;
        });
    }

    [Fact]
    public void The_painted_percentage_after_a_match_rises_by_the_paint_of_the_bucket()
    {
        FinishMatchWithPaintBucket(countryPercent: 20, landPercent: 13);
        RunUntil(() => UserInterface.Find("PourPaint") is not null);

        Tap("PourPaint");

        var sum = 13 + LevelEndModel.PaintbucketFillAmount;
        RunUntilTextAppears($"+{sum}% PAINTED!");
    }

    [Fact]
    public void The_offer_of_extra_paint_does_not_move_once_it_is_visible()
    {
        FinishMatchWithPaintBucket(countryPercent: 20, landPercent: 13);
        RunUntil(() => Screen.PaintBucketButton is { IsActive: true, Object.LocalScale.X: > 0 });
        var place = Screen.PaintBucketButton.CanvasCentre;

        RunFrames(Second);

        Assert.True(Vector2.Distance(place, Screen.PaintBucketButton.CanvasCentre) < 1);
    }

    [Fact]
    public void Extra_paint_after_a_match_hides_the_record_because_the_sum_could_look_like_a_new_one()
    {
        const string Record = "Most land at once: 16%. New record!";
        StatisticsDataModel.Instance.BestScore = 10;
        FinishMatchWithPaintBucket(countryPercent: 20, landPercent: 16);
        RunUntilTextAppears(Record);
        RunUntil(() => UserInterface.Find("PourPaint") is not null);

        Tap("PourPaint");

        RunUntil(() => !Screen.Object.GetAll<Label>().Any(label => label.Text == Record));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_button_to_continue_reacts_while_it_appears_unless_a_double_click_has_skipped_to_it(
        bool isDoubleClick
    )
    {
        FeatureManager.Configuration.LevelEnd.Config.AutoNavigate = false;
        FinishMatchWithPaintBucket(countryPercent: 20, landPercent: 13);
        RunUntil(() => UserInterface.Find("PourPaint") is not null);
        Tap("PourPaint");
        RunFrames(Second);

        if (isDoubleClick)
            Screen.SkipOrContinue();
        RunUntil(() => UserInterface.Find("ToHome") is not null);
        RunFrames(Second / 10);
        Tap("ToHome");
        RunFrames(3 * Second);

        Assert.Equal(isDoubleClick, Ui!.CurrentScreen is LevelEndScreenView);
    }

    [Fact]
    public void A_record_share_of_land_counts_even_if_that_land_is_lost_before_the_match_ends()
    {
        // The first match of all breaks no record.
        AssertNoRecordAfterMatch(0.3f);
        Play(0.47f, 0.2f);
        RunUntilTextAppears("Most land at once: 47%. New record!");
        AssertNoRecordAfterMatch(0.45f);
        Play(0.61f, 0.6f);
        RunUntilTextAppears("Most land at once: 61%. New record!");
    }

    [Theory]
    [InlineData(0.2f, false)]
    [InlineData(0.4f, true)]
    public void Confetti_falls_for_the_best_share_of_land_unless_most_of_it_is_lost_before_the_match_ends(
        float finalShare,
        bool hasConfetti
    )
    {
        List<string> sounds = [];
        Sounds.Started += sounds.Add;
        StatisticsDataModel.Instance.BestScore = 10;

        Play(0.47f, finalShare);
        RunUntilTextAppears("Most land at once: 47%. New record!");

        Assert.Equal(hasConfetti, sounds.Contains("ConfettiBig"));
    }

    [Fact]
    public void No_button_to_continue_is_visible_when_the_screen_after_the_first_match_opens()
    {
        EventBus.FireCoreMatchFinished(10);
        RunUntil(() => Ui!.CurrentScreen is LevelEndScreenView);

        Assert.Null(Screen.Object.GetInChildren<RaisedButton>());
    }

    [Fact]
    public void The_progress_bar_that_disappears_after_a_match_is_back_in_place_in_the_next_match()
    {
        Match.Play();
        RunFrames(Second);
        var place = UserInterface.Find("Share")!.CanvasCentre;
        Match.FinishGame(20, win: false, victoryPlayer: null);
        RunUntil(() => UserInterface.Find("Share") is null);

        Match.Play();
        RunFrames(Second);

        Assert.Equal(place, UserInterface.Find("Share")!.CanvasCentre);
    }

    [Theory]
    [InlineData(false, "ToMap")]
    [InlineData(true, "ToHome")]
    public void The_button_after_a_conquest_leads_to_the_map_unless_the_player_owns_the_whole_world(
        bool ownsAllOtherCountries,
        string button
    )
    {
        FeatureManager.Configuration.LevelEnd.Config.AutoNavigate = false;
        var world = ServiceController.Get<WorldSimulationController>();
        world.StateModel.AttackPools.Clear();
        if (ownsAllOtherCountries)
            foreach (var country in WorldAssets.Countries.Where(country => country.Code != "us"))
                world.SetCountryOwner(country, world.LocalPlayer);
        WorldDataModel.Instance.CurrentCountryProgressInt = 95;
        EventBus.FireCoreMatchFinished(5);
        RunUntil(() => UserInterface.Find(button) is not null);
        RunFrames(Second);

        Tap(button);
        RunUntil(() => Ui!.CurrentScreen is not LevelEndScreenView);

        Assert.Equal(ownsAllOtherCountries, Ui!.CurrentScreen is HomeScreenView);
    }

    [Fact]
    public void In_a_tall_window_the_result_of_a_match_stays_below_the_balances()
    {
        WorldDataModel.Instance.CurrentCountryProgressInt = 20;
        Match.Play();
        RunFrames(Second);
        Match.FinishGame(30, win: false, victoryPlayer: null);
        RunUntil(() => Ui!.CurrentScreen is LevelEndScreenView);
        RunUntilTextAppears("+30% PAINTED!");

        var title = Screen.Object.GetAll<Label>().First(label => label.Text == "+30% PAINTED!");
        var balance = ServiceController.Get<HeaderView>().Object.GetInChildren<Counter>()!;
        Assert.True(title.CanvasCentre.Y + title.TextSize.Y / 2 < balance.CanvasArea.Y);
    }

    [Fact]
    public void In_a_wide_window_the_button_on_the_screen_after_a_match_does_not_move_once_it_is_shown()
    {
        WorldDataModel.Instance.CurrentCountryProgressInt = 95;
        Match.Play();
        RunFrames(Second);
        Match.FinishGame(20, win: false, victoryPlayer: null);
        RunUntil(() => Ui!.CurrentScreen is LevelEndScreenView);
        Screen.Object.GetInChildren<SplitView>()!.SetSize(new(3413, Camera.CanvasSize.Y));
        RunUntil(() => Screen.Object.GetInChildren<RaisedButton>() is not null);
        var button = Screen.Object.GetInChildren<RaisedButton>()!;
        var place = button.CanvasCentre;

        for (var i = 0; i < Second; i++)
        {
            RunFrames();
            Assert.True(Vector2.Distance(place, button.CanvasCentre) < 1);
        }
    }

    [Fact]
    public void In_a_wide_window_prizes_won_with_a_paint_bucket_do_not_cover_the_title()
    {
        FinishMatchWithPaintBucket(countryPercent: 93, landPercent: 4);
        RunUntil(() => Ui!.CurrentScreen is LevelEndScreenView);
        Screen.Object.GetInChildren<SplitView>()!.SetSize(new(3413, Camera.CanvasSize.Y));
        RunUntil(() => UserInterface.Find("PourPaint") is not null);

        Tap("PourPaint");
        RunUntil(() => UserInterface.Find("Collect") is not null);

        var title = Screen
            .Object.GetAll<Label>()
            .First(label => label.Text.Contains("yours", StringComparison.OrdinalIgnoreCase));
        Assert.All(Screen.Prizes.Cards, card =>
            Assert.True(card.CanvasArea.Top < title.CanvasArea.Y)
        );
    }

    [Fact]
    public void A_country_that_extra_paint_has_completed_is_named_below_the_title()
    {
        FinishMatchWithPaintBucket(countryPercent: 93, landPercent: 4);
        RunUntil(() => UserInterface.Find("PourPaint") is not null);

        Tap("PourPaint");

        RunUntil(() => Screen.Subtitle.Text == Screen.Model.CountryModel.LocalizedName);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_result_of_a_quest_hides_the_painted_percentage_if_painting_was_not_its_goal(
        bool showsPaintedShare
    )
    {
        ServiceController
            .Get<LevelEndController>()
            .Open(
                new()
                {
                    CountryModel = WorldAssets.Countries[0],
                    SkinModel = ServiceController.Get<SkinController>().GetCurrentSkin(),
                    FillAmount = 1,
                    IsQuest = true,
                    ShowsPaintedShare = showsPaintedShare,
                }
            );
        var country = Screen.Object.GetInChildren<CountryView>(includeInactive: true)!;
        RunUntil(() => country.Progress > 0.5f);

        var isShown = Screen.Object.GetAll<Label>().Any(label => label.Text.StartsWith('+'));
        Assert.Equal(showsPaintedShare, isShown);
    }

    [Fact]
    public void The_painted_percentage_reaches_its_full_size_even_if_the_player_skips_the_paint()
    {
        FinishMatchWithPaintBucket(countryPercent: 20, landPercent: 30);
        RunUntil(() => Ui!.CurrentScreen is LevelEndScreenView);

        Screen.SkipOrContinue();
        RunUntil(() => UserInterface.Find("PourPaint") is not null);
        RunFrames(Second);

        var number = Screen.Object.GetAll<Label>().First(label => label.Text == "+30% PAINTED!");
        Assert.Equal(Vector3.One, number.Object.LocalScale);
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void The_text_below_the_result_stays_clear_of_what_is_below_it_in_every_language_and_window(
        bool hasPrizes,
        bool hasOffer
    )
    {
        const float focusGlow = 48;
        const float emptyTopOfCard = 40;
        var configuration = FeatureManager.Configuration;
        configuration.WorldV3.Config.LevelEndPaintBucketFirstTimeAppearance = hasOffer ? 0 : 99;
        configuration.GameplayMilestones.Config.LeastCoinsToMultiply = hasOffer ? 0 : 9999;
        configuration.LevelEnd.Config.AutoNavigate = false;
        if (hasPrizes)
            AnalyticsHelper.SetGameCount(FirstMatchWithPrizes - 1);
        StatisticsDataModel.Instance.BestScore = 10;
        Play(0.3f, 0.3f);
        var continueButton = hasPrizes ? "Collect" : "ToHome";
        RunUntil(() => UserInterface.Find(continueButton) is not null);
        RunFrames(Second);
        Assert.Equal(
            hasOffer,
            UserInterface.Find("PourPaint") is not null || Screen.RvMultiplierView.IsActive
        );
        var text = Screen.Subtitle;
        var country = Screen.Object.GetInChildren<CountryView>()!;

        foreach (var windowWidth in (float[])[Camera.CanvasSize.X, 3413, 4480])
        {
            Screen
                .Object.GetInChildren<SplitView>()!
                .SetSize(new(windowWidth, Camera.CanvasSize.Y));
            RunFrames(Second / 10);
            Element[] others =
            [
                .. Screen
                    .Object.GetAll<Element>()
                    .Where(element =>
                        element is RaisedButton or GameplayMilestonesPrizeCardView
                        || (element is PillLabel && element.ParentElement is RaisedButton)
                    ),
                .. windowWidth == Camera.CanvasSize.X ? [country] : Array.Empty<Element>(),
            ];
            foreach (var language in Enum.GetValues<SupportedLanguage>())
            {
                LocalizationManager.SetLanguage(language);
                text.Text = LocalizationManager.GetTranslation("LevelEnd_NewBest");
                var height = Vector2.TransformNormal(text.TextSize, text.ToCanvasMatrix).Y;
                var bottom = text.CanvasCentre.Y - height / 2;
                foreach (var other in others)
                {
                    var space =
                        other.Object.Name == continueButton ? focusGlow
                        : other is GameplayMilestonesPrizeCardView ? -emptyTopOfCard
                        : 0;
                    Assert.True(
                        bottom > other.CanvasArea.Top + space,
                        $"{other.Object.Name}, {windowWidth}, {text.Text}: {bottom - other.CanvasArea.Top}"
                    );
                }
            }
            LocalizationManager.SetLanguage(SupportedLanguage.English);
        }
    }

    void AssertNoRecordAfterMatch(float share)
    {
        Play(share, share);
        for (var i = 0; i < 10; i++)
        {
            RunFrames(Second / 2);
            Assert.DoesNotContain(Ui!.CurrentScreen!.Object.GetAll<Label>(), label =>
                label.Text.Contains("record")
            );
        }
    }

    void RunUntilTextAppears(string text) =>
        RunUntil(() => Screen.Object.GetAll<Label>().Any(label => label.Text == text));

    /// <summary>Plays a match in which the player owns the largest share of land before the final one.</summary>
    void Play(float largestShare, float finalShare)
    {
        Match.Play();
        RunFrames(Second);
        SetPlayerLandShare(largestShare);
        SetPlayerLandShare(finalShare);
        Match.FinishGame(finalShare * 100, win: false, victoryPlayer: null);
        RunUntil(() => Ui!.CurrentScreen is LevelEndScreenView);
    }

    /// <summary>Finishes a match after which the player can add a bucket of paint to the country.</summary>
    void FinishMatchWithPaintBucket(int countryPercent, int landPercent)
    {
        FeatureManager.Configuration.WorldV3.Config.LevelEndPaintBucketFirstTimeAppearance = 0;
        CurrenciesController.SetCurrency(Currency.SK, 1);
        WorldDataModel.Instance.CurrentCountryProgressInt = countryPercent;
        Match.Play();
        RunFrames(Second);
        SetPlayerLandShare(landPercent / 100f);
        Match.FinishGame(landPercent, win: false, victoryPlayer: null);
    }
}
