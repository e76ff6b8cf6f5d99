using System.Globalization;
using Tolva2.Breaks;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Match;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>
/// Offer to continue a match after dying or after its time is up. Either OnRevive or OnDecline is called once, or neither if
/// RevivePopupController.Hide withdraws the offer.
/// </summary>
/// <param name="Count">How many such offers there have been in this match, including this one.</param>
/// <param name="OnRevive">Called with the paid price. <see cref="Currency.RV"/> means a wait of a few seconds.</param>
public sealed record ReviveOffer(
    int Count,
    Action<CurrencyAmount> OnRevive,
    Action OnDecline,
    GameMode GameMode,
    IPlayer? KilledBy = null
)
{
    public string Title { get; init; } = Localization.Get("SecondChance");

    /// <summary>Price of this offer, or null for the usual price of a revive.</summary>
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

/// <summary>Offers a player who has died the chance to continue the match, and charges the price for that.</summary>
public sealed class RevivePopupController : IService
{
    ReviveOffer? _offer;
    RevivePopupView? _view;

    static GemReviveConfig Config => FeatureManager.Configuration.GemRevive.Config;

    static ZandorHalvexWrapper BreakTimeService => ServiceController.Get<ZandorHalvexWrapper>();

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
        var cost = GetOfferCost(offer);
        _view.ShowOffer(offer, cost);
        // If the revive costs coins or gems, the header shows how many the player has, unless prizes need the space at the top.
        if (!cost.IsRV() && !GameplayMilestonesController.IsEnabled)
            ServiceController.Get<HeaderView>().Show(showPlus: false);
        TrackingHelper.TrackShowRVButton(offer.Placement);
        EventBus.FireRevivePopupOpened(offer.GameMode);
    }

    /// <summary>Charges the price and revives the player. If the player has too few gems, offers gems for sale instead.</summary>
    public void TryToRevive()
    {
        if (_offer is not { } offer)
            return;
        _view?.StopTimer();
        var cost = GetOfferCost(offer);
        if (cost.IsRV())
            ReviveAfterWaiting(offer, cost);
        else if (CurrenciesController.SpendCurrency(cost, offer.Placement))
        {
            Revive(offer, cost);
            if (offer.Cost is null)
                TrackGemRevive(offer, cost);
        }
        else
            OfferMissingGemsForSale(offer, cost);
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

    /// <summary>Closes the popup and withdraws the offer. Neither OnRevive nor OnDecline is called.</summary>
    public void Hide()
    {
        _offer = null;
        _view?.Close();
        _view = null;
        ServiceController.Get<HeaderView>().Hide();
    }

    public static CurrencyAmount GetCost(int reviveCount)
    {
        if (
            reviveCount == 1
            && FeatureManager.Configuration.RvUxImprovements.IsEnabled
            && !BreakTimeService.IsRVOrSkipItsAvailable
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
            ? ui.OpenPopup<RevivePopupViewV2>()
            : ui.OpenPopup<RevivePopupView>();
    }

    static CurrencyAmount GetOfferCost(ReviveOffer offer) => offer.Cost ?? GetCost(offer.Count);

    void ReviveAfterWaiting(ReviveOffer offer, CurrencyAmount cost)
    {
        TrackingHelper.TrackStartReviveFunnel();
        if (!ZandorHalvexWrapper.HasTicket)
            RevivePopupView.RestoreProgressBarLayer();
        BreakTimeService.ShowRVOrConsumeSkipIts(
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

    /// <summary>Offers gems for sale if the player has too few. Afterwards they can decide again about the revive.</summary>
    void OfferMissingGemsForSale(ReviveOffer offer, CurrencyAmount cost)
    {
        RevivePopupView.RestoreProgressBarLayer();
        ServiceController
            .Get<NotEnoughPopUpController>()
            .Show(
                cost.Currency,
                NotEnoughPopUpController.GetRequiredQuanlity(cost.Currency, (int)cost.Quantity),
                Placement.gem_revive,
                () =>
                {
                    if (_offer == offer)
                        _view?.ShowOffer(offer, GetOfferCost(offer));
                },
                Config.CapMinimumGemPack ? Config.MinimumGemPack : null
            );
    }

    static void TrackGemRevive(ReviveOffer offer, CurrencyAmount cost) =>
        TrackingHelper.TrackCustom(
            string.Create(CultureInfo.InvariantCulture, $"gem_revive_{cost.Quantity}"),
            new Dictionary<string, object> { ["cost"] = cost.Quantity, ["count"] = offer.Count }
        );
}
