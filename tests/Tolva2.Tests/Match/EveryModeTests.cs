using Tolva2.ArenaItems;
using Tolva2.Boot;
using Tolva2.Economy;
using Tolva2.Events;
using Tolva2.Match;
using Tolva2.Missions;
using Tolva2.Profiles;
using Tolva2.Screens;
using Tolva2.TeamBattle;
using Tolva2.Tests.Events;
using Tolva2.Tests.WeeklyMissions;
using Tolva2.World;

namespace Tolva2.Tests.Match;

/// <summary>Tests for what must be the same in all kinds of matches, such as pausing and quitting.</summary>
[Trait(Program.Length, Program.Long)]
public sealed class EveryModeTests : EventTest
{
    static readonly string WithJourney = Path.Combine(
        AppContext.BaseDirectory,
        "with-journey.json"
    );

    public enum MatchKind
    {
        Normal,
        Quest,
        Team,
        BattleRoyale,
        Journey,
        BonusGame,
    }

    public static TheoryData<MatchKind> All => [.. Enum.GetValues<MatchKind>()];

    static IGameModeController CurrentMode => IGameModeController.Current!;

    static bool IsMatchRunning =>
        CurrentMode is { IsInGame: true, MainPlayer: { IsStarted: true } };

    [Theory]
    [MemberData(nameof(All))]
    public void Quitting_from_the_settings_during_a_match_needs_a_second_press_to_confirm(
        MatchKind kind
    )
    {
        PrepareAndStartMatch(kind);
        PressEscape();
        RunFrames(Second);

        Tap("Quit");
        Assert.False(App.IsQuitRequested);
        Tap("Quit");

        Assert.True(App.IsQuitRequested);
    }

    [Theory]
    [MemberData(nameof(All))]
    public void Closing_the_game_during_a_match_logs_no_error_even_if_its_services_end_first(
        MatchKind kind
    )
    {
        PrepareAndStartMatch(kind);

        foreach (var services in Scenes.PersistentObjects.ToArray())
            services.Destroy();
        RestartProgram();

        Assert.Empty(TakeLoggedErrors());
    }

    [Theory]
    [InlineData(MatchKind.Normal, 50)]
    [InlineData(MatchKind.Team, 9)]
    [InlineData(MatchKind.BattleRoyale, 50)]
    public void All_characters_in_a_match_have_different_names_even_if_there_are_few_names(
        MatchKind kind,
        int nameCount
    )
    {
        string[] names = [.. Enumerable.Range(1, nameCount).Select(number => $"Name {number}")];
        ServiceController.Register(
            new ProfileController { OpponentNicknames = new(names) },
            ServiceLayers.Project
        );
        ProfileController.SetPlayerName(names[0]);

        PrepareAndStartMatch(kind);

        var used = CurrentMode.Characters.Select(character => character.PlayerName).ToList();
        Assert.True(used.Count > 1);
        Assert.Equal(used.Distinct(), used);
        Assert.All(used, name => Assert.Contains(name, names));
    }

    [Theory]
    [MemberData(nameof(All))]
    public void A_match_pauses_and_opens_the_settings_when_the_window_loses_focus(MatchKind kind)
    {
        PrepareAndStartMatch(kind);

        App.SetFocus(false);
        App.SetFocus(true);
        RunFrames(Second);

        Assert.IsType<SettingsPopupViewV2>(Ui!.CurrentPopup);
        Assert.True(Clock.IsPaused);
    }

    [Theory]
    [MemberData(nameof(All))]
    public void Pausing_a_match_stops_all_characters_until_the_match_resumes(MatchKind kind)
    {
        PrepareAndStartMatch(kind);
        Assert.NotEqual(0, CountMovingCharacters());

        CurrentMode.PauseGame();
        Assert.Equal(0, CountMovingCharacters());

        CurrentMode.ResumeGame();
        Assert.NotEqual(0, CountMovingCharacters());
    }

    [Theory]
    [InlineData(MatchKind.Normal)]
    [InlineData(MatchKind.Quest)]
    [InlineData(MatchKind.Team)]
    [InlineData(MatchKind.Journey)]
    public void Each_revive_in_a_match_costs_more_gems_than_the_one_before(MatchKind kind)
    {
        CurrenciesController.SetCurrency(Currency.SK, 1);
        CurrenciesController.SetCurrency(Currency.GE, 100);
        PrepareAndStartMatch(kind);

        long[] prices = [.. Enumerable.Range(1, 4).Select(_ => ReviveAndGetGemCost())];

        Assert.Equal([0, 3, 6, 9], prices); // the first revive costs a ticket instead of gems
    }

