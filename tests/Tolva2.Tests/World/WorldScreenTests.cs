using Tolva2.Economy;
using Tolva2.Screens;
using Tolva2.Tests.Screens;
using Tolva2.Ui;
using Tolva2.World;
using Tolva2.WorldUi;

namespace Tolva2.Tests.World;

/// <summary>Tests in the full game for the world map, which the player can open between matches.</summary>
public sealed class WorldScreenTests : FullGameTest
{
    public WorldScreenTests() => GiveCountriesToPlayer();

    static WorldSimulationController World => ServiceController.Get<WorldSimulationController>();

    static WorldQuestController Quests => ServiceController.Get<WorldQuestController>();

    static WorldDataModel Data => WorldDataModel.Instance;

    static long Coins => CurrenciesController.GetCurrency(Currency.CO);

    static int ShownShieldCount =>
        UserInterface
            .Find("Shields")!
            .Object.GetAll<Image>()
            .Count(image => image.Picture?.Name == Tolva2.Ui.Icons.Shield.Name);

    [Fact]
    public void Opening_the_world_map_shows_all_attacks_since_the_last_visit_in_the_attack_log()
    {
        var attacker = World.AllOpponents.First();
        foreach (var code in (string[])["us", "mx"])
        {
            World.AddUserShields(-1);
            World.AddAttackLogEntry(WorldAttackLogEntryTypes.Attack, Country(code), attacker);
        }

        Tap("World");
        RunUntil(() => Ui!.CurrentScreen is WorldScreenView);
        Assert.Null(Ui!.CurrentPopup);
        Assert.Equal(3, ShownShieldCount);
        RunUntil(() => Ui!.CurrentPopup is WorldActivityLogPopupView);
        Assert.Equal(3, ShownShieldCount);
        RunFrames(8 * Second);

        Assert.Equal(1, ShownShieldCount);
        Assert.Equal(
            ["Mexico", "United States"],
            GetAttackLogTexts().Select(text => text.Contains("Mexico") ? "Mexico" : "United States")
        );
        Tap("Close");
        RunFrames(Second);
        Clock.SetUtc(Clock.UtcNow.AddHours(6.1));
        RunFrames(Second);
        Assert.Equal(3, ShownShieldCount);
    }

    [Fact]
    public void The_attack_log_does_not_open_while_the_player_is_waiting_for_a_free_shield()
    {
        World.AddUserShields(-2);
        World.AddAttackLogEntry(
            WorldAttackLogEntryTypes.Attack,
            Country("us"),
            World.AllOpponents.First()
        );
        Tap("World");
        RunUntil(() => UserInterface.Find("Free") is not null);
        Tap("Free");
        RunFrames(3 * Second);

        Assert.Null(Ui!.CurrentPopup);
        Tap("LeaveBreak");
        RunUntil(() => Ui!.CurrentPopup is WorldActivityLogPopupView);
    }

    [Fact]
    public void The_attack_log_waits_for_the_next_visit_to_the_map_if_a_lost_quest_can_be_tried_again()
    {
        World.AddAttackLogEntry(
            WorldAttackLogEntryTypes.Attack,
            Country("us"),
            World.AllOpponents.First()
        );
        Assert.NotNull(Quests.GetCurrentQuest());
        Quests.SetQuestBeingPlayedNow(true);

        EventBus.FireCoreMatchFinished(30);
        RunUntil(() => Ui!.CurrentScreen is WorldScreenView);
        RunFrames(5 * Second);
        Assert.Null(Ui!.CurrentPopup);

        Tap("Home");
        RunUntil(() => Ui!.CurrentScreen is HomeScreenView);
        Tap("World");
        RunUntil(() => Ui!.CurrentPopup is WorldActivityLogPopupView);
    }

