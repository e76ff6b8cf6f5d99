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
    const int Turns = 14;

    readonly Kit _kit = new();
    readonly Element _face = New<Element>("Face");

    /// <summary>Of the wheel, or of the number.</summary>
    Tween? _turning;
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
        card.Add(card._face);
        card.ShowFace(amount);
        if (prize is { IsRoulette: true })
            card.Spin([.. MilestonePrizeGenerator.RouletteOutcomes.Union([amount])]);
        return card;
    }

    /// <summary>Counts up to so many times as much.</summary>
    public async Task Multiply(float multiplier)
    {
        Reveal();
        var before = Amount.Quantity;
        Amount *= multiplier;
        Feedback.Play("SkipIts_Counter");
        _ = this.PunchScale(0.25f, MultiplySeconds).On(TimeSource.Unscaled);
        await CountFrom(before, MultiplySeconds);
    }

    /// <summary>Its number grows as long as that takes which it is paid for.</summary>
    public void CountUp(float seconds) => _turning = CountFrom(0, seconds);

    /// <summary>Says on the card what it is for.</summary>
    public void Explain(string term) => _kit.AddTopLabel(this, term, Palette.Amber);

    /// <summary>What was paid for this card flies into the header.</summary>
    public void ShowGain()
    {
        Reveal();
        ServiceController.TryGet<HeaderView>()?.ShowGain(Amount, Object.Position);
    }

    /// <summary>Shows at once what was drawn or counted long ago.</summary>
    public void Reveal() => _turning?.Kill(complete: true);

    /// <summary>The wheel stands still while the player looks elsewhere.</summary>
    public void HoldWheel(bool isHeld)
    {
        _ = isHeld ? _turning?.Pause() : _turning?.Play();
        _music?.IsPaused = isHeld;
    }

    protected override void OnDestroyed()
    {
        _music?.Stop();
        base.OnDestroyed();
    }

    /// <summary>It turns slower and slower.</summary>
    void Spin(IReadOnlyList<CurrencyAmount> outcomes)
    {
        _music = Feedback.Play("CountryMilestone");
        Feedback.Vibrate(SpinSeconds);
        var shown = -1;
        _turning = Tweens
            .FromTo(0, Turns, SpinSeconds, at =>
            {
                if ((int)at == shown)
                    return;
                shown = (int)at;
                ShowFace(outcomes[shown % outcomes.Count]);
            })
            .Ease(Ease.OutQuad)
            .WithTarget(Object)
            .On(TimeSource.Unscaled)
            .OnComplete(() =>
            {
                _music?.Stop();
                ShowFace(Amount).PopIn();
                Feedback.Play("GM_Land");
            });
    }

    Tween CountFrom(float quantity, float seconds) =>
        Tweens
            .FromTo(quantity, Amount.Quantity, seconds, Count)
            .WithTarget(Object)
            .On(TimeSource.Unscaled);

    void Count(float quantity)
    {
        ShowFace(Amount with { Quantity = Maths.Round(quantity) });
        Feedback.Play("Coin_Counter");
    }

    Element ShowFace(CurrencyAmount amount)
    {
        _face.Object.DestroyChildren();
        var face = _kit.Prize(amount);
        SetSize(face.Size);
        _face.Add(face);
        return face;
    }
}