    [Theory]
    [InlineData(MatchKind.Normal)]
    [InlineData(MatchKind.Quest)]
    [InlineData(MatchKind.Team)]
    [InlineData(MatchKind.BattleRoyale)]
    [InlineData(MatchKind.Journey)]
    public void Missions_for_a_single_match_start_at_zero_in_every_new_match(MatchKind kind)
    {
        PrepareMatch(kind);
        MissionProgress[] missions = [new TestMission("kills_match", 4)];
        var counter = ServiceController.Get<MissionProgressController>();
        counter.Count(() => missions);
        counter.RegisterProgress(MissionMetrics.Kills, 2);

        StartMatch(kind);

        Assert.Equal(0, missions[0].CurrentActualWithBufferedProgress);
    }

    /// <summary>In battle royale, a player who is out can watch the others. After other matches, menus cover the arena.</summary>
    [Theory]
    [InlineData(MatchKind.Normal, 5, false)]
    [InlineData(MatchKind.Normal, 100, false)]
    [InlineData(MatchKind.Quest, 5, false)]
    [InlineData(MatchKind.Journey, 5, false)]
    [InlineData(MatchKind.BattleRoyale, 5, true)]
    public void Bots_stop_when_a_match_ends_but_play_on_after_the_player_dies_in_battle_royale(
        MatchKind kind,
        int landPercent,
        bool doBotsPlayOn
    )
    {
        PrepareAndStartMatch(kind);
        FeatureManager.Configuration.Gameplay.Config.PauseBotsAfterGame = true;

        if (kind == MatchKind.BattleRoyale)
            CurrentMode.MainPlayer!.Die();
        else
            Match.FinishGame(landPercent, win: landPercent == 100, victoryPlayer: null);
        RunFrames(10 * Second);

        Assert.Equal(doBotsPlayOn, CountMovingCharacters() > 0);
    }

    void PrepareAndStartMatch(MatchKind kind)
    {
        PrepareMatch(kind);
        StartMatch(kind);
        RunFrames(3 * Second);
    }

    void PrepareMatch(MatchKind kind)
    {
        if (kind == MatchKind.Journey)
        {
            ConfigurationFiles = [WithJourney];
            RestartProgram();
            Start();
        }
        SetDateAndUpdateEvents(Monday.AddDays(5));
        TeamBattleController.JoinTeam(TeamBattleController.Red);
        FeatureManager.Configuration.BonusGame.Config.IsEnabled = kind == MatchKind.BonusGame;
        if (kind != MatchKind.Quest)
            return;
        var world = ServiceController.Get<WorldSimulationController>();
        var neighbour = ServiceController.Get<WorldCountryController>().GetCountryByCode("us")!;
        world.SetCountryOwner(neighbour, world.LocalPlayer);
        ServiceController.Get<WorldQuestController>().TrySetQuestAvailable(force: true);
        ServiceController.Get<WorldQuestController>().SetQuestBeingPlayedNow(true);
    }

    void StartMatch(MatchKind kind)
    {
        var modes = ServiceController.Get<GameManager>();
        if (kind == MatchKind.Team)
            modes.SetGameModeWithTransition(GameMode.TeamBattle);
        else if (kind == MatchKind.BattleRoyale)
            modes.SetGameModeWithTransition(GameMode.BattleRoyale);
        else
            Match.Play();
        RunUntil(() => IsMatchRunning);
        if (kind != MatchKind.BonusGame)
            return;
        Match.MainPlayer!.TakeWholeArena();
        RunUntil(() => ServiceController.Get<BonusGameController>().IsBonusGameOngoing);
    }

    /// <returns>The number of gems that the revive has cost.</returns>
    long ReviveAndGetGemCost()
    {
        var before = CurrenciesController.GetCurrency(Currency.GE);
        CurrentMode.MainPlayer!.Die();
        RunFrames(2 * Second);
        ServiceController.Get<RevivePopupController>().TryToRevive();
        RunUntil(() => CurrentMode.MainPlayer is { IsDead: false });
        return before - CurrenciesController.GetCurrency(Currency.GE);
    }

    int CountMovingCharacters()
    {
        var before = Scenes
            .FindComponents<PlayerBase>()
            .ToDictionary(player => player, GetPosition);
        RunFrames(10);
        return before.Count(player =>
            player.Key.IsAlive() && GetPosition(player.Key) != player.Value
        );

        static Vector3 GetPosition(PlayerBase player) => player.Position;
    }
}
