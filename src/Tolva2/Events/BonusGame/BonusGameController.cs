using Tolva2.ArenaItems;
using Tolva2.Breaks;
using Tolva2.Chests;
using Tolva2.Debugging;
using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Events;

/// <summary>
/// Controls the bonus game: a short round after a victory, in which the player collects prizes in the conquered arena. The prizes
/// go to the wallet at once and are shown after the round. Then the match ends.
/// </summary>
public sealed class BonusGameController : Component, IService, IDebuggable
{
    const string MovementLockKey = "BonusGameMovementKey";
    const int PercentToWin = 99;
    const float OfferDelay = 0.5f;

    readonly CachedService<UIController> _ui = new();
    readonly CachedService<GameplayController> _match = new();

    readonly List<GrantedPrizes> _collectedPrizes = [];
    readonly BonusGameSpawnManager _spawner = new();

    float _remainingTime;

    /// <summary>How many seconds each countdown lasts if a tester has set this, or null for the normal time.</summary>
    float? _debugDuration;

    /// <summary>Raised when the remaining time changes: with the seconds left, and true if a clock pickup added some.</summary>
    public event Action<int, bool>? OnTimerTick;

    public event Action<BonusGameSpawnee, int>? OnPrizeCollected;

    /// <summary>Whether the bonus game is running. False after the first countdown, even if extra time follows.</summary>
    public bool IsBonusGameOngoing { get; private set; }

    static BonusGameConfig Config => FeatureManager.Configuration.BonusGame.Config;

    public void OnServiceInitialize()
    {
        Object.Add(_spawner);
        _spawner.OnBonusGamePrizeCollected += CollectPrize;
        _match.Get().BonusGame = new(IsBonusGameDue, StartBonusGame);
        ServiceController.Get<TolvaDebugger>().Add(this, "BonusGame", order: 1);
    }

    public void DrawDebuggerMenu(FieldGroup group)
    {
        group.FloatField("Set Duration", _debugDuration ?? Config.BonusGameDuration, seconds =>
            _debugDuration = seconds
        );
        group.ToggleField(
            "Override duration",
            _debugDuration is not null,
            isOn => _debugDuration = isOn ? Config.BonusGameDuration : null,
            () => _debugDuration is not null
        );
    }

    /// <summary>Starts the bonus game instead of ending the match.</summary>
    /// <param name="finalCallback">Callback that ends the match. It runs even if the bonus game fails with an error.</param>
    public void StartBonusGame(Action finalCallback) =>
        PlayBonusGameAndEndMatch(finalCallback).Forget("Ending the match after the bonus game");

    protected override void OnDestroyed() =>
        ServiceController.TryGet<TolvaDebugger>()?.Remove(this);

    /// <summary>
    /// Whether a bonus game follows the match: the player has won, and the bonus game is enabled for all victories or was a prize
    /// in this match.
    /// </summary>
    bool IsBonusGameDue() =>
        _match.Get().MainPlayer is { IsDead: false, ZonePercent: > PercentToWin }
        && (
            FeatureManager.Configuration.BonusGame.IsEnabled
            || ServiceController.Get<GameplayMilestonesController>().HasEarnedBonusGame
        );

    async Task PlayBonusGameAndEndMatch(Action endMatch)
    {
        try
        {
            await Play();
        }
        catch (Exception e)
        {
            if (e is not OperationCanceledException)
                Log.Error("The bonus game failed, so the match ends now", e);
        }
        // This component was destroyed together with the match, so there is nothing left to end.
        if (!this.IsAlive())
            return;
        SetBonusGameOngoing(false);
        _spawner.OnBonusGameEnd();
        endMatch();
    }

