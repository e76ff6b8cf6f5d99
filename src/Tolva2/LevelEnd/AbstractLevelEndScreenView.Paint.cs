using Tolva2.ArenaItems;
using Tolva2.Audio;
using Tolva2.Chests;
using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>How the paint of the match comes into the country, and its prizes off the bar.</summary>
public abstract partial class AbstractLevelEndScreenView
{
    const float ChestSize = 580;
    const float ChestSeconds = 0.6f;

    /// <summary>The smallest way of the bar.</summary>
    const float OnePercent = 0.01f;

    /// <summary>Until the first paint reaches the country.</summary>
    const float PaintArrivalSeconds = 0.4f;

    /// <summary>In which the bar loses what does not fit into the country.</summary>
    protected const float OverfillSeconds = 1;

    /// <summary>The bar runs out until the country is full; the paint of a bucket was poured out at once.</summary>
    async Task Fill()
    {
        Feedback.Play("Country_Points_Fly");
        if (Model.PlayPaintbucket)
        {
            await FillCountryTo(Model.To, Model.FillDurationOverfill);
            return;
        }
        Paint.SendDropsTo(PaintTarget);
        await Show.Pause(PaintArrivalSeconds);
        await DrainBarAndRevealPrizes(
            Math.Max(0, Model.OverfillAmount),
            Model.FillDurationOverfill
        );
    }

    /// <summary>What does not fit into the country.</summary>
    protected virtual Task DrainOverfill() =>
        Model.PlayPaintbucket ? Task.CompletedTask : DrainBarAndRevealPrizes(0, OverfillSeconds);

    /// <summary>Prizes leave the bar at their places.</summary>
    /// <param name="remainingShare">The share that stays in the bar.</param>
    protected async Task DrainBarAndRevealPrizes(float remainingShare, float seconds)
    {
        var pace = seconds / Math.Max(Paint.Left - remainingShare, OnePercent);
        foreach (
            var prize in GetUnrevealedPrizes().Where(prize => prize.Position >= remainingShare)
        )
        {
            await DrainBarTo(Math.Min(prize.Position, Paint.Left), pace);
            await RevealPrize(prize);
        }
        await DrainBarTo(remainingShare, pace);
        if (remainingShare == 0)
            Paint.HideBar();
    }

    async Task DrainBarTo(float remainingShare, float secondsForFullBar)
    {
        var seconds = Show.IsSkipped ? 0 : (Paint.Left - remainingShare) * secondsForFullBar;
        Paint.DrainBarTo(remainingShare, seconds);
        await FillCountryTo(
            Math.Clamp(Model.ToUnclamped - remainingShare, Progress, Model.To),
            seconds
        );
        Paint.Stop();
    }

    /// <summary>The conquest has brought them.</summary>
    protected void CreateStarsCard(Element sourceElement)
    {
        if (Model.EarnedStars > 0)
            Prizes.CreateCard(sourceElement, new(Currency.XP, Model.EarnedStars));
    }

    async Task RevealPrize(GameplayMilestonesPrize prize)
    {
        var place = Paint.RemovePrizeIcon(prize);
        if (!prize.CurrencyAmount.IsChest())
        {
            Prizes.CreateCard(place, prize.CurrencyAmount, prize);
            return;
        }
        await Show.WaitFor(FlyChestToCentre((ChestType)prize.CurrencyAmount.Quantity, place));
        await OpenChest(prize);
    }

    /// <summary>The bar empties from its end, so the prize that was reached last comes first.</summary>
    protected IEnumerable<GameplayMilestonesPrize> GetUnrevealedPrizes() =>
        ServiceController.TryGet<GameplayMilestonesController>()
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

    /// <summary>Off the bar and into the middle, where it will be opened.</summary>
    async Task FlyChestToCentre(ChestType type, Element source)
    {
        var chest = new UiKit().Icon(Icons.Chest(ChestStyle.GetFor(type).Colour), ChestSize);
        SplitView.Add(chest);
        chest.Position = source.Position;
        chest.Object.LocalScale = Vector3.Zero;
        Feedback.Play("GM_Tick");
        _ = chest.GrowTo(1, ChestSeconds, Ease.OutBack);
        await chest.FlyTo(SplitView, bendFraction: 0.3f, ChestSeconds);
        _ = chest.ShrinkAndHide().OnComplete(chest.Object.Destroy);
    }

    /// <summary>The chest keeps itself from now on, so it leaves the prizes of the match in the same frame.</summary>
    async Task OpenChest(GameplayMilestonesPrize prize)
    {
        SetPrizeRoulettesPaused(true);
        var opening = ServiceController
            .Get<ChestsController>()
            .OpenAsync(prize.CurrencyAmount, "GameplayMilestones");
        ServiceController
            .Get<GameplayMilestonesController>()
            .RedeemPendingPrize(prize, reward: false, multiplier: 1);
        await opening;
        SetPrizeRoulettesPaused(false);
    }

    void SetPrizeRoulettesPaused(bool arePaused)
    {
        foreach (var card in Prizes.Cards)
            card.SetRoulettePaused(arePaused);
    }
}
