using Tolva2.Audio;
using Tolva2.Economy;
using Tolva2.Ui;

namespace Tolva2.EconomyUi;

/// <summary>The balance of one currency in the header.</summary>
sealed class CurrencyView(Currency currency, Counter counter, Element plusButton)
{
    public Currency Currency => currency;

    public Counter Counter => counter;

    /// <summary>Button that opens the shop.</summary>
    public Element PlusButton => plusButton;

    /// <summary>How much of the player's balance is not shown yet, because it will fly to the header later.</summary>
    public long HiddenGains { get; set; }

    long VisibleBalance => CurrenciesController.GetCurrency(currency) - HiddenGains;

    /// <summary>Shows the player's balance at once, without counting to it.</summary>
    public void ShowBalance()
    {
        Tweens.Kill(counter);
        counter.Show(VisibleBalance);
    }

    /// <summary>Makes icons fly from one position to the balance, which starts to count when the first icon arrives.</summary>
    public void PlayIconBurst(int amount, Vector3 startPosition, CurrencyHudOptions options)
    {
        Feedback.Play(SoundNames.Flight);
        FlyingPictures.SendBurst(
            currency == Currency.SK && FeatureManager.Configuration.UIVFX.Config.IsEnabled
                ? Icons.OutlinedTicket
                : UiKit.GetCurrencyIcon(currency),
            amount,
            startPosition,
            counter.Icon,
            arrival => OnIconArrived(arrival, options.Duration),
            options.Delay
        );
    }

    public void PlayIconStream(int amount, SceneObject source, CurrencyHudOptions options) =>
        FlyingPictures.SendStream(
            UiKit.GetCurrencyIcon(currency),
            amount,
            options.Duration,
            source,
            counter.Icon,
            arrival => OnIconArrived(arrival, options.Duration)
        );

    /// <summary>Counts to the player's balance, which may include more gains than the one that has just arrived.</summary>
    public void AnimateNumberToBalance(float seconds)
    {
        var shown = counter.Value;
        counter
            .CountTo(VisibleBalance, seconds)
            .OnUpdate(() =>
            {
                if (counter.Value == shown)
                    return;
                shown = counter.Value;
                if (!counter.IsActiveAndEnabled)
                    return;
                Feedback.Play(SoundNames.Number);
                Feedback.Play(HapticGroups.Currency);
            });
    }

    void OnIconArrived(ParticleArrival arrival, float countingSeconds)
    {
        counter.Pulse();
        if (arrival.IsFirst)
            AnimateNumberToBalance(countingSeconds);
    }

    (string Flight, string Number) SoundNames =>
        currency switch
        {
            Currency.CO => ("Coin_Fly", "Coin_Counter"),
            Currency.GE => ("SkipIts_Fly", "Gem_Counter"),
            _ => ("SkipIts_Counter", "SkipIts_Counter"),
        };
}
