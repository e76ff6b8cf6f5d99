using Tolva2.Audio;
using Tolva2.Breaks;
using Tolva2.Economy;
using Tolva2.Match;
using Tolva2.Sdk;

namespace Tolva2.ArenaItems;

/// <summary>Upgrades power-ups between matches, and gives one to begin a match with.</summary>
public sealed partial class PowerupController : IService
{
    static ZandorHalvexWrapper Breaks => ServiceController.Get<ZandorHalvexWrapper>();

    static GameplayController NextMatch => ServiceController.Get<GameplayController>();

    /// <summary>How many times the usual land the player begins with.</summary>
    public float GetStartingTerritorySize() =>
        1 + PowerUps.Get(PowerUpType.BonusTerritory).CurrentUpgrade.BonusTerritory;

    /// <param name="forBreak">Paid with a short break or a ticket instead of coins.</param>
    /// <param name="button">Where it is asked for, and a ticket is seen to go.</param>
    /// <param name="onComplete">Called once, with whether there is an upgrade more.</param>
    public void RequestUpgradePowerup(
        BonusBase bonus,
        bool forBreak,
        Element button,
        Action<bool>? onComplete
    )
    {
        if (bonus.IsMaxedOut)
            onComplete?.Invoke(false);
        else if (forBreak)
            Breaks.ShowRVOrConsumeSkipIts(Upgrade, bonus.Notes.Upgrade, button, bonus.Tip);
        else if (
            bonus.NextUpgradePrice is { } price
            && CurrenciesController.CanSpendCurrency(price)
        )
        {
            CurrenciesController.SpendCurrency(
                price,
                bonus.Notes.Upgrade,
                hudOptions: CurrencyHudOptions.Counted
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
                EventBus.FirePowerupUpgraded(button);
            }
            onComplete?.Invoke(isPaid);
        }
    }

    /// <summary>A power-up for the next match, for a short break.</summary>
    public void ClaimStartPowerup(PowerUpType type, Action onClaim, Action? onCancel)
    {
        var bonus = PowerUps.Get(type);
        Breaks.ShowRVOrConsumeSkipIts(
            isEarned =>
            {
                if (isEarned)
                    NextMatch.SetStartPowerup(bonus);
                (isEarned ? onClaim : onCancel)?.Invoke();
            },
            bonus.Notes.Start,
            tip: bonus.Tip
        );
    }

    /// <summary>More land to begin the next match with, for a short break.</summary>
    public void StartBigger(Action onClaim, Action? onCancel) =>
        Breaks.ShowRVOrConsumeSkipIts(
            isEarned =>
            {
                if (isEarned)
                    NextMatch.SetStartRV(true);
                (isEarned ? onClaim : onCancel)?.Invoke();
            },
            Placement.start_bigger,
            tip: PowerUps.Get(PowerUpType.BonusTerritory).Tip with
            {
                Term = "Tip/BiggerStart",
            }
        );
}
