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

    protected const float OnePercent = 0.01f;

    /// <summary>How long a new card is shown before the next one, or before the result moves on.</summary>
    const float CardSeconds = 0.9f;

    /// <summary>How long the first drops of paint fly until they reach the country.</summary>
    const float PaintArrivalSeconds = 0.4f;

    /// <summary>How long it takes to empty the bar of the paint that does not fit into the country.</summary>
    protected const float OverfillSeconds = 1;

    /// <summary>
    /// Fills the country, and empties the progress bar meanwhile. The paint stops at each chest on the bar until the chest is
    /// opened. The bar is gone when extra paint is added.
    /// </summary>
    async Task Fill()
    {
        if (Model.PlayPaintbucket)
        {
            Feedback.Play("Country_Points_Fly");
            await FillCountryTo(Model.To, Model.FillDurationOverfill);
            return;
        }
        var remainingShare = Math.Max(0, Model.OverfillAmount);
        // Without any paint, this would divide by zero.
        var secondsPerShare =
            Model.FillDurationOverfill / Math.Max(Paint.Left - remainingShare, OnePercent);
        foreach (
            var chest in GetUnrevealedChests().Where(chest => chest.Position >= remainingShare)
        )
        {
            await PourPaintUntil(chest.Position, secondsPerShare);
            // A click that skips the paint must not skip what the player has won, too.
            Show.EndSkip();
            OnPaintPaused();
            await Show.Pause(RestBeforeChestSeconds);
            await RevealChest(chest);
        }
        await PourPaintUntil(remainingShare, secondsPerShare);
    }

    /// <summary>Lets paint flow from the bar into the country. The first drops fly ahead, so that the player sees it begin.</summary>
    async Task PourPaintUntil(float remainingShare, float secondsPerShare)
    {
        if (Paint.Left <= remainingShare)
            return;
        Feedback.Play("Country_Points_Fly");
        Paint.SendDropsTo(PaintTarget);
        await Show.Pause(PaintArrivalSeconds);
        await DrainBarTo(remainingShare, (Paint.Left - remainingShare) * secondsPerShare);
    }

    /// <summary>Shows one after another what the player has won, so that each reward can be read before the next one.</summary>
    async Task RevealPrizes()
    {
        var prizes = GetUnrevealedPrizes();
        if (prizes.Count > 0 || Model.IsCountryCompleted)
        {
            // A click that skips the result must not skip what the player has won, too.
            Show.EndSkip();
            await Show.Pause(ResultSeconds);
        }
        // These chests lie in the paint that did not fit into the country. They cover the whole screen, so the cards come later.
        foreach (var chest in GetUnrevealedChests())
            await RevealChest(chest);
        if (Model.IsCountryCompleted && Model.EarnedStars > 0)
            await ShowCard(null, new(Currency.XP, Model.EarnedStars), "Rank");
        if (Model.IsOverfilling)
            await DrainOverfill();
        if (CanMultiplyPrizes && Prizes.HasGrantedCards)
            await CollectGrantedRewards();
        foreach (var prize in prizes.Where(prize => !prize.CurrencyAmount.IsChest()))
            await ShowCard(
                Paint.RemovePrizeIcon(prize),
                prize.CurrencyAmount,
                // The other cards after a conquest have labels too.
                Model.IsCountryCompleted
                    ? "LevelEnd_Prize"
                    : null,
                prize
            );
        Paint.HideBar();
    }

    /// <summary>Takes away the cards of rewards that the player already has, so that only prizes to multiply are left.</summary>
    async Task CollectGrantedRewards()
    {
        await Show.Pause(CardSeconds);
        Prizes.FlyGrantedPrizesToHeader();
        await Show.Pause(PrizeFlightSeconds);
    }

    /// <summary>Adds a card to the prizes, and waits until the player has read it.</summary>
    /// <param name="source">The element from which the card flies to its place, or null if it appears there.</param>
    /// <param name="translationKey">Text that says what the reward is for, or null.</param>
    protected async Task ShowCard(
        Element? source,
        CurrencyAmount amount,
        string? translationKey,
        GameplayMilestonesPrize? prize = null,
        float countingSeconds = 0
    )
    {
        MakeRoomForPrizes();
        var card = Prizes.CreateCard(source, amount, prize);
        if (translationKey is not null)
            card.AddTopLabel(translationKey);
        if (countingSeconds > 0)
            card.CountUpAmount(countingSeconds);
        await Show.WaitUntil(() => !card.IsAnimating);
        await Show.Pause(CardSeconds);
    }

    /// <summary>Empties the bar of the paint that does not fit into the country.</summary>
    protected virtual async Task DrainOverfill()
    {
        if (!Model.PlayPaintbucket)
            await DrainBarTo(0, OverfillSeconds);
    }

    /// <summary>Empties the bar down to a certain share, and fills the country with its paint.</summary>
    /// <param name="remainingShare">Share of the arena whose paint stays in the bar, from 0 to 1.</param>
    async Task DrainBarTo(float remainingShare, float seconds)
    {
        if (Show.IsSkipped)
            seconds = 0;
        Paint.DrainBarTo(remainingShare, seconds);
        await FillCountryTo(
            Math.Clamp(Model.ToUnclamped - remainingShare, Progress, Model.To),
            seconds
        );
        Paint.Stop();
    }

    async Task RevealChest(GameplayMilestonesPrize prize)
    {
        var place = Paint.RemovePrizeIcon(prize) ?? Paint;
        await Show.WaitFor(FlyChestToCentre((ChestType)prize.CurrencyAmount.Quantity, place));
        await OpenChest(prize);
    }

    /// <summary>Returns the prizes that are still on the bar, from left to right.</summary>
    protected IReadOnlyList<GameplayMilestonesPrize> GetUnrevealedPrizes() =>
        ServiceController.Get<GameplayMilestonesController>()
            is { IsEnabledAndReachFTA: true } milestones
            ?
            [
                .. milestones
                    .GetPendingPrizes()
                    .Where(prize => prize.CurrencyAmount.Currency != Currency.None)
                    .Where(prize => !Prizes.Cards.Any(card => card.Prize == prize))
                    .OrderBy(prize => prize.Position),
            ]
            : [];

    /// <summary>Returns the chests that are still on the bar, from right to left, as the bar empties in this direction.</summary>
    IEnumerable<GameplayMilestonesPrize> GetUnrevealedChests() =>
        GetUnrevealedPrizes().Where(prize => prize.CurrencyAmount.IsChest()).Reverse();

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
        var opening = ServiceController
            .Get<ChestsController>()
            .OpenAsync(prize.CurrencyAmount, "GameplayMilestones");
        ServiceController
            .Get<GameplayMilestonesController>()
            .RedeemPendingPrize(prize, reward: false, multiplier: 1);
        await opening;
    }
}
