using Tolva2.ArenaItems;
using Tolva2.Boot;
using Tolva2.Economy;
using Tolva2.Events;
using Tolva2.Match;
using Tolva2.Missions;
using Tolva2.Screens;
using Tolva2.TeamBattle;
using Tolva2.Tests.Events;
using Tolva2.Tests.WeeklyMissions;
using Tolva2.World;

namespace Tolva2.Tests.Match;

/// <summary>What the rooms around a match may rely on, whatever the match is.</summary>
[Trait(Program.Length, Program.Long)]
public sealed class EveryModeTests : EventTest
{
    static readonly string WithJourney = Path.Combine(
        AppContext.BaseDirectory,
        "with-journey.json"
    );

    public enum Kind
    {
        Classic,
        Quest,
        Team,
        Lava,
        Journey,
        BonusRound,
    }

    public static TheoryData<Kind> All => [.. Enum.GetValues<Kind>()];

    static IGameModeController Running => IGameModeController.Current!;

    static bool IsPlayed => Running is { IsInGame: true, MainPlayer: { IsStarted: true } };

    [Theory]
    [MemberData(nameof(All))]
    public void Quitting_from_the_settings_during_a_match_needs_a_second_press_to_confirm(Kind kind)
    {
        Begin(kind);
        PressEscape();
        RunFrames(Second);

        Tap("Quit");
        Assert.False(App.IsQuitRequested);
        Tap("Quit");

        Assert.True(App.IsQuitRequested);
    }

    [Theory]
    [MemberData(nameof(All))]
    public void A_match_pauses_and_opens_the_settings_when_the_window_loses_focus(Kind kind)
    {
        Begin(kind);

        App.SetFocus(false);
        App.SetFocus(true);
        RunFrames(Second);

        Assert.IsType<SettingsPopupViewV2>(Ui!.CurrentPopup);
        Assert.True(Clock.IsPaused);
    }

    [Theory]
    [MemberData(nameof(All))]
    public void Pausing_a_match_stops_all_characters_until_the_match_resumes(Kind kind)
    {
        Begin(kind);
        Assert.NotEqual(0, CountMoving());

        Running.PauseGame();
        Assert.Equal(0, CountMoving());

        Running.ResumeGame();
        Assert.NotEqual(0, CountMoving());
    }

    [Theory]
    [InlineData(Kind.Classic)]
    [InlineData(Kind.Quest)]
    [InlineData(Kind.Team)]
    [InlineData(Kind.Journey)]
    public void Each_revive_in_a_match_costs_more_gems_than_the_one_before(Kind kind)
    {
        CurrenciesController.SetCurrency(Currency.SK, 1);
        CurrenciesController.SetCurrency(Currency.GE, 100);
        Begin(kind);

        long[] prices = [.. Enumerable.Range(1, 4).Select(_ => DieAndComeBack())];

        Assert.Equal([0, 3, 6, 9], prices); // the first one took the ticket
    }

    [Theory]
    [InlineData(Kind.Classic)]
    [InlineData(Kind.Quest)]
    [InlineData(Kind.Team)]
    [InlineData(Kind.Lava)]
    [InlineData(Kind.Journey)]
    public void Missions_for_a_single_match_start_at_zero_in_every_new_match(Kind kind)
    {
        Prepare(kind);
        MissionProgress[] missions = [new Some("kills_match", 4)];
        var counter = ServiceController.Get<MissionProgressController>();
        counter.Count(() => missions);
        counter.RegisterProgress(MissionMetrics.Kills, 2);

        Enter(kind);

        Assert.Equal(0, missions[0].CurrentActualWithBufferedProgress);
    }

    /// <summary>Nobody paints behind the menu; only who lost in the lava can watch the others.</summary>
    [Theory]
    [InlineData(Kind.Classic, 5, false)]
    [InlineData(Kind.Classic, 100, false)]
    [InlineData(Kind.Quest, 5, false)]
    [InlineData(Kind.Journey, 5, false)]
    [InlineData(Kind.Lava, 5, true)]
    public void Bots_stop_when_a_match_ends_but_play_on_after_the_player_dies_in_battle_royale(
        Kind kind,
        int percent,
        bool doPlayOn
    )
    {
        Begin(kind);
        FeatureManager.Configuration.Gameplay.Config.PauseBotsAfterGame = true;

        if (kind == Kind.Lava)
            Running.MainPlayer!.Die();
        else
            Match.FinishGame(percent, win: percent == 100, victoryPlayer: null);
        RunFrames(10 * Second);

        Assert.Equal(doPlayOn, CountMoving() > 0);
    }

    void Begin(Kind kind)
    {
        Prepare(kind);
        Enter(kind);
        RunFrames(3 * Second);
    }

    void Prepare(Kind kind)
    {
        if (kind == Kind.Journey)
        {
            Configurations = [WithJourney];
            RestartProgram();
            Start();
        }
        TurnTo(Monday.AddDays(5));
        TeamBattleController.JoinTeam(TeamBattleController.Red);
        FeatureManager.Configuration.BonusGame.Config.IsEnabled = kind == Kind.BonusRound;
        if (kind != Kind.Quest)
            return;
        var world = ServiceController.Get<WorldSimulationController>();
        var neighbour = ServiceController.Get<WorldCountryController>().GetCountryByCode("us")!;
        world.SetCountryOwner(neighbour, world.LocalPlayer);
        ServiceController.Get<WorldQuestController>().TrySetQuestAvailable(force: true);
        ServiceController.Get<WorldQuestController>().SetQuestBeingPlayedNow(true);
    }

    void Enter(Kind kind)
    {
        var modes = ServiceController.Get<GameManager>();
        if (kind == Kind.Team)
            modes.SetGameModeWithTransition(GameMode.TeamBattle);
        else if (kind == Kind.Lava)
            modes.SetGameModeWithTransition(GameMode.BattleRoyale);
        else
            Match.Play();
        RunUntil(() => IsPlayed);
        if (kind != Kind.BonusRound)
            return;
        Match.MainPlayer!.TakeWholeArena();
        Match.MainPlayer.SetPercent();
        RunUntil(() => ServiceController.Get<BonusGameController>().IsBonusGameOngoing);
    }

    /// <returns>In gems.</returns>
    long DieAndComeBack()
    {
        var before = CurrenciesController.GetCurrency(Currency.GE);
        Running.MainPlayer!.Die();
        RunFrames(2 * Second);
        ServiceController.Get<RevivePopupController>().TryToRevive();
        RunUntil(() => Running.MainPlayer is { IsDead: false });
        return before - CurrenciesController.GetCurrency(Currency.GE);
    }

    int CountMoving()
    {
        var before = Scenes.FindComponents<PlayerBase>().ToDictionary(player => player, Place);
        RunFrames(10);
        return before.Count(player => player.Key.IsAlive() && Place(player.Key) != player.Value);

        static Vector3 Place(PlayerBase player) => player.Position;
    }
}
