using Tolva2.ArenaItems;
using Tolva2.Economy;
using Tolva2.Skins;
using Tolva2.World;

namespace Tolva2.LevelEnd;

/// <summary>
/// What the screen after a match shows: how much of a country the match has filled, and what the player is offered. Shares run
/// from 0 to 1.
/// </summary>
public sealed class LevelEndModel
{
    const float CompletedShare = 0.995f;

    /// <summary>How much of <see cref="Best"/> the player must still own at the end of the match to celebrate it.</summary>
    const float CelebratedFractionOfBest = 0.5f;

    const float MinFillSeconds = 0.38f;
    const float MaxFillSeconds = 1.9f;

    /// <summary>Share of the country that takes <see cref="MaxFillSeconds"/> to fill.</summary>
    const float FillAmountForMaxSeconds = 0.15f;

    public required WorldV3CountryModel CountryModel { get; init; }

    public required SkinModel SkinModel { get; init; }

    /// <summary>The largest share of an arena that the player has ever owned, even if only for a moment, in percent.</summary>
    public float Best { get; init; }

    /// <summary>Whether the player reached <see cref="Best"/> in this match.</summary>
    public bool IsNewBestScore { get; init; }

    /// <summary>Whether the player had a best score before this match. A first match breaks no record.</summary>
    public bool HadBestScore { get; init; }

    public bool IsRecordBroken => IsNewBestScore && HadBestScore;

    /// <summary>Whether confetti falls for the best score. It does not if the player has lost most of that land again.</summary>
    public bool IsBestScoreCelebrated =>
        IsNewBestScore && FillAmount * 100 >= Best * CelebratedFractionOfBest;

    /// <summary>Share of the country that was filled before.</summary>
    public float From { get; set; }

    /// <summary>Share of the country that the new paint would fill. It may be more than the country has left.</summary>
    public float FillAmount { get; set; }

    public bool IsPaintbucketEnabled { get; init; }

    /// <summary>Whether the player can multiply the paint of the match, instead of getting a bucket of paint.</summary>
    public bool IsRvMultiplierEnabled { get; init; }

    /// <summary>Whether the player has won the country by completing a quest.</summary>
    public bool IsQuest { get; init; }

    /// <summary>
    /// Returns whether the player can conquer another country after this one. If not, the map does not open after the conquest.
    /// </summary>
    public Func<bool> IsAnyCountryLeft { get; init; } = static () => true;

    /// <summary>Whether the screen tells how much was painted. False after quests with another goal.</summary>
    public bool ShowsPaintedShare { get; init; } = true;

    /// <summary>Whether the player is in the world league, where enemies attack the countries of a completed journey.</summary>
    public bool IsWorldLeague { get; init; }

    /// <summary>Whether an enemy of the world league owned the country before the match.</summary>
    public bool IsOwnedByEnemy { get; init; }

    /// <summary>In the journey: codes of the countries that the player owned after this match, newest last.</summary>
    public IReadOnlyList<string> OldPlayerCountries { get; internal set; } = [];

    /// <summary>Whether the paint is extra paint, such as the bucket, and not that of the match.</summary>
    public bool PlayPaintbucket { get; set; }

    public float To => Math.Clamp(ToUnclamped, 0, 1);

    public float ToUnclamped => From + FillAmount;

    public bool IsCountryCompleted => ToUnclamped >= CompletedShare;

    /// <summary>Whether the map opens after this screen. Otherwise, the home screen opens.</summary>
    public bool LeadsToMap => IsQuest || (IsCountryCompleted && IsAnyCountryLeft());

    public bool IsOverfilling => ToUnclamped > 1;

    /// <summary>Share of the paint that does not fit into the country. Negative if the country is not full.</summary>
    public float OverfillAmount => ToUnclamped - 1;

    /// <summary>Coins for the paint that does not fit into the country: a fixed number for each percent.</summary>
    public float OverfillCoinAmount =>
        OverfillAmount
        * 100
        * ServiceController
            .Get<EconomyController>()
            .GetTap(FeatureManager.Configuration.LevelEnd.Config.OverfillTap)
            .Quantity;

    /// <summary>How long the animation that fills the country takes, in seconds.</summary>
    public float FillDurationOverfill =>
        Maths.Lerp(MinFillSeconds, MaxFillSeconds, (To - From) / FillAmountForMaxSeconds)
        * (IsOverfilling ? 0.5f : 1)
        * (IsQuest ? 0.5f : 1);

    /// <summary>How long it takes to empty the progress bar of the paint that does not fit into the country, in seconds.</summary>
    public float TotalDurationOverfill =>
        (0.6f + 1.4f * (1 + Math.Clamp(OverfillAmount, 0, 1))) * (PlayPaintbucket ? 0.5f : 1);

    public Ease Easing =>
        IsCountryCompleted || FeatureManager.Configuration.GameplayMilestones.IsEnabled
            ? Ease.Linear
            : Ease.OutQuad;

    /// <summary>Whether the prizes are worth waiting a few seconds to multiply them. A few coins are not.</summary>
    public static bool ArePrizesWorthMultiplying =>
        PrizesToClaim.Exists(prize => prize.CurrencyAmount.Currency != Currency.CO)
        || PrizesToClaim.Sum(prize => prize.CurrencyAmount.Quantity)
            >= FeatureManager.Configuration.GameplayMilestones.Config.LeastCoinsToMultiply;

    public bool CanShowPaintbucket =>
        IsPaintbucketEnabled && !IsRvMultiplierEnabled && CanOfferExtraPaint;

    public bool CanShowPaintMultiplier =>
        IsRvMultiplierEnabled
        && CanOfferExtraPaint
        && FillAmount >= FeatureManager.Configuration.PaintMultiplier.Config.ShowThreshold;

    /// <summary>Whether extra paint can be offered. It is offered only once, and never together with prizes.</summary>
    bool CanOfferExtraPaint => !IsCountryCompleted && !PlayPaintbucket && PrizesToClaim.Count == 0;

    static List<GameplayMilestonesPrize> PrizesToClaim =>
        ServiceController.Get<GameplayMilestonesController>()
            is { IsEnabledAndReachFTA: true } milestones
            ? milestones.GetPendingPrizesWithCurrency()
            : [];

    /// <summary>The multipliers that the player can win, for the paint or for the prizes of the match.</summary>
    public float[] Multipliers =>
        CanShowPaintMultiplier
            ? FeatureManager.Configuration.PaintMultiplier.Config.Multipliers
            : FeatureManager.Configuration.GameplayMilestones.Config.RvMultipliers;

    /// <summary>How much of a country the bucket of paint fills, in percent.</summary>
    public static int PaintbucketFillAmount =>
        Maths.Round(FeatureManager.Configuration.WorldV3.Config.PaintbucketFillAmount * 100);
}
