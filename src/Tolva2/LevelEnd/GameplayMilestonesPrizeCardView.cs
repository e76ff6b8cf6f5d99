using Tolva2.ArenaItems;
using Tolva2.Audio;
using Tolva2.EconomyUi;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.LevelEnd;

/// <summary>
/// A prize of the match on a small round stage. A secret prize is revealed after the possible prizes.
/// </summary>
public sealed class GameplayMilestonesPrizeCardView : Element
{
    const float MultiplySeconds = 0.5f;
    const float SpinSeconds = 1.4f;
    const int PrizesPerSpin = 14;
    const float IconSize = 180;

    readonly UiKit _kit = new();
    readonly Element _content = new Element("Face");

    /// <summary>Animation that reveals a secret prize or counts up the amount, or null if there was none yet.</summary>
    Tween? _runningTween;
    PlayingSound? _music;

    public GameplayMilestonesPrizeCardView(CurrencyAmount amount, GameplayMilestonesPrize? prize)
        : base($"Prize {amount.Currency}")
    {
        (Amount, Prize) = (amount, prize);
        SetSize(UiKit.PrizeSize);
        Add(_content);
        ShowPrize(amount);
        if (prize is { IsRoulette: true })
            SpinRoulette([.. MilestonePrizeGenerator.RouletteOutcomes.Union([amount])]);
    }

    public CurrencyAmount Amount { get; private set; }

    /// <summary>The prize that must still be paid out, or null if the player already has the amount on the card.</summary>
    public GameplayMilestonesPrize? Prize { get; }

    /// <summary>Multiplies the amount on the card, and counts up to the new one.</summary>
    public async Task Multiply(float multiplier)
    {
        FinishAnimation();
        var before = Amount.Quantity;
        Amount *= multiplier;
        Feedback.Play("SkipIts_Counter");
        _ = this.PunchScale(0.25f, MultiplySeconds).On(TimeSource.Unscaled);
        await AnimateQuantityFrom(before, MultiplySeconds);
    }

    /// <summary>Counts up from 0 to the amount of the prize.</summary>
    public void CountUpAmount(float seconds) => _runningTween = AnimateQuantityFrom(0, seconds);

    /// <summary>Adds a label to the upper edge of the card that says what the prize is for.</summary>
    public void AddTopLabel(string translationKey)
    {
        var label = _kit.AddTopEdgeLabel(this, translationKey, Palette.Amber);
        label.Pivot = ElementLayout.Bottom;
        // Narrower than the card, because a wide window enlarges the label more than the card.
        label.WrapText(Width * 0.6f);
    }

    /// <summary>Makes the prize fly to the player's balances at the top. This does not pay it out.</summary>
    public void FlyToHeader()
    {
        FinishAnimation();
        ServiceController.Get<HeaderView>().AnimateGain(Amount, Object.Position);
    }

    /// <summary>Whether a secret prize is being revealed or the amount is counting up.</summary>
    public bool IsAnimating => _runningTween is { IsOver: false };

    /// <summary>Ends the running animation, so that the card shows the final prize at once.</summary>
    public void FinishAnimation() => _runningTween?.Kill(complete: true);

    /// <summary>Pauses the revelation of a secret prize, for example while a chest covers the screen.</summary>
    public void SetRoulettePaused(bool isPaused)
    {
        _ = isPaused ? _runningTween?.Pause() : _runningTween?.Play();
        _music?.IsPaused = isPaused;
    }

    protected override void OnDestroyed()
    {
        _music?.Stop();
        base.OnDestroyed();
    }

    /// <summary>Shows the possible prizes in quick succession, then slower, and finally the real one.</summary>
    void SpinRoulette(IReadOnlyList<CurrencyAmount> possiblePrizes)
    {
        _music = Feedback.Play("CountryMilestone");
        Feedback.Vibrate(SpinSeconds);
        var shown = -1;
        _runningTween = Tweens
            .FromTo(0, PrizesPerSpin, SpinSeconds, at =>
            {
                if ((int)at == shown)
                    return;
                shown = (int)at;
                // The amount stays secret until the end, so that nobody takes a passing prize for the real one.
                var icon = UiKit.GetCurrencyIcon(possiblePrizes[shown % possiblePrizes.Count]);
                Show(_kit.Prize(_kit.Icon(icon, IconSize), "?"));
            })
            .Ease(Ease.OutCubic)
            .WithTarget(Object)
            .On(TimeSource.Unscaled)
            .OnComplete(() =>
            {
                _music?.Stop();
                ShowPrize(Amount).PopIn();
                Feedback.Play("GM_Land");
            });
    }

    Tween AnimateQuantityFrom(float startQuantity, float seconds) =>
        Tweens
            .FromTo(startQuantity, Amount.Quantity, seconds, Count)
            .WithTarget(Object)
            .On(TimeSource.Unscaled);

    void Count(float quantity)
    {
        ShowPrize(Amount with { Quantity = Maths.Round(quantity) });
        Feedback.Play("Coin_Counter");
    }

    Element ShowPrize(CurrencyAmount amount) => Show(_kit.Prize(amount));

    /// <summary>Shows a prize instead of the one before.</summary>
    Element Show(Element prize)
    {
        _content.Object.DestroyChildren();
        _content.Add(prize);
        return prize;
    }
}
