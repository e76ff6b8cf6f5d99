using Tolva2.Economy;
using Tolva2.Match;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>What comes of it when the player runs over a power-up: an offer, or a payment without a question.</summary>
public sealed partial class PowerupController
{
    /// <summary>The popup is away by then.</summary>
    const float DelayAfterClaim = 0.5f;

    static AutoPayPowerupsConfig AutoPay => FeatureManager.Configuration.AutoPayPowerups.Config;

    static BonusManager PowerUpsOfMatch => ServiceController.Get<BonusManager>();

    /// <summary>Only the classic match has coins that are not in the wallet yet.</summary>
    static GameplayController? ClassicMatch => ServiceController.TryGet<GameplayController>();

    /// <summary>What the next power-up of the arena costs; nothing where the player is asked instead.</summary>
    public static CurrencyAmount? DrawPickupPrice() =>
        FeatureManager.Configuration.AutoPayPowerups.IsEnabled
            ? ServiceController.TryGet<EconomyController>()?.GetSink(AutoPay.Sink)
            : null;

    public static bool CanUsePowerup(Player? player, CurrencyAmount? price) =>
        player is { IsLocalPlayer: true }
        && price switch
        {
            null => true,
            { Currency: Currency.CO, Quantity: var coins } when ClassicMatch is { } match =>
                match.TotalCoinsGameplay >= coins,
            { } other => CurrenciesController.CanSpendCurrency(other),
        };

    public static void RequestPowerupPickup(BonusBase bonus, Player player, CurrencyAmount? price)
    {
        if (!CanUsePowerup(player, price))
            return;
        if (bonus.IsWantedByQuest)
            PowerUpsOfMatch.UsePowerUp(bonus);
        else if (price is null)
            Offer(bonus);
        else
        {
            Pay(price.Value);
            PowerUpsOfMatch.UsePowerUp(bonus);
            TrackingHelper.TrackNewItem("powerup_autopay", $"{bonus.PowerUpType}", "pick_up");
        }
    }

    /// <summary>Starts a power-up of the arena after a short break, or for a ticket.</summary>
    /// <param name="onAnswer">Called once, with whether it will start.</param>
    /// <param name="source">Where a ticket is seen to go.</param>
    public static void UseBonus(BonusBase bonus, Action<bool> onAnswer, Element source) =>
        Breaks.ShowRVOrConsumeSkipIts(
            isEarned =>
            {
                if (isEarned)
                    Call.After(
                        DelayAfterClaim,
                        () => PowerUpsOfMatch.UsePowerUp(bonus),
                        Pace.Unscaled,
                        owner: PowerUpsOfMatch
                    );
                onAnswer(isEarned);
            },
            bonus.Notes.Pickup,
            source,
            bonus.Tip
        );

    static void Offer(BonusBase bonus)
    {
        var popup = ServiceController
            .TryGet<UIController>()
            ?.OpenPopup<PowerupBreakTimePopupView>();
        if (popup is null)
            return;
        popup.Show(bonus);
        TrackingHelper.TrackShowRVButton(bonus.Notes.Pickup);
        GameplayTrackingHelper.TrackPowerupPopup("pick_up", $"{bonus.PowerUpType}");
        EventBus.FireShowPowerupPopup(isPickup: true);
    }

    static void Pay(CurrencyAmount price)
    {
        if (price.Currency == Currency.CO && ClassicMatch is { } match)
            match.SpendInGameCurrency(price.Quantity, Placement.powerup_autopay, AutoPay.Sink);
        else
            CurrenciesController.SpendCurrency(price, Placement.powerup_autopay, AutoPay.Sink);
        CurrencyTexts.Show(price with { Quantity = -price.Quantity });
    }
}
