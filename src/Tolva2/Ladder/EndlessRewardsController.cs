using Tolva2.Breaks;
using Tolva2.Calendar;
using Tolva2.Chests;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Ladder;

/// <summary>
/// Event with a ladder of rewards. The player claims its steps one after the other, and begins at the first step again each time
/// the event takes place.
/// </summary>
public sealed class EndlessRewardsController : IService, IEventController, IDisposable
{
    const string TakenKey = "Opti.ER.LastRedeemedPrize";
    const string RunKey = "Opti.ER.LPE";

    readonly CachedService<EconomyController> _economy = new();
    readonly CachedService<EventsController> _events = new();
    readonly CachedService<SkinController> _skinShop = new();
    readonly RewardLadderSkinPicker _skins;

    public EndlessRewardsController() => _skins = new(this);

    /// <summary>Raised when the event takes place again and the player begins at the first step.</summary>
    public event Action? Restarted;

    /// <summary>How many steps the player has claimed, which is also the index of the next step.</summary>
    public int LastRedeemedStep
    {
        get => Math.Min(TolvaStorage.GetInt(TakenKey), Config.CountLadderSteps());
        private set => TolvaStorage.SetInt(TakenKey, value);
    }

    /// <summary>Id of the event's instance to which <see cref="LastRedeemedStep"/> belongs.</summary>
    public static int LastParticipatedEvent
    {
        get => TolvaStorage.GetInt(RunKey);
        private set => TolvaStorage.SetInt(RunKey, value);
    }

    public int RemainingStepCount => Config.CountLadderSteps() - LastRedeemedStep;

    public DateTime LastEndDate => _events.Get().GetLastEventEndDate(Config);

    static EndlessRewardsConfig Config => FeatureManager.Configuration.EndlessRewards.Config;

    static EventButtonView? HomeButton =>
        ServiceController
            .TryGet<EventButtonsGroupController>()
            ?.GetEventButton(EventId.EndlessRewards);

    public void OnServiceInitialize()
    {
        HomeButton?.Click += Open;
        // An active event may have been disabled since the game last ran.
        if (
            EventsController.IsEventActive(EventId.EndlessRewards)
            && ServiceController.Get<EventsDebugController>().IsEnabledAndFtaReached(Config)
        )
            ShowHomeButton();
    }

    public void Dispose() => HomeButton?.Click -= Open;

    public EventId GetEventId() => EventId.EndlessRewards;

    public bool TryStartEvent() => true;

    public void OnEventStarted(int instanceId)
    {
        if (instanceId != LastParticipatedEvent)
        {
            (LastParticipatedEvent, LastRedeemedStep) = (instanceId, 0);
            _skins.Draw();
            Safely.Raise(Restarted);
        }
        ShowHomeButton();
    }

    public void OnEventExpired(int instanceId) => HomeButton?.Disable();

    /// <summary>Returns the steps that the player has not claimed yet, with the exact rewards that they will give.</summary>
    public List<RewardLadderStep> GetRemainingSteps()
    {
        _skins.ReplaceOwnedSkins();
        return
        [
            .. Enumerable
                .Range(LastRedeemedStep, RemainingStepCount)
                .Select(step => new RewardLadderStep(
                    step,
                    GetCost(step),
                    [.. GetPrizeAmounts(step).Select((amount, i) => GetReward(step, i, amount))]
                )),
        ];
    }

    /// <summary>Takes the price of the next step and gives the player its rewards, before any animation.</summary>
    /// <param name="getHudOptions">Returns the animation of each reward. Called after the player has paid or waited.</param>
    /// <param name="onClaimed">Called once when the player has got the rewards. Not called if they did not pay.</param>
    public void ClaimStep(
        RewardLadderStep step,
        Element source,
        Func<CurrencyHudOptions[]> getHudOptions,
        Action onClaimed
    )
    {
        var cost = step.Cost;
        if (step.IsPaidByWaitingOrTicket)
            ServiceController
                .Get<ZandorHalvexWrapper>()
                .ShowRVOrConsumeSkipIts(
                    isEarned =>
                    {
                        if (isEarned)
                            GrantPrizes();
                    },
                    Placement.endless_reward,
                    source
                );
        else if (CurrenciesController.SpendCurrency(cost, Placement.endless_reward))
            GrantPrizes();
        else
            NotEnoughPopUpController.ShowNotEnoughToast(cost.Currency);

        void GrantPrizes()
        {
            // The ladder may have started again while the player was waiting for the rewards. Then this step does not count.
            if (step.Index == LastRedeemedStep)
                LastRedeemedStep++;
            foreach (var (prize, flight) in step.Prizes.Zip(getHudOptions()))
                GrantPrize(prize, flight);
            ShowHomeButton();
            onClaimed();
        }
    }

    internal List<CurrencyAmount> GetPrizeAmounts(int stepIndex) =>
        [.. Config.GetReward(stepIndex).Select(ChestsAdapter.ResolvePrize)];

    CurrencyAmount GetCost(int stepIndex) => _economy.Get().GetSink(Config.GetSink(stepIndex));

    Reward GetReward(int stepIndex, int prizeIndex, CurrencyAmount amount) =>
        !amount.IsSkin() ? new(amount)
        : _skins.Get(stepIndex, prizeIndex) is { IsLocked: true } skin ? new(amount, skin)
        : new(_economy.Get().GetTap(Config.TapSkinReplacement));

    void GrantPrize(Reward prize, CurrencyHudOptions hudOptions)
    {
        if (prize.Skin is { } skin)
            _skinShop.Get().UnlockSkinById(skin.Id, "endless_reward");
        else
            CurrenciesController.AddCurrency(
                prize.Amount,
                Placement.endless_reward,
                hudOptions: hudOptions
            );
    }

    /// <summary>Shows the button that opens the ladder, or disables it if all steps are claimed.</summary>
    void ShowHomeButton()
    {
        if (HomeButton is not { } button)
            return;
        if (RemainingStepCount == 0)
        {
            button.Disable();
            return;
        }
        button.Initialize(LastEndDate);
        button.SetClaimable(GetCost(LastRedeemedStep).Currency == Currency.FREE);
    }

    /// <summary>Opens the ladder in its new or its original design, depending on the configuration.</summary>
    static void Open()
    {
        var ui = ServiceController.Get<UIController>();
        if (FeatureManager.Configuration.EndlessRewardsReskin.Config.IsEnabled)
            ui.OpenScreenSync<EndlessRewardsScreenViewV2>();
        else
            ui.OpenScreenSync<EndlessRewardsScreenView>();
    }
}
