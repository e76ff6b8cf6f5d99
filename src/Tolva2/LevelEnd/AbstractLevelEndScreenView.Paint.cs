using Tolva2.ArenaItems;
using Tolva2.Audio;
using Tolva2.Chests;
using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>The animations that fill the country with the paint of the match, and reveal the prizes.</summary>
public abstract partial class AbstractLevelEndScreenView
{
    const float ChestSize = 580;
    const float ChestSeconds = 0.6f;

    /// <summary>How long the result so far is shown before a chest covers it.</summary>
    const float RestBeforeChestSeconds = 0.6f;

    const float OnePercent = 0.01f;

    /// <summary>How long the first drops of paint fly until they reach the country.</summary>
    const float PaintArrivalSeconds = 0.4f;

    /// <summary>Fills the country, and empties the progress bar meanwhile. The bar is gone when extra paint is added.</summary>
    async Task Fill()
    {
        if (Model.PlayPaintbucket)
        {
            Feedback.Play("Country_Points_Fly");
            await PaintCountryTo(Model.To, Model.FillDurationOverfill);
        }
        else
            await DrainBarAndRevealPrizes(
                Math.Max(0, Model.OverfillAmount),
                Model.FillDurationOverfill,
                PaintTarget
            );
    }

    /// <summary>
    /// Empties the progress bar down to a certain share. Each prize on the way becomes a card as the bar reaches it, and a chest
    /// stops the paint until it is opened.
    /// </summary>
    /// <param name="remainingShare">Share of the arena whose paint stays in the bar, from 0 to 1.</param>
    /// <param name="target">Element to which drops of the paint fly.</param>
    protected async Task DrainBarAndRevealPrizes(
        float remainingShare,
        float seconds,
        Element target
    )
    {
        // Without any paint, this would divide by zero.
        var secondsPerShare = seconds / Math.Max(Paint.Left - remainingShare, OnePercent);
        await StartPaint(target);
        foreach (
            var prize in GetUnrevealedPrizes().Where(prize => prize.Position >= remainingShare)
        )
        {
            await DrainBarTo(Math.Min(prize.Position, Paint.Left), secondsPerShare);
            if (!prize.CurrencyAmount.IsChest())
            {
                Prizes.CreateCard(Paint.RemovePrizeIcon(prize), prize.CurrencyAmount, prize);
                continue;
            }
            // A click that skips the paint must not skip what the player has won, too.
            Show.EndSkip();
            Paint.Stop();
            await Show.Pause(RestBeforeChestSeconds);
            await RevealChest(prize);
            if (Paint.Left > remainingShare)
                await StartPaint(target);
        }
        await DrainBarTo(remainingShare, secondsPerShare);
        Paint.Stop();
    }

    /// <summary>Lets the first drops of paint fly ahead, so that the player sees where the paint goes.</summary>
    async Task StartPaint(Element target)
    {
        Feedback.Play("Country_Points_Fly");
        Paint.SendDropsTo(target);
        await Show.Pause(PaintArrivalSeconds);
    }

    /// <summary>Reveals the prizes in the paint that does not fit into the country. Ends when the player can read them.</summary>
    protected async Task RevealPrizes()
    {
        if (Model.IsOverfilling)
            await DrainOverfill();
        if (Prizes.Cards.Any(card => card.IsAnimating))
        {
            // The paint may have been skipped, but the player wants to see which secret prizes it has brought.
            Show.EndSkip();
            await Show.WaitUntil(() => !Prizes.Cards.Any(card => card.IsAnimating));
        }
        Paint.HideBar();
    }

    /// <summary>Adds the card of a reward that the player already has.</summary>
    /// <param name="translationKey">Text that says what the reward is for.</param>
    protected GameplayMilestonesPrizeCardView CreateRewardCard(
        CurrencyAmount amount,
        string translationKey
    )
    {
        var card = Prizes.CreateCard(null, amount);
        card.AddTopLabel(translationKey);
        return card;
    }

    /// <summary>Empties the bar of the paint that does not fit into the country. The bar is gone when extra paint is added.</summary>
    protected virtual Task DrainOverfill() =>
        Model.PlayPaintbucket
            ? Task.CompletedTask
            : DrainBarAndRevealPrizes(0, Model.TotalDurationOverfill, PaintTarget);

    /// <summary>Empties the bar down to a certain share, and fills the country with its paint.</summary>
    /// <param name="remainingShare">Share of the arena whose paint stays in the bar, from 0 to 1.</param>
    async Task DrainBarTo(float remainingShare, float secondsPerShare)
    {
        var seconds = Show.IsSkipped ? 0 : (Paint.Left - remainingShare) * secondsPerShare;
        Paint.DrainBarTo(remainingShare, seconds);
        await PaintCountryTo(
            Math.Clamp(Model.ToUnclamped - remainingShare, Progress, Model.To),
            seconds
        );
    }

    /// <summary>Fills the country up to a certain share, while drops splash up where the paint arrives.</summary>
    async Task PaintCountryTo(float share, float seconds)
    {
        if (share > Progress && !Show.IsSkipped)
            Paint.SplashFrom(PaintTarget);
        await FillCountryTo(share, seconds);
        Paint.SplashFrom(null);
    }

    async Task RevealChest(GameplayMilestonesPrize prize)
    {
        var place = Paint.RemovePrizeIcon(prize) ?? Paint;
        await Show.WaitFor(ThrowChestUp((ChestType)prize.CurrencyAmount.Quantity, place));
        await OpenChest(prize);
    }

    /// <summary>Returns the prizes that are still on the bar. The last one comes first, as the bar empties from there.</summary>
    protected IReadOnlyList<GameplayMilestonesPrize> GetUnrevealedPrizes() =>
        ServiceController.Get<GameplayMilestonesController>()
            is { IsEnabledAndReachFTA: true } milestones
            ?
            [
                .. milestones
                    .GetPendingPrizes()
                    .Where(prize => prize.CurrencyAmount.Currency != Currency.None)
                    .Where(prize => !Prizes.Cards.Any(card => card.Prize == prize))
                    .OrderByDescending(prize => prize.Position),
            ]
            : [];

    /// <summary>Makes a chest leap from the bar out of the window. The popup that opens chests lets it fall down again.</summary>
    async Task ThrowChestUp(ChestType type, Element source)
    {
        var chest = new UiKit().Icon(Icons.Chest(type), ChestSize);
        SplitView.Add(chest);
        chest.Position = source.Position;
        chest.Object.LocalScale = Vector3.Zero;
        Feedback.Play("GM_Tick");
        _ = chest.GrowTo(1, ChestSeconds / 2, Ease.OutBack);
        var endPosition = chest.AnchoredPosition + new Vector2(0, SplitView.Height);
        await chest.GlideTo(endPosition, ChestSeconds).Ease(Ease.InBack);
        chest.Object.Destroy();
    }

    /// <summary>
    /// Opens a chest. Opening it also saves what it contains, so its prize must be removed from the pending prizes in the same
    /// frame. Otherwise, the player could get the chest twice.
    /// </summary>
    async Task OpenChest(GameplayMilestonesPrize prize)
    {
        SetRoulettesPaused(true);
        var opening = ServiceController
            .Get<ChestsController>()
            .OpenAsync(prize.CurrencyAmount, "GameplayMilestones");
        ServiceController
            .Get<GameplayMilestonesController>()
            .RedeemPendingPrize(prize, reward: false, multiplier: 1);
        await opening;
        SetRoulettesPaused(false);
    }

    void SetRoulettesPaused(bool arePaused)
    {
        foreach (var card in Prizes.Cards)
            card.SetRoulettePaused(arePaused);
    }
}
