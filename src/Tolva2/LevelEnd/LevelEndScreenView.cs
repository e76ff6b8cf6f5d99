using Tolva2.EconomyUi;
using Tolva2.Scenery;
using Tolva2.Ui;
using Tolva2.World;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.LevelEnd;

/// <summary>Screen after a match on the world map. Paint that does not fit into the country becomes coins.</summary>
public sealed class LevelEndScreenView : AbstractLevelEndScreenView
{
    const float ShowDelay = 0.15f;
    const float FillDelay = 0.25f;
    const float CelebrationSeconds = 1;
    const float MergeSeconds = 0.6f;
    const float DetailsHeightWithPrizes = 1248;
    const float DetailsHeightAfterConquest = 1230;
    const float DetailsHeightWithExtraPaint = 1130;
    const float DetailsHeightWithoutPrizes = 850;

    /// <summary>Free space at the left and right of the country in a wide window.</summary>
    const float CountrySideMargin = 150;

    const float GlowSeconds = 0.5f;
    const float SubtitleOffsetY = -264;

    /// <summary>Height of a new record relative to the middle of the splat. Its ribbon covers the splat's lower edge.</summary>
    const float RecordOffsetY = -216;

    /// <summary>How far the middle of the ribbon is below that of its text, because the ribbon's tails hang down.</summary>
    const float RibbonDrop = 8;

    /// <summary>Space above the splat in a tall window, where the header is above it.</summary>
    const float HeaderHeight = 160;

    const float NumberSize = 200;
    const float NumberWidth = 820;

    /// <summary>Scale of the splat for a result near 0 %. It grows with the paint that flows into the country.</summary>
    const float MinResultScale = 0.6f;

    /// <summary>Share of a country for which the splat has its full size, from 0 to 1.</summary>
    const float ShareForFullResultScale = 0.3f;

    /// <summary>How much the painted percentage grows for a moment when all paint is in the country.</summary>
    const float NumberPunch = 0.25f;
    const float NumberPunchSeconds = 0.4f;

    /// <summary>Distance of the painted percentage from the middle of the splat.</summary>
    const float NumberOffsetY = 46;

    /// <summary>Distance of the words about the painted percentage from the middle of the splat.</summary>
    const float WordsOffsetY = 88;

    const float SpraysPerSecond = 40;
    const float SettleDepth = -0.05f;
    const float SettleSeconds = 0.45f;

    /// <summary>Scale of the character on a conquered country. Nobody has to see any more how much is painted.</summary>
    const float WinnerScale = 1.35f;

    /// <summary>How fast the rays of light turn after a conquest, in degrees per second.</summary>
    const float RaySpeed = 6;

    /// <summary>How far the light behind a conquered country reaches beyond it.</summary>
    const float GlowMargin = 330;

    static readonly TextStyle RecordStyle = SubtitleStyle with { Size = 60 };
    static readonly Vector2 CountrySize = new(960, 760);
    static readonly Vector2 TitleSize = new(760, 220);
    static readonly Layout WithoutPrizes = new(
        HeadlineScale: 0.94f,
        CountryY: -76,
        CountryScale: 1
    );
    static readonly Layout WithPaintBucket = new(0.8f, 40, 0.8f);
    static readonly Layout WithPrizes = new(0.66f, 160, 0.68f);
    static readonly Layout WithMultipliers = new(0.56f, 270, 0.58f, WideHeadlineScale: 0.68f);

    /// <summary>Light over the sea, which appears when the country is complete.</summary>
    readonly LightRaysBackground _rays;
    readonly Image _glow;

    /// <summary>The result with the progress bar below it, which a subtitle replaces once the bar is empty.</summary>
    readonly Element _headline;

    /// <summary>The splat with the title on it.</summary>
    readonly Element _result;
    readonly PaintSplatView _splat = new();
    readonly RecordRibbonView _ribbon = new();

    /// <summary>The painted percentage, which stands above or below the other words of the title.</summary>
    readonly Label _number;

    /// <summary>Drops that splash up where paint flows into the country.</summary>
    readonly ParticleEmitter _spray;
    readonly CountryView _country;
    readonly CountryNameView _name;
    Layout _layout = WithoutPrizes;

    /// <summary>The percentage that the title shows now, or null if the title does not count the paint in the country.</summary>
    int? _countedPercent;

    /// <summary>Whether there is nothing below the headline yet. In a wide window, it then stands beside the country's middle.</summary>
    bool _isHeadlineAlone;

