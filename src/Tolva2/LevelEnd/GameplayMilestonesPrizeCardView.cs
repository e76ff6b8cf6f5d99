using Tolva2.ArenaItems;
using Tolva2.Audio;
using Tolva2.EconomyUi;
using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>One prize of the match on a card. What was kept secret until now is revealed by a wheel of all that it could be.</summary>
public sealed class GameplayMilestonesPrizeCardView : Element
{
    const float MultiplySeconds = 0.5f;
    const float SpinSeconds = 1.4f;
    const int PrizesPerSpin = 14;

    readonly UiKit _kit = new();
    readonly Element _content = New<Element>("Face");

    /// <summary>Of the wheel, or of the number.</summary>
    Tween? _runningTween;
    PlayingSound? _music;

    public CurrencyAmount Amount { get; private set; }

    /// <summary>What has to be claimed for it; nothing for what is paid already.</summary>
    public GameplayMilestonesPrize? Prize { get; private set; }

    public static GameplayMilestonesPrizeCardView Make(
        CurrencyAmount amount,
        GameplayMilestonesPrize? prize
    )
    {
        var card = New<GameplayMilestonesPrizeCardView>($"Prize {amount.Currency}");
        (card.Amount, card.Prize) = (amount, prize);
        card.Add(card._content);
        card.ShowPrize(amount);
        if (prize is { IsRoulette: true })
            card.SpinRoulette([.. MilestonePrizeGenerator.RouletteOutcomes.Union([amount])]);
        return card;
    }

    /// <summary>Counts up to so many times as much.</summary>
    public async Task Multiply(float multiplier)
    {
        FinishAnimation();
        var before = Amount.Quantity;
        Amount *= multiplier;
        Feedback.Play("SkipIts_Counter");
        _ = this.PunchScale(0.25f, MultiplySeconds).On(TimeSource.Unscaled);
        await AnimateQuantityFrom(before, MultiplySeconds);
    }

    /// <summary>Its number grows as long as that takes which it is paid for.</summary>
    public void CountUpAmount(float seconds) => _runningTween = AnimateQuantityFrom(0, seconds);

    /// <summary>Says on the card what it is for.</summary>
    public void AddTopLabel(string translationKey) =>
        _kit.AddTopEdgeLabel(this, translationKey, Palette.Amber);

    /// <summary>What was paid for this card flies into the header.</summary>
    public void FlyToHeader()
    {
        FinishAnimation();
        ServiceController.TryGet<HeaderView>()?.AnimateGain(Amount, Object.Position);
    }

    /// <summary>Shows at once what was drawn or counted long ago.</summary>
    public void FinishAnimation() => _runningTween?.Kill(complete: true);

    /// <summary>The wheel stands still while the player looks elsewhere.</summary>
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

    /// <summary>It turns slower and slower.</summary>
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
                ShowPrize(possiblePrizes[shown % possiblePrizes.Count]);
            })
            .Ease(Ease.OutQuad)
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

    Element ShowPrize(CurrencyAmount amount)
    {
        _content.Object.DestroyChildren();
        var face = _kit.Prize(amount);
        SetSize(face.Size);
        _content.Add(face);
        return face;
    }
}
