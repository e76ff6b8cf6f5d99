using Tolva2.ArenaItems;
using Tolva2.Audio;
using Tolva2.Breaks;
using Tolva2.Debugging;
using Tolva2.Match;
using Tolva2.Missions;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.TeamBattle;

/// <summary>Runs a team battle: checks which team has won, offers to revive the player, and ends the match.</summary>
public sealed partial class TeamBattleGameplay : Component, IService, IDebuggable
{
    const float ResultSeconds = 4.5f;
    const string MatchType = "team_battle";

    static readonly float[] TrackedPercents = [2, 5, 10, 25, 50, 75];

    readonly CachedService<TeamBattleZoneManager> _characters = new();
    readonly CachedService<RevivePopupController> _revives = new();

    /// <summary>What each revive in this match has cost.</summary>
    readonly List<CurrencyAmount> _reviveCosts = [];

    int _trackedPercentCount;
    bool _isLeaving;

    TeamBattleGameplayView? _view;

    public float MatchDurationInSeconds { get; private set; }

    public bool IsEnded { get; private set; }

    public bool IsWin { get; private set; }

    public void OnServiceInitialize()
    {
        _view = ServiceController.Get<UIController>().OpenScreenSync<TeamBattleGameplayViewV2>();
        TrackingHelper.TrackStartCustomMatch(MatchType);
        var missions = ServiceController.Get<MissionProgressController>();
        missions.ClearScope(MissionScopes.Game);
        missions.RegisterProgress(MissionMetrics.Plays, 1);
        ServiceController.Get<TolvaDebugger>().Add(this, "Team Battle");
    }

    /// <summary>Called when land has changed hands. A team that owns half of the arena wins.</summary>
    public void UpdatePercentage()
    {
        if (IsEnded)
            return;
        var (ours, theirs) = (_characters.Get().PlayerArea, _characters.Get().EnemyArea);
        _view?.Progress.SetPercentage(ours, isOurTeam: true);
        _view?.Progress.SetPercentage(theirs, isOurTeam: false);
        while (
            _trackedPercentCount < TrackedPercents.Length
            && ours * 100 >= TrackedPercents[_trackedPercentCount]
        )
            TrackLandPercentReached(TrackedPercents[_trackedPercentCount++]);
        if (ours >= 1)
            OnWin("Win by area");
        else if (theirs >= 1)
            OnLoose("Loss by area", showResult: true);
    }

    public void UpdatePlayerCount(bool animate) =>
        ShowPlayerCount(_characters.Get().Players.Count, isOurTeam: true, animate);

    public void UpdateEnemyCount(bool animate) =>
        ShowPlayerCount(_characters.Get().Enemies.Count, isOurTeam: false, animate);

    public void OnPlayerDie(TeamBattlePlayer player)
    {
        if (IsEnded)
            return;
        TrackPlayerKilled(player);
        DelayedCall.After(GameplayController.ReviveDelay, OfferRevive, owner: this);
    }

    /// <summary>Saves the player's point for the victory, and then ends the match.</summary>
    public void OnWin(string reason)
    {
        if (IsEnded)
            return;
        IsWin = true;
        ServiceController.Get<TeamBattleController>().RecordWin();
        _characters.Get().Player?.FinishGame();
        EndMatch(reason, showResult: true);
    }

    public void OnLoose(string reason, bool showResult)
    {
        if (IsEnded)
            return;
        Feedback.Play("GameOver");
        EndMatch(reason, showResult);
    }

    public void DrawDebuggerMenu(FieldGroup group)
    {
        group.ButtonField("Kill My Team", () => KillAll(_characters.Get().Players));
        group.ButtonField("Kill Enemy Team", () => KillAll(_characters.Get().Enemies));
        group.ButtonField("Kill Closest Enemy", KillClosestEnemy);
        group.ButtonField("First layout", ShowV1Layout);
    }

    protected override void OnUpdate() => MatchDurationInSeconds += Clock.Delta;

    protected override void OnDestroyed() =>
        ServiceController.TryGet<TolvaDebugger>()?.Remove(this);

    void ShowV1Layout()
    {
        if (IsEnded)
            return;
        _view = ServiceController.Get<UIController>().OpenScreenSync<TeamBattleGameplayView>();
        UpdatePercentage();
        UpdatePlayerCount(animate: false);
        UpdateEnemyCount(animate: false);
    }

    void ShowPlayerCount(int count, bool isOurTeam, bool animate)
    {
        if (!IsEnded)
            _view?.Progress.SetPlayerCount(count, isOurTeam, animate);
    }

    void OfferRevive()
    {
        if (!IsEnded)
            _revives
                .Get()
                .Show(new(_reviveCosts.Count + 1, OnRevive, OnReviveDeclined, GameMode.TeamBattle));
    }

    void OnRevive(CurrencyAmount cost)
    {
        _reviveCosts.Add(cost);
        _characters.Get().RevivePlayer();
        ServiceController
            .Get<MissionProgressController>()
            .RegisterProgress(MissionMetrics.Revives, 1);
    }

    /// <summary>Ends the match. While teammates are alive, neither team has won, so the player leaves without a result.</summary>
    void OnReviveDeclined() =>
        OnLoose("Player died", showResult: _characters.Get().Players.Count == 0);

    void EndMatch(string reason, bool showResult)
    {
        IsEnded = true;
        _revives.Get().Hide();
        TrackingHelper.TrackEndCustomMatch(MatchType, reason, IsWin ? "win" : "loose");
        if (!showResult)
        {
            ReturnToHomeScreen();
            return;
        }
        var losers = IsWin ? _characters.Get().Enemies : _characters.Get().Players;
        _view?.ShowResult(IsWin, areLosersDead: losers.Count == 0);
        DelayedCall.After(ResultSeconds, ReturnToHomeScreen, owner: this);
    }

    void ReturnToHomeScreen()
    {
        if (_isLeaving)
            return;
        _isLeaving = true;
        var area = _characters.Get().PlayerArea;
        ZandorHalvexWrapper.ShowInterstitial(
            _ =>
                EventBus.FireGameModeRequested(GameMode.Default, () =>
                    ServiceController.Get<TeamBattleController>().OnTeamBattleFinish(area)
                ),
            ignoreConditions: false,
            "TB_Game_Complete"
        );
    }

    static void KillAll(List<TeamBattlePlayer> players)
    {
        foreach (var player in players.ToArray())
            player.Die();
    }

    void KillClosestEnemy()
    {
        if (_characters.Get() is { Player: { } player, Enemies: { Count: > 0 } enemies })
            enemies
                .MinBy(enemy => Vector3.DistanceSquared(enemy.Position, player.Position))!
                .Die(killer: player);
    }
}
