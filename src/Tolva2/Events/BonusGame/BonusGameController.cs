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
    const string MovementLock = "BonusGameMovementKey";
    const int PercentToWin = 99;
    const float OfferDelay = 0.5f;

    readonly CachedService<UIController> _ui = new();
    readonly CachedService<GameplayController> _match = new();

    /// <summary>What was picked up in this round.</summary>
    readonly List<PaidPrizes> _prizes = [];

    BonusGameSpawnManager _spawner = null!;
    float _remainingTime;

    /// <summary>What a tester says a countdown lasts.</summary>
    float? _overriddenDuration;

    /// <summary>Another second is over, or some were added. Tells how many are left.</summary>
    public event Action<int, bool>? OnTimerTick;

    public event Action<BonusGameSpawnee, int>? OnPrizeCollected;

    /// <summary>From the beginning until the first countdown is over.</summary>
    public bool IsBonusGameOngoing { get; private set; }

    static BonusGameConfig Config => FeatureManager.Configuration.BonusGame.Config;

    public void OnServiceInitialize()
    {
        _spawner = Object.Add(new BonusGameSpawnManager());
        _spawner.OnBonusGamePrizeCollected += Collect;
        _match.Get().BonusGame = new(IsDue, StartBonusGame);
        ServiceController.TryGet<TolvaDebugger>()?.Add(this, "BonusGame", order: 1);
    }

    public void DrawDebuggerMenu(FieldGroup group)
    {
        group.FloatField("Set Duration", _overriddenDuration ?? Config.BonusGameDuration, seconds =>
            _overriddenDuration = seconds
        );
        group.ToggleField(
            "Override duration",
            _overriddenDuration is not null,
            isOn => _overriddenDuration = isOn ? Config.BonusGameDuration : null,
            () => _overriddenDuration is not null
        );
    }

    /// <param name="finalCallback">Ends the match, whatever becomes of the round.</param>
    public void StartBonusGame(Action finalCallback) =>
        PlayToEnd(finalCallback).Forget("The bonus round");

    protected override void OnDestroyed() =>
        ServiceController.TryGet<TolvaDebugger>()?.Remove(this);

    /// <summary>After each victory, or where the road of the match leads to one.</summary>
    bool IsDue() =>
        _match.Get().MainPlayer is { IsDead: false, ZonePercent: > PercentToWin }
        && (
            FeatureManager.Configuration.BonusGame.IsEnabled
            || ServiceController.TryGet<GameplayMilestonesController>()
                is { HasEarnedBonusGame: true }
        );

    async Task PlayToEnd(Action finalCallback)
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
        SetOngoing(false);
        _spawner.OnBonusGameEnd();
        finalCallback();
    }

    async Task Play()
    {
        _prizes.Clear();
        SetOngoing(true);
        _match.Get().MainPlayer!.SetFinished();
        HoldPlayer(true);
        TrackingHelper.TrackBonusGameStarted();
        if (_ui.Get().OpenScreenSync<BonusGameScreenView>() is not { } screen)
            return;
        await screen.ShowStart(_spawner.OnBonusGameStart);
        var played = await CountDown(Config.BonusGameDuration);
        SetOngoing(false);
        var added = 0;
        if (await OfferMoreTime())
        {
            await screen.ShowAdditionalTime();
            added = await CountDown(Config.AdditionalTimeForRV);
        }
        TrackingHelper.TrackBonusGameEnded(played, added);
        var prizes = PaidPrizes.Sum(_prizes, Placement.bonus_game);
        await screen.ShowEnd(prizes);
        _spawner.OnBonusGameEnd();
        await prizes.OpenChests();
    }

    /// <summary>Lets the player run until the time is up, and answers how many seconds that were.</summary>
    async Task<int> CountDown(float seconds)
    {
        var start = Clock.Time;
        HoldPlayer(false);
        _remainingTime = _overriddenDuration ?? seconds;
        while (_remainingTime > 0)
        {
            await Pause(1);
            _remainingTime--;
            TellTime(isAdded: false);
        }
        HoldPlayer(true);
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
        if (!await Wait.Until(() => isAccepted is not null).WhileAlive(this))
            throw new OperationCanceledException();
        TrackingHelper.TrackBonusGameRvPopupClosed(isAccepted!.Value);
        return isAccepted.Value;
    }

    void Collect(BonusGameSpawnee prize)
    {
        if (prize.Type == BonusGamePrizeType.Clock)
        {
            _remainingTime += Config.BonusGameAddedTime;
            TellTime(isAdded: true);
            ServiceController
                .TryGet<FlyingTextController>()
                ?.ShowText(
                    new(GameplayFlyingTextType.Time, Config.BonusGameAddedTime, Colour.White)
                );
            return;
        }
        // A key is kept by itself.
        var amount = prize.TapId == "" ? default : ChestsAdapter.Resolve(prize.TapId);
        if (amount.Currency != Currency.None)
            _prizes.Add(PaidPrizes.Pay([amount], Placement.bonus_game));
        FlyingCurrencyText.Show(amount);
        var count = amount.Currency is Currency.None or Currency.CHEST ? 1 : amount.Quantity;
        Safely.Raise(OnPrizeCollected, prize, count);
    }

    void TellTime(bool isAdded) => Safely.Raise(OnTimerTick, (int)_remainingTime, isAdded);

    void SetOngoing(bool isOngoing)
    {
        if (IsBonusGameOngoing == isOngoing)
            return;
        IsBonusGameOngoing = isOngoing;
        EventBus.FireOnBonusGameGameplayStartEnd(isOngoing);
    }

    void HoldPlayer(bool isHeld) =>
        _match.Get().MainPlayer?.SetMovementEnabled(!isHeld, MovementLock);

    /// <summary>In the time of the match, which stands still while the settings are open.</summary>
    async Task Pause(float seconds)
    {
        if (!await Wait.Seconds(seconds).WhileAlive(this))
            throw new OperationCanceledException();
    }
}