    async Task Play()
    {
        _collectedPrizes.Clear();
        SetBonusGameOngoing(true);
        _match.Get().MainPlayer!.SetFinished();
        SetPlayerFrozen(true);
        TrackingHelper.TrackBonusGameStarted();
        if (_ui.Get().OpenScreenSync<BonusGameScreenView>() is not { } screen)
            return;
        await screen.PlayIntro(_spawner.OnBonusGameStart);
        var played = await RunCountdown(Config.BonusGameDuration);
        SetBonusGameOngoing(false);
        var added = 0;
        if (await OfferMoreTime())
        {
            await screen.AnimateAdditionalTime();
            added = await RunCountdown(Config.AdditionalTimeForRV);
        }
        TrackingHelper.TrackBonusGameEnded(played, added);
        var prizes = GrantedPrizes.Combine(_collectedPrizes, Placement.bonus_game);
        await screen.ShowWonPrizes(prizes);
        _spawner.OnBonusGameEnd();
        await prizes.OpenChests();
    }

    /// <summary>
    /// Lets the player run until the time is up. Returns how many seconds that took. This can be more than
    /// the given seconds, because clocks that the player collects add time.
    /// </summary>
    async Task<int> RunCountdown(float seconds)
    {
        var start = Clock.Time;
        SetPlayerFrozen(false);
        _remainingTime = _debugDuration ?? seconds;
        while (_remainingTime > 0)
        {
            await Pause(1);
            _remainingTime--;
            RaiseTimerTick(isTimeAdded: false);
        }
        SetPlayerFrozen(true);
        return (int)(Clock.Time - start);
    }

    /// <summary>Offers extra time in return for waiting a few seconds. Returns whether the player gets it.</summary>
    async Task<bool> OfferMoreTime()
    {
        var isPossible =
            !FeatureManager.Configuration.RvUxImprovements.IsEnabled
            || ServiceController.Get<ZandorHalvexWrapper>().IsRVOrSkipItsAvailable;
        if (!Config.AdditionalTimeWithRVEnabled || !isPossible)
            return false;
        await Pause(OfferDelay);
        if (_ui.Get().OpenPopup<BonusGameRvPopupView>() is not { } popup)
            return false;
        TrackingHelper.TrackBonusGameRvPopupOpen();
        bool? isAccepted = null;
        popup.OnBonusGameRV += answer => isAccepted = answer;
        if (!await Wait.Until(() => isAccepted is not null).CancelIfDestroyed(this))
            throw new OperationCanceledException();
        TrackingHelper.TrackBonusGameRvPopupClosed(isAccepted!.Value);
        return isAccepted.Value;
    }

    void CollectPrize(BonusGameSpawnee prize)
    {
        if (prize.Type == BonusGamePrizeType.Clock)
        {
            _remainingTime += Config.BonusGameAddedTime;
            RaiseTimerTick(isTimeAdded: true);
            ServiceController
                .Get<FlyingTextController>()
                .ShowText(
                    new(GameplayFlyingTextType.Time, Config.BonusGameAddedTime, Colour.White)
                );
            return;
        }
        // Keys have no TapId, because the key pickup itself gives the key to the player.
        var amount = prize.TapId == "" ? default : ChestsAdapter.ResolvePrize(prize.TapId);
        if (amount.Currency != Currency.None)
            _collectedPrizes.Add(GrantedPrizes.Grant([amount], Placement.bonus_game));
        FlyingCurrencyText.Show(amount);
        var count = amount.Currency is Currency.None or Currency.CHEST ? 1 : amount.Quantity;
        Safely.Raise(OnPrizeCollected, prize, count);
    }

    void RaiseTimerTick(bool isTimeAdded) =>
        Safely.Raise(OnTimerTick, (int)_remainingTime, isTimeAdded);

    void SetBonusGameOngoing(bool isOngoing)
    {
        if (IsBonusGameOngoing == isOngoing)
            return;
        IsBonusGameOngoing = isOngoing;
        EventBus.FireOnBonusGameGameplayStartEnd(isOngoing);
    }

    void SetPlayerFrozen(bool isFrozen) =>
        _match.Get().MainPlayer?.SetMovementEnabled(!isFrozen, MovementLockKey);

    /// <summary>Waits in game time, which stands still while the settings are open. Throws if the match is destroyed.</summary>
    async Task Pause(float seconds)
    {
        if (!await Wait.Seconds(seconds).CancelIfDestroyed(this))
            throw new OperationCanceledException();
    }
}
