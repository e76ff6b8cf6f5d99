using Tolva2.Economy;
using Tolva2.Match;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>Handles power-ups that the player picks up: offers each one in a popup, or charges its price at once.</summary>
public sealed partial class PowerupController
{
    /// <summary>Seconds between accepting a power-up and its start, so that the popup has closed by then.</summary>
    const float DelayAfterClaim = 0.5f;

    static AutoPayPowerupsConfig AutoPayConfig =>
        FeatureManager.Configuration.AutoPayPowerups.Config;

    static BonusManager BonusManager => ServiceController.Get<BonusManager>();

    /// <summary>Controller of the normal game mode, the only mode in which coins from the running match can be spent.</summary>
    static GameplayController? NormalModeController =>
        ServiceController.TryGet<GameplayController>();

    /// <summary>Returns the price for picking up a power-up, or null if power-ups are offered in a popup instead.</summary>
    public static CurrencyAmount? RollPickupPrice() =>
        FeatureManager.Configuration.AutoPayPowerups.IsEnabled
            ? ServiceController.Get<EconomyController>().GetSink(AutoPayConfig.Sink)
            : null;

    public static bool CanUsePowerup(Player? player, CurrencyAmount? price) =>
        player is { IsLocalPlayer: true }
        && price switch
        {
            null => true,
            { Currency: Currency.CO, Quantity: var coins } when NormalModeController is { } match =>
                match.TotalCoinsGameplay >= coins,
            { } other => CurrenciesController.CanSpendCurrency(other),
        };

    public static void RequestPowerupPickup(BonusBase bonus, Player player, CurrencyAmount? price)
    {
        if (!CanUsePowerup(player, price))
            return;
        if (bonus.IsRequiredByQuest)
            BonusManager.UsePowerUp(bonus);
        else if (price is null)
            ShowPowerUpOffer(bonus);
        else
        {
            ChargePickupPrice(price.Value);
            BonusManager.UsePowerUp(bonus);
            TrackingHelper.TrackNewItem("powerup_autopay", $"{bonus.PowerUpType}", "pick_up");
        }
    }

    /// <summary>Starts a power-up after the player has waited a few seconds, or skipped the wait with a ticket.</summary>
    /// <param name="onAnswer">Called once, with true if the power-up will start.</param>
    /// <param name="source">The UI element next to which a spent ticket is shown.</param>
    public static void UseBonus(BonusBase bonus, Action<bool> onAnswer, Element source) =>
        BreakTimeService.ShowRVOrConsumeSkipIts(
            isEarned =>
            {
                if (isEarned)
                    DelayedCall.After(
                        DelayAfterClaim,
                        () => BonusManager.UsePowerUp(bonus),
                        TimeSource.Unscaled,
                        owner: BonusManager
                    );
                onAnswer(isEarned);
            },
            bonus.TrackingIds.Pickup,
            source,
            bonus.TipTranslationKey
        );

    static void ShowPowerUpOffer(BonusBase bonus)
    {
        var popup = ServiceController.Get<UIController>().OpenPopup<PowerupBreakTimePopupView>();
        if (popup is null)
            return;
        popup.Show(bonus);
        TrackingHelper.TrackShowRVButton(bonus.TrackingIds.Pickup);
        GameplayTrackingHelper.TrackPowerupPopup("pick_up", $"{bonus.PowerUpType}");
        EventBus.FireShowPowerupPopup(isPickup: true);
    }

    static void ChargePickupPrice(CurrencyAmount price)
    {
        if (price.Currency == Currency.CO && NormalModeController is { } match)
            match.SpendInGameCurrency(
                price.Quantity,
                Placement.powerup_autopay,
                AutoPayConfig.Sink
            );
        else
            CurrenciesController.SpendCurrency(
                price,
                Placement.powerup_autopay,
                AutoPayConfig.Sink
            );
        FlyingCurrencyText.Show(price with { Quantity = -price.Quantity });
    }
}
