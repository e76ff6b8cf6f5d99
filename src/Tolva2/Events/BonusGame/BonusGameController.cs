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
/// A short round for prizes, in the arena that was just won. What is picked up is paid at once, and shown when the round is over;
/// then the match ends as usual.
/// </summary>
public sealed class BonusGameController : Component, IService, IDebuggable
{
    const string MovementLockKey = "BonusGameMovementKey";
    const int PercentToWin = 99;
    const float OfferDelay = 0.5f;

    readonly CachedService<UIController> _ui = new();
    readonly CachedService<GameplayController> _match = new();

    /// <summary>What was picked up in this round.</summary>
    readonly List<GrantedPrizes> _collectedPrizes = [];

    BonusGameSpawnManager _spawner = null!;
    float _remainingTime;

    /// <summary>What a tester says a countdown lasts.</summary>
    float? _debugDuration;

    /// <summary>Another second is over, or some were added. Tells how many are left.</summary>
    public event Action<int, bool>? OnTimerTick;

    public event Action<BonusGameSpawnee, int>? OnPrizeCollected;

    /// <summary>From the beginning until the first countdown is over.</summary>
    public bool IsBonusGameOngoing { get; private set; }

    static BonusGameConfig Config => FeatureManager.Configuration.BonusGame.Config;

    public void OnServiceInitialize()
    {
        _spawner = Object.Add(new BonusGameSpawnManager());
        _spawner.OnBonusGamePrizeCollected += CollectPrize;
        _match.Get().BonusGame = new(IsBonusGameDue, StartBonusGame);
        ServiceController.TryGet<TolvaDebugger>()?.Add(this, "BonusGame", order: 1);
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

    /// <param name="finalCallback">Ends the match, whatever becomes of the round.</param>
    public void StartBonusGame(Action finalCallback) =>
        PlayBonusGameAndEndMatch(finalCallback).Forget("The bonus round");

    protected override void OnDestroyed() =>
        ServiceController.TryGet<TolvaDebugger>()?.Remove(this);

    /// <summary>After each victory, or where the road of the match leads to one.</summary>
    bool IsBonusGameDue() =>
        _match.Get().MainPlayer is { IsDead: false, ZonePercent: > PercentToWin }
        && (
            FeatureManager.Configuration.BonusGame.IsEnabled
            || ServiceController.TryGet<GameplayMilestonesController>()
                is { HasEarnedBonusGame: true }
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
                Log.Error("The bonus round broke off", e);
        }
        // With the arena the match is gone too.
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

    /// <summary>Lets the player run until the time is up, and answers how many seconds that were.</summary>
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

    /// <summary>Once in each round.</summary>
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
                .TryGet<FlyingTextController>()
                ?.ShowText(
                    new(GameplayFlyingTextType.Time, Config.BonusGameAddedTime, Colour.White)
                );
            return;
        }
        // A key is kept by itself.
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

    /// <summary>In the time of the match, which stands still while the settings are open.</summary>
    async Task Pause(float seconds)
    {
        if (!await Wait.Seconds(seconds).CancelIfDestroyed(this))
            throw new OperationCanceledException();
    }
}
