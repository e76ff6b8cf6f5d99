using System.Globalization;
using Tolva2.Breaks;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Match;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>A last chance to stay in the match. Exactly one of the two answers comes, exactly once.</summary>
/// <param name="Count">1 for the first of the match.</param>
/// <param name="OnRevive">With what was paid; a break is one of <see cref="Currency.RV"/>.</param>
public sealed record ReviveOffer(
    int Count,
    Action<CurrencyAmount> OnRevive,
    Action OnDecline,
    GameMode GameMode,
    IPlayer? KilledBy = null
)
{
    /// <summary>What is on offer, in words.</summary>
    public string Title { get; init; } = Texts.Get("SecondChance");

    /// <summary>Without one, a life has its usual price.</summary>
    public CurrencyAmount? Cost { get; init; }

    public Placement Placement =>
        (Cost, Count) switch
        {
            (not null, _) => Placement.shorter_gameplay_timer,
            (_, 1) => Placement.revive_1,
            (_, 2) => Placement.revive_2,
            _ => Placement.revive_3_plus,
        };
}

/// <summary>Offers a player who died the way back into the match, and takes the price for it.</summary>
public sealed class RevivePopupController : IService
{
    ReviveOffer? _offer;
    RevivePopupView? _view;

    static GemReviveConfig Config => FeatureManager.Configuration.GemRevive.Config;

    static ZandorHalvexWrapper Breaks => ServiceController.Get<ZandorHalvexWrapper>();

    public void Show(ReviveOffer offer)
    {
        _offer = offer;
        _view = OpenPopup();
        if (_view is null)
        {
            TryDecline();
            return;
        }
        if (BotSpawnHelper.PauseBotsDuringRevive)
            IGameModeController.Current?.PauseGame();
        var cost = CostOf(offer);
        _view.Begin(offer, cost);
        // Elsewhere the bar of the match takes this place.
        if (!cost.IsRV() && !GameplayMilestonesController.IsEnabled)
            ServiceController.TryGet<HeaderView>()?.Show(showPlus: false);
        TrackingHelper.TrackShowRVButton(offer.Placement);
        EventBus.FireRevivePopupOpened(offer.GameMode);
    }

    /// <summary>The player wants to come back, and pays if he can.</summary>
    public void TryToRevive()
    {
        if (_offer is not { } offer)
            return;
        _view?.StopTimer();
        var cost = CostOf(offer);
        if (cost.IsRV())
            ReviveForBreak(offer, cost);
        else if (CurrenciesController.CanSpendCurrency(cost))
        {
            CurrenciesController.SpendCurrency(cost, offer.Placement);
            Revive(offer, cost);
            if (offer.Cost is null)
                TrackGems(offer, cost);
        }
        else
            OfferGems(offer, cost);
    }

    public void TryDecline()
    {
        if (_offer is not { } offer)
            return;
        Hide();
        if (!BotSpawnHelper.PauseBotsAfterGame)
            IGameModeController.Current?.ResumeGame();
        offer.OnDecline();
    }

    /// <summary>Takes the offer back; nobody is told.</summary>
    public void Hide()
    {
        _offer = null;
        _view?.Close();
        _view = null;
        ServiceController.TryGet<HeaderView>()?.Hide();
    }

    public static CurrencyAmount GetCost(int reviveCount)
    {
        if (
            reviveCount == 1
            && FeatureManager.Configuration.RvUxImprovements.IsEnabled
            && !Breaks.IsRVOrSkipItsAvailable
        )
            return new(Currency.GE, Config.FirstReviveCost);
        EconomyFormulaHelper.ReviveCount = reviveCount;
        return ServiceController
            .Get<EconomyController>()
            .GetSink(reviveCount == 1 ? Config.FirstReviveSink : Config.SecondPlusReviveSink);
    }

    static RevivePopupView? OpenPopup()
    {
        var ui = ServiceController.Get<UIController>();
        return FeatureManager.Configuration.ReskinnedUI.Config.IsReviveEnabled()
            ? ui?.OpenPopup<RevivePopupViewV2>()
            : ui?.OpenPopup<RevivePopupView>();
    }

    static CurrencyAmount CostOf(ReviveOffer offer) => offer.Cost ?? GetCost(offer.Count);

    void ReviveForBreak(ReviveOffer offer, CurrencyAmount cost)
    {
        TrackingHelper.TrackStartReviveFunnel();
        if (!ZandorHalvexWrapper.HasTicket)
            RevivePopupView.LowerBar();
        Breaks.ShowRVOrConsumeSkipIts(
            isEarned =>
            {
                if (_offer != offer)
                    return;
                if (isEarned)
                {
                    Revive(offer, cost);
                    return;
                }
                TrackingHelper.TrackReviveRvCancelled();
                _view?.ResetTimer();
            },
            offer.Placement
        );
    }

    void Revive(ReviveOffer offer, CurrencyAmount cost)
    {
        Hide();
        offer.OnRevive(cost);
        IGameModeController.Current?.ResumeGame();
        EventBus.FireReviveSuccess(offer.GameMode);
    }

    /// <summary>The offer is made anew afterwards, whether or not the player has the gems now.</summary>
    void OfferGems(ReviveOffer offer, CurrencyAmount cost)
    {
        RevivePopupView.LowerBar();
        ServiceController
            .Get<NotEnoughPopUpController>()
            .Show(
                cost.Currency,
                NotEnoughPopUpController.GetRequiredQuanlity(cost.Currency, (int)cost.Quantity),
                Placement.gem_revive,
                () =>
                {
                    if (_offer == offer)
                        _view?.Begin(offer, CostOf(offer));
                },
                Config.CapMinimumGemPack ? Config.MinimumGemPack : null
            );
    }

    static void TrackGems(ReviveOffer offer, CurrencyAmount cost) =>
        TrackingHelper.TrackCustom(
            string.Create(CultureInfo.InvariantCulture, $"gem_revive_{cost.Quantity}"),
            new Dictionary<string, object> { ["cost"] = cost.Quantity, ["count"] = offer.Count }
        );
}
