using Tolva2.Calendar;
using Tolva2.Characters;
using Tolva2.Cloud;
using Tolva2.Debugging;
using Tolva2.EconomyUi;
using Tolva2.Events;
using Tolva2.Match;
using Tolva2.Missions;

namespace Tolva2.TeamBattle;

/// <summary>Controls the team battle event, which takes place every weekend: the teams, the scores and the prize.</summary>
public sealed class TeamBattleController : HomeScreenEventController, IGameModeController
{
    public const int Red = 1;
    public const int Blue = 2;

    const string TeamKey = "TeamBattle.Team";
    const string SeedKey = "TeamBattle.Seed";
    const string ScoreKey = "TeamBattle.LocalPlayerScore";
    const string RedeemKey = "TeamBattle.LastEventToRedeem";
    const string MatchesKey = "TeamBattle.MatchesPlayed";

    readonly CachedService<ITimeController> _clock = new();
    readonly CachedService<TeamBattleZoneManager> _characters = new();
    readonly CachedService<TeamBattleZonesManager> _zones = new();

    /// <summary>Whether the event's screen has opened since the last match. If not, it opens to ask for a team.</summary>
    bool _wasOpenedSinceMatch;

    /// <summary>Whether the player has just returned from a team battle.</summary>
    bool _hasJustPlayed;

    /// <summary>Whether the player has won a point that the event's screen has not shown yet.</summary>
    bool _hasNewPoint;

    /// <summary>The player's team: <see cref="Red"/>, <see cref="Blue"/>, or 0 before the player has chosen.</summary>
    public static int Team
    {
        get => TolvaStorage.GetInt(TeamKey);
        private set => TolvaStorage.SetInt(TeamKey, value);
    }

    /// <summary>Number of matches that the player has won for the team since the last prize.</summary>
    public static int LocalPlayerScore
    {
        get => TolvaStorage.GetInt(ScoreKey);
        private set => TolvaStorage.SetInt(ScoreKey, value);
    }

    /// <summary>ID of the weekend for which the player will get a prize, or 0.</summary>
    static int LastEventToRedeem
    {
        get => TolvaStorage.GetInt(RedeemKey);
        set => TolvaStorage.SetInt(RedeemKey, value);
    }

    public TeamColor OurTeamColor => TeamNames.GetTeamColor(Team);

    public bool IsInGame => true;

    public bool IsStarted => true;

    public bool IsPaused { get; set; }

    public PlayerBase? MainPlayer => _characters.TryGet()?.Player;

    public IReadOnlyList<PlayerBase> Characters => _characters.TryGet()?.LivingCharacters ?? [];

    public IReadOnlyList<ZoneBase> Zones => _zones.TryGet()?.GetZones() ?? [];

    public float MatchDurationInSeconds =>
        ServiceController.TryGet<TeamBattleGameplay>()?.MatchDurationInSeconds ?? 0;

    public static bool IsBattleInProgress => EventsController.IsEventActive(EventId.TeamBattle);

    public TimeSpan MissingTime => Calendar.GetEventMissingTime(Config);

    /// <summary>Whether the player can collect a prize for a weekend that is over.</summary>
    public static bool IsPrizeDue =>
        LastEventToRedeem != 0
        && Team != 0
        && !(
            IsBattleInProgress
            && LastEventToRedeem == EventsController.GetLastEventInstanceId(EventId.TeamBattle)
        );

    protected override EventConfig Config => Settings;

    /// <summary>Whether there is a prize to collect, a new score to see, or a team to choose.</summary>
    protected override bool ShouldOpenAutomatically =>
        IsPrizeDue
        || (IsBattleInProgress && (_hasJustPlayed || (Team == 0 && !_wasOpenedSinceMatch)));

    protected override string Title => "Team Battle Event";

    static TeamBattleConfig Settings => FeatureManager.Configuration.TeamBattle.Config;

    public override void OnServiceInitialize()
    {
        base.OnServiceInitialize();
        EventBus.GameStartedAllModes += OnMatchStarted;
    }

    public override void Dispose()
    {
        EventBus.GameStartedAllModes -= OnMatchStarted;
        base.Dispose();
    }

