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

    /// <summary>Smallest share for which the speed of the bar is calculated, to avoid a division by zero.</summary>
    const float OnePercent = 0.01f;

    /// <summary>How long the first drops of paint fly until they reach the country.</summary>
    const float PaintArrivalSeconds = 0.4f;

    /// <summary>How long it takes to empty the bar of the paint that does not fit into the country.</summary>
    protected const float OverfillSeconds = 1;

    /// <summary>Fills the country, and empties the progress bar meanwhile. The bar is gone when extra paint is added.</summary>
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

    /// <summary>Empties the bar of the paint that does not fit into the country.</summary>
    protected virtual Task DrainOverfill() =>
        Model.PlayPaintbucket ? Task.CompletedTask : DrainBarAndRevealPrizes(0, OverfillSeconds);

    /// <summary>Empties the bar down to a certain share. Each prize on the way there is revealed as the bar reaches it.</summary>
    /// <param name="remainingShare">Share of the arena whose paint stays in the bar, from 0 to 1.</param>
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

    /// <summary>Adds a card with the stars that the player has earned by conquering the country, if any.</summary>
    protected void CreateStarsCard(Element sourceElement)
    {
        if (Model.EarnedStars > 0)
            Prizes
                .CreateCard(sourceElement, new(Currency.XP, Model.EarnedStars))
                .AddTopLabel("Rank");
    }

    async Task RevealPrize(GameplayMilestonesPrize prize)
    {
        var place = Paint.RemovePrizeIcon(prize);
        if (!prize.CurrencyAmount.IsChest())
        {
            MakeRoomForPrizes();
            var card = Prizes.CreateCard(place, prize.CurrencyAmount, prize);
            // After a conquest, there are also cards with stars and with coins for spare paint, which have such labels.
            if (Model.IsCountryCompleted)
                card.AddTopLabel("LevelEnd_Prize");
            return;
        }
        // Once the country is complete, a nearly empty bar would look as if the player had won nothing.
        if (Progress >= 1)
            Paint.HideBar();
        await Show.WaitFor(FlyChestToCentre((ChestType)prize.CurrencyAmount.Quantity, place));
        await OpenChest(prize);
    }

    /// <summary>Returns the prizes that are still on the bar. The last one comes first, as the bar empties from there.</summary>
    protected IEnumerable<GameplayMilestonesPrize> GetUnrevealedPrizes() =>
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

    /// <summary>Makes a chest fly from the bar to the centre of the screen, where it will be opened.</summary>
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

    /// <summary>
    /// Opens a chest. Opening it also saves what it contains, so its prize must be removed from the pending prizes in the same
    /// frame. Otherwise, the player could get the chest twice.
    /// </summary>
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
