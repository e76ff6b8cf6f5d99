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
/// A ladder of prizes that stands for a day. Its steps are taken one after the other, and each time it comes it begins with the
/// first one.
/// </summary>
public sealed class EndlessRewardsController : IService, IEventController, IDisposable
{
    const string TakenKey = "Opti.ER.LastRedeemedPrize";
    const string RunKey = "Opti.ER.LPE";

    readonly CachedService<EconomyController> _economy = new();
    readonly CachedService<EventsController> _events = new();
    readonly CachedService<SkinController> _skinShop = new();
    readonly RewardLadderSkins _skins;

    public EndlessRewardsController() => _skins = new(this);

    /// <summary>The ladder stands there anew.</summary>
    public event Action? Restarted;

    /// <summary>How many steps were taken, which is also the index of the next one.</summary>
    public int LastRedeemedStep
    {
        get => Math.Min(TolvaStorage.GetInt(TakenKey), Config.CountLadderSteps());
        private set => TolvaStorage.SetInt(TakenKey, value);
    }

    /// <summary>The time of the event to which the steps belong.</summary>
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
        // What was switched off may have run when the game ended.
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

    /// <summary>The steps that are still to be taken. What chance has drawn for them holds for this list.</summary>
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

    /// <summary>Asks for the price of the next step, and gives what it holds. All that follows is only seen.</summary>
    /// <param name="getHudOptions">How each of the prizes comes into the wallet; asked when they are paid.</param>
    /// <param name="onClaimed">Called once, unless the player cannot or does not want to pay.</param>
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
        else if (CurrenciesController.CanSpendCurrency(cost))
        {
            CurrenciesController.SpendCurrency(cost, Placement.endless_reward);
            GrantPrizes();
        }
        else
            NotEnoughPopUpController.ShowNotEnoughToast(cost.Currency);

        void GrantPrizes()
        {
            // During the break the next ladder may have begun.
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

    /// <summary>There is a way to the ladder as long as there is a step to take.</summary>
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

    /// <summary>In the newer look or in the classic one.</summary>
    static void Open()
    {
        var ui = ServiceController.Get<UIController>();
        if (FeatureManager.Configuration.EndlessRewardsReskin.Config.IsEnabled)
            ui.OpenScreenSync<EndlessRewardsScreenViewV2>();
        else
            ui.OpenScreenSync<EndlessRewardsScreenView>();
    }
}
