using Tolva2.EconomyUi;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.LevelEnd;

/// <summary>Screen after a match on the world map. Paint that does not fit into the country becomes coins.</summary>
public sealed class LevelEndScreenView : AbstractLevelEndScreenView
{
    const float ShowDelay = 0.15f;
    const float FillDelay = 0.25f;
    const float CelebrationSeconds = 1;
    const float MergeSeconds = 0.6f;
    const float CountryYWithPrizes = 212;
    const float CountryScaleWithPrizes = 0.745f;
    const float CountryYWithoutPrizes = 95;
    const float DetailsHeightWithPrizes = 1240;
    const float DetailsHeightAfterConquest = 1110;
    const float DetailsHeightWithExtraPaint = 940;
    const float DetailsHeightWithoutPrizes = 800;
    const float CountryYWithMultipliers = 290;
    const float CountryScaleWithMultipliers = 0.64f;

    /// <summary>Free space at the left and right of the country in a wide window.</summary>
    const float CountrySideMargin = 150;

    const float GlowSeconds = 0.5f;

    /// <summary>Scale of the character on a conquered country. Nobody has to see any more how much is painted.</summary>
    const float WinnerScale = 1.35f;

    /// <summary>How fast the rays of light turn after a conquest, in degrees per second.</summary>
    const float RaySpeed = 6;

    /// <summary>How far the light behind a conquered country reaches beyond it.</summary>
    const float GlowMargin = 330;

    static readonly Vector2 CountrySize = new(960, 760);

    readonly LightRaysBackground _background;
    readonly Image _glow;
    readonly CountryView _country;
    readonly CountryNameView _name;

    public LevelEndScreenView()
    {
        var kit = new UiKit();
        _background = new LightRaysBackground("Rays");
        _country = new CountryView(kit, CountrySize);
        _country.Add(_name = new CountryNameView(kit));
        _background.RaySourceElement = _country;
        var picture = kit.Layers(_glow = kit.Icon(LightRaysBackground.Glow, 0), _country);
        picture.SetSize(CountrySize);
        _country.FillParent();
        _glow.FillParent(-GlowMargin);
        var screen = kit.Layers(
            _background,
            BuildTapAnywhereButton(),
            SplitView = kit.SplitView(picture, pictureY: 0, TextsPrizesAndButtons)
        );
        SplitView.PictureSideMargins = new(CountrySideMargin, 0, CountrySideMargin, 0);
        SetContent(screen);
    }

    protected override SplitView SplitView { get; }

    protected override float Progress => _country.Progress;

    protected override Element PaintTarget => _country.AttractorTarget;

    protected override Colour PaintColour =>
        CountryView.GetGainedLandColour(Model.SkinModel.ZoneColor);

    int OverfillCoins => Maths.Round(Math.Max(0, Model.OverfillCoinAmount));

    protected override async Task ShowCountry()
    {
        // The player already has the coins for spare paint, but the header must not count them before they fly there.
        ServiceController
            .Get<HeaderView>()
            .FreezeShownBalances(new CurrencyAmount(Currency.CO, OverfillCoins));
        PrepareCountry();
        await Show.Pause(ShowDelay);
        await _country.PlayShowAnimation();
        await Show.Pause(FillDelay);
    }

    protected override async Task PlayPaintBucketAnimation()
    {
        await base.PlayPaintBucketAnimation();
        await _country.BlendGainedLandColour(MergeSeconds / 2);
        _country.HighlightGainedLandFrom(Model.From);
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

    protected override async Task CelebrateConquest()
    {
        Title.Text = Translate("LevelEnd_Conquered", "COUNTRY", Model.CountryModel.LocalizedName);
        Subtitle.Text = "";
        // If extra paint has completed the country, the screen has no space for prizes yet.
        if (Model.PlayPaintbucket)
            SplitView.LimitDetailsHeight(DetailsHeightAfterConquest);
        _ = Title.PopIn();
        SplitView.MovePicture(CountryYWithPrizes, CountryScaleWithPrizes, ClaimDelay);
        await Show.WaitFor(_country.PlayConquestAnimation());
        Confetti.Play();
        _glow.Object.IsActive = true;
        _ = _glow.PopIn(GlowSeconds);
        _ = _country.SkinDisplayView.GrowTo(WinnerScale, GlowSeconds, Ease.OutBack);
        _background.DegreesPerSecond = RaySpeed;
        _country.FlagView.PlaySpinAnimation();
        _country.BlendGainedLandColour(MergeSeconds).Forget("Taking over the country");
        CreateStarsCard(_country);
        await Show.Pause(CelebrationSeconds);
    }

    /// <summary>Empties the bar of the paint that does not fit into the country, and shows how it becomes coins.</summary>
    protected override async Task DrainOverfill()
    {
        if (OverfillCoins > 0)
        {
            var card = Prizes.CreateCard(
                Model.PlayPaintbucket ? _country : Paint,
                new(Currency.CO, OverfillCoins)
            );
            card.AddTopLabel("LevelEnd_SparePaint");
            card.CountUpAmount(OverfillSeconds);
            // The progress bar is already gone when extra paint is added.
            if (!Model.PlayPaintbucket)
                Paint.SendDropsTo(card);
        }
        await base.DrainOverfill();
    }

    protected override void MakeRoomForMultipliers()
    {
        if (Prizes.Cards.Count > 0)
            SplitView.MovePicture(CountryYWithMultipliers, CountryScaleWithMultipliers, ClaimDelay);
        else
            SplitView.MovePicture(CountryYWithPrizes, CountryScaleWithPrizes, ClaimDelay);
    }

    protected override void SkipAnimations()
    {
        Tweens.Kill(_country, complete: true);
        base.SkipAnimations();
    }

    void PrepareCountry()
    {
        // Chests are opened at once, so they need no space for a card.
        var hasCards = GetUnrevealedPrizes().Any(prize => !prize.CurrencyAmount.IsChest());
        var needsSpaceForPrizes = Model.IsCountryCompleted || hasCards;
        // Extra paint can also be offered once the chests are open.
        var needsSpaceForExtraPaint =
            Model.CanShowPaintbucket || Model.CanShowPaintMultiplier || GetUnrevealedPrizes().Any();
        SplitView.LimitDetailsHeight(
            hasCards ? DetailsHeightWithPrizes
            : Model.IsCountryCompleted ? DetailsHeightAfterConquest
            : needsSpaceForExtraPaint ? DetailsHeightWithExtraPaint
            : DetailsHeightWithoutPrizes
        );
        if (needsSpaceForPrizes)
            SplitView.MovePicture(CountryYWithPrizes, CountryScaleWithPrizes);
        else
            SplitView.MovePicture(CountryYWithoutPrizes);
        _background.ContrastWith(Model.SkinModel.ZoneColor);
        _background.DegreesPerSecond = 0;
        _glow.Object.IsActive = false;
        _name.Label.Text = Model.CountryModel.LocalizedName;
        _country.SetCountry(Model.CountryModel, showFlag: true);
        _country.SetSkin(Model.SkinModel);
        _country.HighlightGainedLandFrom(Model.From);
        _country.SetProgress(Model.From, instantly: true);
        _country.SetEnabled(false);
    }
}