    [Fact]
    public void The_attack_log_offers_no_extra_shield_to_a_player_who_already_has_all_shields()
    {
        var attacker = World.AllOpponents.First();
        World.AddAttackLogEntry(WorldAttackLogEntryTypes.Attack, Country("us"), attacker);

        Tap("World");
        RunUntil(() => ShownShieldCount == 2);

        Assert.Null(UserInterface.Find("Free"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // another shield returns by itself during the replay
    public void A_shield_gained_while_the_attack_log_replays_the_attacks_is_kept(
        bool doesShieldReturn
    )
    {
        var attacker = World.AllOpponents.First();
        World.AddUserShields(-2);
        foreach (var code in (string[])["us", "mx"])
            World.AddAttackLogEntry(WorldAttackLogEntryTypes.Attack, Country(code), attacker);
        CurrenciesController.SetCurrency(Currency.SK, 1);
        Tap("World");
        RunUntil(() => ShownShieldCount == 2);

        Assert.Null(UserInterface.Find("BuyGoldenShield"));
        Tap("Free");
        if (doesShieldReturn)
            Clock.SetUtc(Clock.UtcNow.AddHours(3.1));
        RunUntil(() => UserInterface.Find("BuyGoldenShield") is not null);

        Assert.IsType<WorldActivityLogPopupView>(Ui!.CurrentPopup);
        Assert.Equal(doesShieldReturn ? 3 : 2, ShownShieldCount);
    }

    [Fact]
    public void The_badge_for_a_quest_disappears_from_the_nav_bar_when_the_quest_expires()
    {
        var badge = ServiceController
            .Get<NavBarController>()
            .Tabs.Single(tab => tab is { Name: "World", Object.IsActive: true })
            .Badge;
        OpenMap();
        Tap("Home");
        RunFrames(Second);
        Assert.True(badge.HasNotification);

        Clock.SetUtc(Clock.UtcNow.AddMinutes(16));
        RunFrames(2);

        Assert.False(badge.HasNotification);
    }

    [Fact]
    public void A_quest_marker_on_the_world_map_replaces_the_marker_of_the_country_owner()
    {
        var country = Quests.GetCurrentQuest()!.Country;
        World.SetCountryOwner(country, World.AllOpponents.First());
        OpenMap();
        // The quest marker is off-screen. This tap moves the map there.
        Tap("Quest");
        RunFrames(Second);

        Assert.NotNull(UserInterface.Find("Quest"));
        Assert.Null(UserInterface.Find(country.Code));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void A_double_click_on_the_shield_offer_buys_only_one_shield(int missingShields)
    {
        World.AddUserShields(-missingShields);
        CurrenciesController.SetCurrency(Currency.SK, 2);
        Tap("World");
        RunFrames(Second);

        var more = UserInterface.Find("Free")!.CanvasCentre;
        TapAt(more);
        RunFrames(Second / 4);
        TapAt(more);
        RunFrames(2 * Second);

        Assert.Equal(1, CurrenciesController.GetCurrency(Currency.SK));
        Assert.Equal(missingShields > 1, UserInterface.Find("Free") is not null);
    }

    [Fact]
    public void The_golden_shield_costs_20_gems_and_blocks_attacks_for_three_days()
    {
        var attacker = World.AllOpponents.First();
        World.AddAttackLogEntry(WorldAttackLogEntryTypes.Attack, Country("us"), attacker);
        CurrenciesController.SetCurrency(Currency.GE, 50);
        OpenMap();
        RunFrames(3 * Second);

        Tap("BuyGoldenShield");
        RunFrames(Second);
        Assert.Null(UserInterface.Find("BuyGoldenShield"));
        Assert.Equal(30, CurrenciesController.GetCurrency(Currency.GE));

        LeaveOnlyPlayerToAttack(attacker);
        World.Step(canInteractWithPlayer: true);
        Assert.Equal((3, 2), (World.LocalPlayer.Shields, World.LocalPlayer.Countries.Count));
        Assert.Equal(
            WorldAttackLogEntryTypes.AttackGoldenShield,
            World.StateModel.AttackLogPendingEntries[^1].Type
        );
        Clock.SetUtc(Clock.UtcNow.AddDays(3));
        RunFrames(Second);
        Assert.False(World.IsGoldenShieldActive);
        Assert.Equal(3, ShownShieldCount);
    }

    [Fact]
    public void Conquering_the_whole_world_pays_back_gems_for_the_unused_days_of_the_golden_shield()
    {
        CurrenciesController.SetCurrency(Currency.GE, 50);
        GoldenShieldPurchase.BuyAndActivate();
        Clock.SetUtc(Clock.UtcNow.AddDays(1.5));

        ServiceController.Get<WorldController>().SetInWorldCompletionMode();

        Assert.False(World.IsGoldenShieldActive || GoldenShieldPurchase.IsOpen);
        Assert.Equal(40, CurrenciesController.GetCurrency(Currency.GE));
    }

    [Fact]
    public void A_player_who_has_conquered_the_whole_world_still_owns_all_of_it_after_a_restart()
    {
        World.GiveCountriesToPlayer(WorldAssets.Countries, nextCountry: Country("us"));
        Data.CurrentCountryProgressInt = WorldDataModel.FullProgress;
        ServiceController.Get<WorldController>().SetInWorldCompletionMode();
        World.Save();

        EventBus.ResetAllEvents();
        RestartProgram();
        Start();

        Assert.Equal(
            (3, WorldAssets.Countries.Count),
            (World.LocalPlayer.Shields, World.LocalPlayer.Countries.Count)
        );

        // After the next match, opponents are back. The same countries must be offered again after a restart.
        EventBus.FireCoreMatchFinished(30);
        var offered = GetOfferedCountryCodes();
        EventBus.ResetAllEvents();
        RestartProgram();
        Start();
        RunUntil(() => Ui!.CurrentScreen is WorldScreenView);
        Assert.NotEmpty(offered);
        Assert.Equal(offered, GetOfferedCountryCodes());

        static string[] GetOfferedCountryCodes() =>
            [
                .. ServiceController
                    .Get<WorldMapView>()
                    .ChoosableCountries.Select(country => country.CountryModel.Code),
            ];
    }

    [Fact]
    public void Coins_earned_by_owned_countries_can_be_claimed_only_once_even_after_a_restart()
    {
        Clock.SetUtc(Clock.UtcNow.AddHours(5));
        OpenMap();

        Tap("Claim");
        RunFrames(Second);
        Assert.Equal(200, Coins);
        Assert.Null(UserInterface.Find("Claim"));

        EventBus.ResetAllEvents();
        RestartProgram();
        Start();
        OpenMap();
        Assert.Null(UserInterface.Find("Claim"));
        Assert.Equal(200, Coins);
    }

    [Theory]
    [InlineData(30, false)]
    [InlineData(100, true)]
    public void Playing_a_quest_conquers_its_country_only_if_the_player_wins_the_match(
        int landPercent,
        bool isWon
    )
    {
        Data.CurrentCountryProgressInt = 40;
        var country = Quests.GetCurrentQuest()!.Country;
        OpenMap();
        // The quest marker is off-screen. The first tap moves the map there.
        Tap("Quest");
        RunFrames(Second);
        Assert.Null(Ui!.CurrentPopup);
        Tap("Quest");
        RunFrames(Second);
        Tap("Play");
        RunUntil(() => Match.IsInGame);
        RunFrames(2 * Second);
        Assert.Equal(
            country.Code,
            ServiceController.Get<WorldCountryController>().GetPlayerPlayingCountry()!.Code
        );

        Match.FinishGame(landPercent, win: isWon, victoryPlayer: null);
        RunUntil(() => Ui!.CurrentScreen is WorldScreenView);

        Assert.Equal(isWon, World.LocalPlayer.Countries.Contains(country));
        Assert.Equal(("ca", 40), (Data.CurrentCountryCode, Data.CurrentCountryProgressInt));
        Assert.Equal(isWon, Quests.LatestQuest!.IsOver);
        Assert.False(Quests.IsQuestBeingPlayedNow);
    }

    [Fact]
    public void A_continent_unlocked_by_a_quest_is_celebrated_at_the_next_start_of_the_game()
    {
        ServiceController
            .Get<WorldContinentController>()
            .DebugOwnAllCountriesUntilUnlockRequirementMet(minusOne: true);
        var quest = Quests.GetCurrentQuest()!;
        quest.IsCompleted = true;
        ServiceController
            .Get<WorldCountryController>()
            .TryConquerCountry(quest.Country, byQuest: true);
        Quests.Save();

        EventBus.ResetAllEvents();
        RestartProgram();
        Start();

        RunUntil(() => Ui!.CurrentPopup is ContinentUnlockedView);
        RunUntil(() => Ui!.CurrentPopup is null);
        Assert.IsType<WorldScreenView>(Ui!.CurrentScreen);

        // If the player skips the rest of the celebration, the coast of the new continent must stop flashing.
        RunFrames(Second / 2);
        Tap("Anywhere");
        RunFrames(1);
        Assert.Empty(ServiceController.Get<WorldContinentMapView>().Object.GetAll<Line>());
    }

    /// <summary>Gives the player two countries. A third one is the current country.</summary>
    static void GiveCountriesToPlayer()
    {
        foreach (var code in (string[])["us", "mx"])
            World.SetCountryOwner(Country(code), World.LocalPlayer);
        Data.CurrentCountryCode = "ca";
        World.Save();
        ServiceController.Get<NavBarUnlocksController>().UpdateNavBar(GameMode.Default);
    }

    /// <summary>Changes the owners of countries so that the opponent can attack only the player.</summary>
    static void LeaveOnlyPlayerToAttack(WorldV3PlayerModel attacker)
    {
        World.SetCountryOwner(Country("gt"), attacker);
        foreach (var opponent in World.AllOpponents.ToArray())
            if (opponent != attacker)
                opponent.Countries.Clear();
        foreach (var code in (string[])["bz", "sv", "hn", "ni", "cr", "pa", "cu"])
            World.AllOpponents.Last().Countries.Add(Country(code));
    }

    static IEnumerable<string> GetAttackLogTexts() =>
        UserInterface
            .Find("Log")!
            .Object.GetAll<Label>()
            .Where(label => label.Text.Contains("was stopped"))
            .OrderByDescending(label => label.CanvasCentre.Y)
            .Select(label => label.Text);

    static WorldV3CountryModel Country(string code) =>
        WorldAssets.Countries.First(country => country.Code == code);

    void OpenMap()
    {
        Tap("World");
        RunFrames(Second);
    }
}