    public override void OnEventStarted(int instanceId) => Refresh();

    /// <summary>If the event's screen is open, it shows the prize now. Otherwise, the home screen does so later.</summary>
    public override void OnEventExpired(int instanceId)
    {
        Button.Disable();
        if (
            !IsPrizeDue
            || Ui.CurrentPopup is not null
            || Ui.CurrentScreen is not TeamBattleScreenView
        )
            return;
        Ui.Clear();
        Open();
    }

    /// <summary>Returns the current scores or, while a prize is due, those at the end of the event.</summary>
    public TeamBattleData GenerateTeamBattleData() =>
        TeamBattleScores.SimulateScores(
            IsPrizeDue ? EndDate : _clock.Get().LocalNow,
            EndDate.AddHours(-Settings.DurationsInHours[0]),
            EndDate,
            TolvaStorage.GetInt(SeedKey),
            LocalPlayerScore
        );

    public override void Open()
    {
        (_wasOpenedSinceMatch, _hasJustPlayed) = (true, false);
        ServiceController.Get<HeaderView>().Hide();
        Ui.OpenScreenSync<TeamBattleScreenViewV2>();
    }

    public static void JoinTeam(int team)
    {
        Team = team;
        TolvaStorage.SetInt(SeedKey, Dice.Game.Next(int.MaxValue));
    }

    public static void Play() => EventBus.FireGameModeRequested(GameMode.TeamBattle);

    /// <summary>Adds a point for the player's team, and entitles the player to the prize of this weekend.</summary>
    public void RecordWin()
    {
        LocalPlayerScore++;
        LastEventToRedeem = EventsController.GetLastEventInstanceId(EventId.TeamBattle);
        _hasNewPoint = true;
    }

    /// <summary>Returns whether the player has won a new point. The next call returns false.</summary>
    public bool GetAndClearHasNewPoint()
    {
        var isNew = _hasNewPoint;
        _hasNewPoint = false;
        return isNew;
    }

    /// <summary>Pays out the prize, and takes the player out of the team. Returns null if no prize is due.</summary>
    public static GrantedPrizes? Redeem()
    {
        if (!IsPrizeDue)
            return null;
        Team = 0;
        LastEventToRedeem = 0;
        LocalPlayerScore = 0;
        TolvaStorage.SetInt(MatchesKey, 1);
        return TeamBattlePrizes.GrantPrizes();
    }

    public void OnGameModeLoaded()
    {
        TolvaStorage.SetInt(MatchesKey, TolvaStorage.GetInt(MatchesKey) + 1);
        IsPaused = false;
        ServiceController.Get<CameraZoom>().ResetForMatch(startsAtMinSize: false);
        EventBus.FireGameModeLoaded(this);
        EventBus.FireGameStartedAllModes(GameMode.TeamBattle);
        EventBus.FireGameStarted(CharactersManager.SelectedHero);
    }

    /// <summary>Called when the player returns from a team battle to the home screen.</summary>
    /// <param name="playerArea">Land of the player's team at the end. 1 is half of the arena.</param>
    public void OnTeamBattleFinish(float playerArea)
    {
        _hasJustPlayed = true;
        EventBus.FireGameFinishedAllModes(GameMode.TeamBattle);
        EventBus.FireGameEnded(CharactersManager.SelectedHero, Maths.Round(playerArea * 100));
        ServiceController.Get<MissionProgressController>().ClearScope(MissionScopes.Game);
    }

    public override void DrawDebuggerMenu(FieldGroup group)
    {
        group.ButtonField("Win for the team", RecordWin);
        group.ButtonField("Leave the team", () => Team = 0);
        group.ButtonField("First layout", () => Ui.OpenScreenSync<TeamBattleScreenView>());
    }

    void OnMatchStarted(GameMode mode) => _wasOpenedSinceMatch = false;

    protected override void Refresh()
    {
        if (!IsBattleInProgress)
        {
            Button.Disable();
            return;
        }
        Button.Initialize(EndDate);
        var share = GenerateTeamBattleData().OurScoreFraction;
        Button.SetBadgeText($"{share * 100:0}%");
        Button.SetBadgeFill(share, OurTeamColor.GetColour());
    }
}
