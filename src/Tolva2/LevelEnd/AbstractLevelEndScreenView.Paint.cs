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
    const float PaintSeconds = 0.4f;

    /// <summary>In which the bar loses what does not fit into the country.</summary>
    protected const float OverfillSeconds = 1;

    /// <summary>The bar runs out until the country is full; the paint of a bucket was poured out at once.</summary>
    async Task Fill()
    {
        Feedback.Play("Country_Points_Fly");
        if (Model.PlayPaintbucket)
        {
            await FillTo(Model.To, Model.FillDurationOverfill);
            return;
        }
        Paint.Aim(Front);
        await Show.Pause(PaintSeconds);
        await RunOut(Math.Max(0, Model.OverfillAmount), Model.FillDurationOverfill);
    }

    /// <summary>What does not fit into the country.</summary>
    protected virtual Task RunOver() =>
        Model.PlayPaintbucket ? Task.CompletedTask : RunOut(0, OverfillSeconds);

    /// <summary>Prizes leave the bar at their places.</summary>
    /// <param name="left">The share that stays in the bar.</param>
    protected async Task RunOut(float left, float seconds)
    {
        var pace = seconds / Math.Max(Paint.Left - left, OnePercent);
        foreach (var prize in GetPrizesOnTheWay().Where(prize => prize.Position >= left))
        {
            await RunDownTo(Math.Min(prize.Position, Paint.Left), pace);
            await HandOut(prize);
        }
        await RunDownTo(left, pace);
        if (left == 0)
            Paint.Leave();
    }

    async Task RunDownTo(float left, float pace)
    {
        var seconds = Show.IsSkipped ? 0 : (Paint.Left - left) * pace;
        Paint.RunOut(left, seconds);
        await FillTo(Math.Clamp(Model.ToUnclamped - left, Progress, Model.To), seconds);
        Paint.Stop();
    }

    /// <summary>The conquest has brought them.</summary>
    protected void BringStars(Element country)
    {
        if (Model.Stars > 0)
            Prizes.CreateCard(country, new(Currency.XP, Model.Stars));
    }

    async Task HandOut(GameplayMilestonesPrize prize)
    {
        var place = Paint.TakeOff(prize);
        if (!prize.CurrencyAmount.IsChest())
        {
            Prizes.CreateCard(place, prize.CurrencyAmount, prize);
            return;
        }
        await Show.WaitFor(BringChest((ChestType)prize.CurrencyAmount.Quantity, place));
        await OpenChest(prize);
    }

    /// <summary>The bar empties from its end, so the prize that was reached last comes first.</summary>
    protected IEnumerable<GameplayMilestonesPrize> GetPrizesOnTheWay() =>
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
    async Task BringChest(ChestType type, Element place)
    {
        var chest = new Kit().Icon(Icons.Chest(ChestLook.Of(type).Colour), ChestSize);
        Sides.Add(chest);
        chest.Position = place.Position;
        chest.Object.LocalScale = Vector3.Zero;
        Feedback.Play("GM_Tick");
        _ = chest.GrowTo(1, ChestSeconds, Ease.OutBack);
        await chest.FlyTo(Sides, bendFraction: 0.3f, ChestSeconds);
        _ = chest.ShrinkAndHide().OnComplete(chest.Object.Destroy);
    }

    /// <summary>The chest keeps itself from now on, so it leaves the prizes of the match in the same frame.</summary>
    async Task OpenChest(GameplayMilestonesPrize prize)
    {
        HoldWheels(true);
        var opening = ServiceController
            .Get<ChestsController>()
            .OpenAsync(prize.CurrencyAmount, "GameplayMilestones");
        ServiceController
            .Get<GameplayMilestonesController>()
            .RedeemPendingPrize(prize, reward: false, multiplier: 1);
        await opening;
        HoldWheels(false);
    }

    void HoldWheels(bool areHeld)
    {
        foreach (var card in Prizes.Cards)
            card.HoldWheel(areHeld);
    }
}