    public LevelEndScreenView()
    {
        var kit = new UiKit();
        _rays = new LightRaysBackground("Rays")
        {
            CentreColour = Palette.WaterTop.Lighter(0.3f),
            BottomColour = Palette.WaterBottom,
            DegreesPerSecond = RaySpeed,
        };
        _country = new CountryView(kit, CountrySize) { HasCoast = true };
        _country.Add(_name = new CountryNameView(kit));
        _spray = new SceneObject("Spray", _country.AttractorTarget.Object).Add(MakeSprayEmitter());
        _rays.RaySourceElement = _country;
        _number = kit.PlainText("", Title.Style with { Size = NumberSize }, NumberWidth);
        _result = kit.Layers(_splat, _number, Title);
        _result.Pivot = new(0.5f, 0.1f);
        _headline = kit.Layers(_result, _ribbon, Subtitle, Paint);
        _headline.SetSize(_splat.Size);
        Title.SetSize(TitleSize);
        Title.Style = Title.Style with { Wraps = true };
        _ribbon.At(Middle, y: RecordOffsetY - RibbonDrop);
        var picture = kit.Layers(_glow = kit.Icon(LightRaysBackground.Glow, 0), _country);
        picture.SetSize(CountrySize);
        _country.FillParent();
        _glow.FillParent(-GlowMargin);
        var screen = kit.Layers(
            new SeaBackground(),
            _rays,
            BuildTapAnywhereButton(),
            SplitView = kit.SplitView(
                picture,
                pictureY: 0,
                [_headline, .. TextsPrizesAndButtons.Except([Title, Subtitle, Paint])]
            )
        );
        SplitView.LayoutChanged += () => PlaceHeadline();
        PlaceHeadline();
        SplitView.PictureSideMargins = new(CountrySideMargin, 0, CountrySideMargin, 0);
        SetContent(screen);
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
        await Show.Pause(ShowDelay);
        await _country.PlayShowAnimation();
        await Show.Pause(FillDelay);
    }

    protected override async Task PlayPaintBucketAnimation()
    {
        await base.PlayPaintBucketAnimation();
        await _country.MoveGainedLandStartTo(Model.From, MergeSeconds / 2);
    }

    protected override async Task FillCountryTo(float share, float seconds)
    {
        if (!Show.IsSkipped)
        {
            _spray.IsEmissionEnabled = share > Progress;
            _country
                .AnimateProgressTo(share, seconds, ease: Model.Easing)
                .Forget("Filling the country");
            // The waves of the paint may need more time to calm down. Do not wait for that.
            await Show.Pause(seconds);
            _spray.IsEmissionEnabled = false;
        }
        _country.SetProgress(share, instantly: true);
    }

    /// <summary>Shows the result, and lets the country sink for a moment under the weight of its new paint.</summary>
    protected override void OnPrizesRevealed()
    {
        _splat.Wobble();
        if (Model.IsNewBestScore && Subtitle.Text != "" && !_ribbon.Object.IsActive)
            ShowRecordOnRibbon();
        _isHeadlineAlone = false;
        PlaceHeadline(ClaimDelay);
        if (!Model.IsCountryCompleted)
            _ = _country
                .PunchScale(SettleDepth, SettleSeconds, swingsPerSecond: 2)
                .On(TimeSource.Unscaled);
    }

