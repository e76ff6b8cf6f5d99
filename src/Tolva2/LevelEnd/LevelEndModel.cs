using Tolva2.ArenaItems;
using Tolva2.Economy;
using Tolva2.Skins;
using Tolva2.World;

namespace Tolva2.LevelEnd;

/// <summary>What a match adds to a country, and the rules of how that is shown. All shares run from 0 to 1.</summary>
public sealed class LevelEndModel
{
    const float CompletedShare = 0.995f;
    const float MinFillSeconds = 0.38f;
    const float MaxFillSeconds = 1.9f;

    /// <summary>A match that adds so much takes the longest to show.</summary>
    const float FillAmountForMaxSeconds = 0.15f;

    public required WorldV3CountryModel CountryModel { get; init; }

    public required SkinModel SkinModel { get; init; }

    /// <summary>The largest share of an arena that the player ever had, also in the middle of this match, in percent.</summary>
    public float Best { get; init; }

    /// <summary>No match before this one came so far.</summary>
    public bool IsNewBestScore { get; init; }

    /// <summary>How far the country was filled before.</summary>
    public float From { get; set; }

    /// <summary>What comes to it now.</summary>
    public float FillAmount { get; set; }

    public bool IsPaintbucketEnabled { get; init; }

    /// <summary>Instead of the bucket, the paint of this match can be had several times.</summary>
    public bool IsRvMultiplierEnabled { get; init; }

    /// <summary>The match was won for a quest.</summary>
    public bool IsQuest { get; init; }

    /// <summary>A quest that is won by its task says nothing of the painted share.</summary>
    public bool ShowsPaintedShare { get; init; } = true;

    /// <summary>The conquest of the country has brought so many.</summary>
    public int EarnedStars { get; set; }

    /// <summary>The country was one of the journey's league.</summary>
    public bool IsWorldLeague { get; init; }

    /// <summary>An enemy of the journey held the country.</summary>
    public bool IsOwnedByEnemy { get; init; }

    /// <summary>The codes of what the player of the journey owns since, the newest last.</summary>
    public IReadOnlyList<string> OldPlayerCountries { get; internal set; } = [];

    /// <summary>The paint that comes now is that of the bucket.</summary>
    public bool PlayPaintbucket { get; set; }

    public float To => Math.Clamp(ToUnclamped, 0, 1);

    public float ToUnclamped => From + FillAmount;

    public bool IsCountryCompleted => ToUnclamped >= CompletedShare;

    public bool IsOverfilling => ToUnclamped > 1;

    /// <summary>What does not fit into the country; negative while there is room.</summary>
    public float OverfillAmount => ToUnclamped - 1;

    /// <summary>Each percent that does not fit is worth some coins.</summary>
    public float OverfillCoinAmount =>
        OverfillAmount
        * 100
        * ServiceController
            .Get<EconomyController>()
            .GetTap(FeatureManager.Configuration.LevelEnd.Config.OverfillTap)
            .Quantity;

    /// <summary>Seconds in which the country fills.</summary>
    public float FillDurationOverfill =>
        Maths.Lerp(MinFillSeconds, MaxFillSeconds, (To - From) / FillAmountForMaxSeconds)
        * (IsOverfilling ? 0.5f : 1)
        * (IsQuest ? 0.5f : 1);

    public Ease Easing =>
        IsCountryCompleted || FeatureManager.Configuration.GameplayMilestones.IsEnabled
            ? Ease.Linear
            : Ease.OutQuad;

    /// <param name="savePaintAndGetOwnedCountries">Answers the codes of what the player of the journey owns then.</param>
    public void SavePaint(Func<IReadOnlyList<string>> savePaintAndGetOwnedCountries)
    {
        var stars = CurrenciesController.GetCurrency(Currency.XP);
        OldPlayerCountries = savePaintAndGetOwnedCountries();
        EarnedStars = (int)(CurrenciesController.GetCurrency(Currency.XP) - stars);
    }

    /// <summary>Nobody takes a break for a few coins more.</summary>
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

    /// <summary>More of it comes once, and not beside prizes.</summary>
    bool CanOfferExtraPaint => !IsCountryCompleted && !PlayPaintbucket && PrizesToClaim.Count == 0;

    static List<GameplayMilestonesPrize> PrizesToClaim =>
        ServiceController.TryGet<GameplayMilestonesController>()
            is { IsEnabledAndReachFTA: true } milestones
            ? milestones.GetPendingPrizesWithCurrency()
            : [];

    /// <summary>What the needle runs over, where anything can be multiplied.</summary>
    public float[] Multipliers =>
        CanShowPaintMultiplier
            ? FeatureManager.Configuration.PaintMultiplier.Config.Multipliers
            : FeatureManager.Configuration.GameplayMilestones.Config.RvMultipliers;

    /// <summary>What the bucket fills, in percent.</summary>
    public static int PaintbucketFillAmount =>
        Maths.Round(FeatureManager.Configuration.WorldV3.Config.PaintbucketFillAmount * 100);
}
