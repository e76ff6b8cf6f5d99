using Tolva2.Audio;
using Tolva2.Breaks;
using Tolva2.Economy;
using Tolva2.Match;
using Tolva2.Sdk;

namespace Tolva2.ArenaItems;

/// <summary>Sells upgrades of power-ups, and gives the player a power-up for the start of the next match.</summary>
public sealed partial class PowerupController : IService
{
    static ZandorHalvexWrapper BreakTimeService => ServiceController.Get<ZandorHalvexWrapper>();

    static GameplayController NextMatchController => ServiceController.Get<GameplayController>();

    /// <summary>Returns the factor by which upgrades enlarge the player's land at the start of a match, 1 or more.</summary>
    public float GetStartingTerritorySize() =>
        1 + PowerUps.Get(PowerUpType.BonusTerritory).CurrentUpgrade.BonusTerritory;

    /// <summary>Upgrades a power-up if the player pays for the upgrade.</summary>
    /// <param name="forBreak">True if the player waits a few seconds instead of paying, or skips the wait with a ticket.</param>
    /// <param name="source">Element from which a spent ticket and the gained stars fly up.</param>
    /// <param name="onComplete">Called once, with true if the power-up was upgraded.</param>
    public void RequestUpgradePowerup(
        BonusBase bonus,
        bool forBreak,
        Element source,
        Action<bool>? onComplete
    )
    {
        if (bonus.IsMaxedOut)
            onComplete?.Invoke(false);
        else if (forBreak)
            BreakTimeService.ShowRVOrConsumeSkipIts(
                Upgrade,
                bonus.TrackingIds.Upgrade,
                source,
                bonus.TipTranslationKey
            );
        else if (
            bonus.NextUpgradePrice is { } price
            && CurrenciesController.CanSpendCurrency(price)
        )
        {
            CurrenciesController.SpendCurrency(
                price,
                bonus.TrackingIds.Upgrade,
                hudOptions: CurrencyHudOptions.NumberAnimationOnly
            );
            Upgrade(isPaid: true);
        }
        else
            onComplete?.Invoke(false);

        void Upgrade(bool isPaid)
        {
            if (isPaid)
            {
                bonus.CurrentUpgradeTier++;
                TrackingHelper.TrackUpgrade(bonus.TitleName, "powerup", bonus.CurrentUpgradeTier);
                Feedback.Play("Upgrade");
                EventBus.FirePowerupUpgraded(source);
            }
            onComplete?.Invoke(isPaid);
        }
    }

    /// <summary>Adds a power-up to the next match if the player waits a few seconds or skips the wait with a ticket.</summary>
    public void ClaimStartPowerup(PowerUpType type, Action onClaim, Action? onCancel)
    {
        var bonus = PowerUps.Get(type);
        BreakTimeService.ShowRVOrConsumeSkipIts(
            isEarned =>
            {
                if (isEarned)
                    NextMatchController.SetStartPowerup(bonus);
                (isEarned ? onClaim : onCancel)?.Invoke();
            },
            bonus.TrackingIds.Start,
            tipTranslationKey: bonus.TipTranslationKey
        );
    }

    /// <summary>Enlarges the next match's start area if the player waits a few seconds or skips the wait with a ticket.</summary>
    public void StartBigger(Action onClaim, Action? onCancel) =>
        BreakTimeService.ShowRVOrConsumeSkipIts(
            isEarned =>
            {
                if (isEarned)
                    NextMatchController.SetStartRV(true);
                (isEarned ? onClaim : onCancel)?.Invoke();
            },
            Placement.start_bigger,
            tipTranslationKey: "Tip/BiggerStart"
        );
}