    protected override void ShowPaintedTitle()
    {
        CountPaint(Model.FillAmount);
        _countedPercent = null;
        _ = _number
            .PunchScale(NumberPunch, NumberPunchSeconds, swingsPerSecond: 2)
            .On(TimeSource.Unscaled);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_countedPercent is not null)
            CountPaint(Progress - Model.From);
    }

    protected override async Task CelebrateConquest()
    {
        Title.Text = Translate("LevelEnd_Conquered", "COUNTRY", Model.CountryModel.LocalizedName);
        Subtitle.Text = _number.Text = "";
        _ribbon.Object.IsActive = false;
        _countedPercent = null;
        Title.At(Middle);
        _ = _result.GrowTo(1, ClaimDelay, Ease.OutBack);
        _country.IndicatorView.IsEnabled = false;
        // If extra paint has completed the country, the screen has no space for prizes yet.
        if (Model.PlayPaintbucket)
            SplitView.LimitDetailsHeight(DetailsHeightAfterConquest);
        _ = Title.PopIn();
        MakeRoomForPrizes();
        await Show.WaitFor(_country.PlayConquestAnimation());
        Confetti.Play();
        _glow.Object.IsActive = true;
        _ = _glow.PopIn(GlowSeconds);
        _ = _country.SkinDisplayView.GrowTo(WinnerScale, GlowSeconds, Ease.OutBack);
        _rays.Object.IsActive = true;
        _ = _rays.FadeTo(1, GlowSeconds);
        _country.FlagView.PlaySpinAnimation();
        _country.MoveGainedLandStartTo(0, MergeSeconds).Forget("Taking over the country");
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

    protected override void MakeRoomForPrizes() => Arrange(WithPrizes, ClaimDelay);

    protected override void MakeRoomForPaintBucket() => Arrange(WithPaintBucket, ClaimDelay);

    protected override void MakeRoomForMultipliers() =>
        Arrange(Prizes.Cards.Count > 0 ? WithMultipliers : WithPrizes, ClaimDelay);

    protected override void SkipAnimations()
    {
        Tweens.Kill(_country, complete: true);
        base.SkipAnimations();
    }

    /// <summary>Makes room for prizes and offers by resizing the headline and, in a tall window, the country.</summary>
    void Arrange(Layout layout, float seconds = 0)
    {
        if (_layout == layout && seconds > 0)
            return;
        _layout = layout;
        _isHeadlineAlone = layout == WithoutPrizes;
        SplitView.MovePicture(layout.CountryY, layout.CountryScale, seconds);
        PlaceHeadline(seconds);
    }

    void PlaceHeadline(float seconds = 0)
    {
        var scale = SplitView.IsSideBySide ? _layout.WideHeadlineScale : _layout.HeadlineScale;
        var top =
            !SplitView.IsSideBySide ? HeaderHeight
            : _isHeadlineAlone ? (_headline.ParentElement!.Height - _headline.Height) / 2
            : 0;
        Tweens.Kill(_headline);
        _headline.Anchors = (Top, Top);
        _headline.GlideTo(new(0, -top - _headline.Height / 2 * scale), seconds);
        _headline.GrowTo(scale, seconds);
    }

    void PrepareCountry()
    {
        // Chests are opened at once, so they need no space for a card.
        var hasCards = GetUnrevealedPrizes().Any(prize => !prize.CurrencyAmount.IsChest());
        // Extra paint can also be offered once the chests are open.
        var needsSpaceForExtraPaint =
            Model.CanShowPaintbucket || Model.CanShowPaintMultiplier || GetUnrevealedPrizes().Any();
        SplitView.LimitDetailsHeight(
            hasCards ? DetailsHeightWithPrizes
            : Model.IsCountryCompleted ? DetailsHeightAfterConquest
            : needsSpaceForExtraPaint ? DetailsHeightWithExtraPaint
            : DetailsHeightWithoutPrizes
        );
        Arrange(WithoutPrizes);
        _country.IndicatorView.IsEnabled = true;
        (_rays.Alpha, _rays.Object.IsActive) = (0, false);
        _spray.RandomStartColours = new(PaintColour, PaintColour.Lighter(0.3f));
        _splat.SetColour(PaintColour);
        _glow.Object.IsActive = false;
        _name.Label.Text = Model.CountryModel.LocalizedName;
        _country.SetCountry(Model.CountryModel, showFlag: true);
        _country.SetSkin(Model.SkinModel);
        _country.HighlightGainedLandFrom(Model.From);
        _country.SetProgress(Model.From, instantly: true);
        _country.SetEnabled(false);
        ThrowSplat();
    }

    /// <summary>Shows the splat, on which the title begins to count the paint that flows into the country.</summary>
    void ThrowSplat()
    {
        Tweens.Kill(_result);
        _number.Text = "";
        _countedPercent = null;
        Paint.At(Middle, y: SubtitleOffsetY);
        Subtitle.At(Middle, y: SubtitleOffsetY);
        Subtitle.Style = SubtitleStyle;
        _ribbon.Object.IsActive = false;
        if (Model.ShowsPaintedShare)
        {
            CountPaint(0);
            _ = _number.PopIn();
            _ = Title.PopIn();
        }
        else
            _result.Object.LocalScale = Vector3.One;
        _splat.Splash();
    }

    /// <summary>Shows in the title how much paint of this match is in the country, and fits the splat to it.</summary>
    void CountPaint(float share)
    {
        var growth = MathF.Sqrt(Math.Clamp(share / ShareForFullResultScale, 0, 1));
        _result.Object.LocalScale = new(Maths.Lerp(MinResultScale, 1, growth));
        if (_countedPercent == Percent(share))
            return;
        _countedPercent = Percent(share);
        Title.Text = GetPaintedTitle(share);
        Title.At(Middle);
        EnlargeNumberInTitle();
    }

    /// <summary>Takes the number out of a title such as "+40% painted!", and shows it much larger.</summary>
    void EnlargeNumberInTitle()
    {
        if (SplitTitle.TryMake(Title.Text) is not var (number, words, isNumberFirst))
            return;
        var side = isNumberFirst ? 1 : -1;
        (_number.Text, Title.Text) = (number, words);
        _number.On(Middle, y: side * NumberOffsetY);
        Title.At(Middle, y: -side * WordsOffsetY);
    }

    void ShowRecordOnRibbon()
    {
        Subtitle.Style = RecordStyle;
        Subtitle.At(Middle, y: RecordOffsetY);
        _ribbon.Show(Subtitle.TextSize.X, SummaryDelay);
    }

    static ParticleEmitter MakeSprayEmitter() =>
        new()
        {
            ParticleSettings = new(ParticleSprites.PaintDrop)
            {
                LifetimeSeconds = (0.3f, 0.7f),
                Size = (16, 50),
                Speed = (250, 900),
                Gravity = new(0, -2400),
            },
            ParticlesPerSecond = SpraysPerSecond,
            Loops = true,
            IsEmissionEnabled = false,
            Shape = EmissionShape.Cone(30, directionDegrees: 90, spreadDegrees: 110),
            TimeSource = TimeSource.Unscaled,
        };

    /// <summary>
    /// Scales of the headline and the country in a tall window, how far the country is above the middle there, and the scale of
    /// the headline in a wide window.
    /// </summary>
    readonly record struct Layout(
        float HeadlineScale,
        float CountryY,
        float CountryScale,
        float WideHeadlineScale = 1
    );
}
