using Tolva2.CountryUi;
using Tolva2.EconomyUi;
using Tolva2.Scenery;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>Screen after a match on the world map. Paint that does not fit into the country becomes coins.</summary>
public sealed class LevelEndScreenView : AbstractLevelEndScreenView
{
    const float ShowDelay = 0.15f;
    const float MergeSeconds = 0.6f;

    /// <summary>How long a conquest is shown before the stars for it.</summary>
    const float RestAfterConquestSeconds = 1.2f;

    /// <summary>How long the stars are shown before the prizes.</summary>
    const float StarsSeconds = 0.9f;

    /// <summary>Height of all texts and buttons in a wide window.</summary>
    const float DetailsHeight = 620;
    const float DetailsHeightWithOffer = 850;
    const float DetailsHeightWithPrizes = 1070;
    const float DetailsHeightWithMultipliers = 1248;

    /// <summary>Free space at both edges of a wide window, for the percentage beside the country.</summary>
    const float SideMargin = 90;

    readonly CountryView _country;

    /// <summary>Share of the country that was filled before the match, from 0 to 1.</summary>
    float _shareBeforeMatch;

    public LevelEndScreenView()
    {
        var kit = new UiKit();
        _country = new CountryView(kit, CountrySize);
        SetContent(
            kit.Layers(
                new SeaBackground(),
                BuildTapAnywhereButton(),
                SplitView = kit.SplitView(_country, pictureY: 0, TextsPrizesAndButtons)
            )
        );
        SplitView.ReservedWidth = SideMargin;
    }

    protected override SplitView SplitView { get; }

    protected override float Progress => _country.Progress;

    protected override Element PaintTarget => _country.AttractorTarget;

    int OverfillCoins => Maths.Round(Math.Max(0, Model.OverfillCoinAmount));

    protected override async Task ShowCountry()
    {
        // The player already has the coins for spare paint, but the header must not count them before they fly there.
        ServiceController
            .Get<HeaderView>()
            .FreezeShownBalances(new CurrencyAmount(Currency.CO, OverfillCoins));
        PrepareCountry();
        ShowPaintedTitle();
        await Show.Pause(ShowDelay);
        await _country.PlayShowAnimation();
    }

    protected override async Task PlayPaintBucketAnimation()
    {
        // The record would look like one of the match and the extra paint together.
        Subtitle.Text = "";
        await base.PlayPaintBucketAnimation();
        _country.HighlightGainedLandFrom(Model.From);
        ShowPaintedTitle();
    }

    protected override async Task FillCountryTo(float share, float seconds)
    {
        if (!Show.IsSkipped)
        {
            _country
                .AnimateProgressTo(share, seconds, ease: Model.Easing)
                .Forget("Filling the country");
            // The waves of the paint may need more time to calm down. Do not wait for that.
            await Show.Pause(seconds);
        }
        _country.SetProgress(share, instantly: true);
    }

    protected override async Task CelebrateConquestAndRevealPrizes()
    {
        // A click that skips the paint must not skip the greatest moment.
        Show.EndSkip();
        // If extra paint has completed the country, the screen has no space for prizes yet.
        if (Model.PlayPaintbucket)
            SplitView.LimitDetailsHeight(DetailsHeightWithPrizes);
        ShowTitle(LocalizationManager.GetTranslation("LevelEnd_Conquered"));
        _country.FlagView.PlaySpinAnimation();
        _country.BlendGainedLandColour(MergeSeconds).Forget("Taking over the country");
        PlayConfetti();
        await Show.Pause(RestAfterConquestSeconds);
        if (ServiceController.Get<LevelEndController>().EarnedStars is > 0 and var stars)
        {
            CreateRewardCard(new(Currency.XP, stars), "RankStars");
            await Show.Pause(StarsSeconds);
        }
        await RevealPrizes();
    }

    /// <summary>Empties the bar of the paint that does not fit into the country, and shows how it becomes coins.</summary>
    protected override async Task DrainOverfill()
    {
        var target = PaintTarget;
        if (OverfillCoins > 0)
        {
            var card = CreateRewardCard(new(Currency.CO, OverfillCoins), "LevelEnd_SparePaint");
            card.CountUpAmount(Model.TotalDurationOverfill);
            target = card;
        }
        if (!Model.PlayPaintbucket)
            await DrainBarAndRevealPrizes(0, Model.TotalDurationOverfill, target);
    }

    protected override void OnPrizesRevealed() =>
        _country.BlendGainedLandColour(MergeSeconds).Forget("Taking over the new land");

    protected override void SkipAnimations()
    {
        Tweens.Kill(_country, complete: true);
        base.SkipAnimations();
    }

    void PrepareCountry()
    {
        _shareBeforeMatch = Model.From;
        // Chests are opened at once, so they need no space for a card.
        var hasCards = GetUnrevealedPrizes().Any(prize => !prize.CurrencyAmount.IsChest());
        var hasOffer = Model.CanShowPaintbucket || Model.CanShowPaintMultiplier;
        SplitView.LimitDetailsHeight(
            LevelEndModel.ArePrizesWorthMultiplying ? DetailsHeightWithMultipliers
            : Model.IsCountryCompleted || hasCards ? DetailsHeightWithPrizes
            : hasOffer || Model.IsRecordBroken ? DetailsHeightWithOffer
            : DetailsHeight
        );
        _country.SetCountry(Model.CountryModel, showFlag: true);
        _country.SetSkin(Model.SkinModel);
        _country.HighlightGainedLandFrom(Model.From);
        _country.SetProgress(Model.From, instantly: true);
        _country.SetEnabled(false);
    }

    /// <summary>Tells how much the player has painted since the match began, with extra paint.</summary>
    void ShowPaintedTitle()
    {
        if (Model.ShowsPaintedShare)
            ShowTitle(GetPaintedTitle(Model.ToUnclamped - _shareBeforeMatch));
    }

    void ShowTitle(string text)
    {
        Title.Text = text;
        _ = Title.PopIn();
    }
}
