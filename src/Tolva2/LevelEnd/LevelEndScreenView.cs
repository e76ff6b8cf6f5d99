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

    /// <summary>How long a conquered country is shown alone, before the title appears.</summary>
    const float ConquestSeconds = 1.2f;
    const float ZoomSeconds = 0.35f;
    const float MergeSeconds = 0.6f;
    const float DetailsHeightWithPrizes = 1248;
    const float DetailsHeightAfterConquest = 1290;
    const float DetailsHeightWithExtraPaint = 1070;
    const float DetailsHeightWithoutPrizes = 850;

    /// <summary>Width of the prizes in a wide window, where they stand on the island.</summary>
    const float WidthOnIsland = 880;
    const float WidthWithoutIsland = 1020;

    /// <summary>Free space at the left of the country in a wide window.</summary>
    const float CountryLeftMargin = 50;

    /// <summary>Free space at the right of the country in a wide window, into which its flag reaches.</summary>
    const float CountryRightMargin = 140;

    /// <summary>Space for the flag beside a narrow country, as a fraction of the width for the widest countries.</summary>
    const float FlagWidthFraction = 0.16f;

    /// <summary>How long texts and prizes take to vanish before a conquest is celebrated, and to come back.</summary>
    const float ClearSeconds = 0.2f;
    const float SubtitleOffsetY = -264;

    /// <summary>Height of the progress bar relative to the middle of the splat. The mark of the best score is between them.</summary>
    const float BarOffsetY = -306;

    /// <summary>Height of a new record relative to the middle of the splat. Its ribbon is below the splat.</summary>
    const float RecordOffsetY = -280;

    /// <summary>How far the middle of the ribbon is below that of its text, because the ribbon's tails hang down.</summary>
    const float RibbonDrop = 8;

    /// <summary>Space above the splat in a tall window, where the header is above it.</summary>
    const float HeaderHeight = 160;

    const float TitleFontSize = 100;

    /// <summary>Largest font size of the title after a conquest, which fills the splat.</summary>
    const float ConquestFontSize = 170;

    /// <summary>Font size of a conquered country's name, which stands above the title.</summary>
    const float ConquestNameFontSize = 64;

    /// <summary>Distance of a conquered country's name from the middle of the splat.</summary>
    const float ConquestNameOffsetY = 92;

    /// <summary>Distance of the title after a conquest from the middle of the splat.</summary>
    const float ConquestTitleOffsetY = -32;

    /// <summary>Scale of the splat after a conquest. It is the greatest result of all.</summary>
    const float ConquestResultScale = 1.12f;
    const float NumberSize = 200;
    const float NumberWidth = 820;

    /// <summary>Scale of the splat for a result near 0 %. It grows with the paint that flows into the country.</summary>
    const float MinResultScale = 0.7f;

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

    /// <summary>Replaces <see cref="SpraysPerSecond"/> if the paint rushes over the last land of the country.</summary>
    const float SpraysPerSecondBeforeConquest = 220;
    const float SettleDepth = -0.05f;
    const float SettleSeconds = 0.45f;

    /// <summary>Scale of a conquered country while it is shown alone.</summary>
    const float ConquestScale = 1.1f;

    static readonly TextStyle RecordStyle = SubtitleStyle with { Size = 60 };
    static readonly Vector2 CountrySize = new(960, 760);
    static readonly Vector2 TitleSize = new(760, 270);

    static readonly Vector2 NumberBoxSize = new(NumberWidth, NumberSize);
    static readonly Vector2 ConquestTitleSize = new(750, 184);
    static readonly Vector2 ConquestNameSize = new(640, 80);
    static readonly Layout WithoutPrizes = new(
        HeadlineScale: 0.88f,
        CountryY: -76,
        CountryScale: 1,
        WideHeadlineScale: 0.92f
    );
    static readonly Layout WithPaintBucket = new(0.78f, 40, 0.8f);
    static readonly Layout WithPrizes = new(0.62f, 180, 0.68f, WideHeadlineScale: 0.78f);
    static readonly Layout WithMultipliers = new(0.52f, 270, 0.58f, WideHeadlineScale: 0.55f);

    /// <summary>Background that spreads from the country over the sea when the country is complete.</summary>
    readonly SkyBackground _sky = new() { Decoration = DriftingPictures.GoldDust };

    /// <summary>The result with the progress bar below it, which a subtitle replaces once the bar is empty.</summary>
    readonly Element _headline;

    /// <summary>The splat with the title on it.</summary>
    readonly Element _result;
    readonly PaintSplatView _splat = new();
    readonly RecordRibbonView _ribbon = new();
    readonly ResultIslandView _island = new();
    readonly ResultBannersView _banners = new();

    /// <summary>The painted percentage, which stands above or below the other words of the title.</summary>
    readonly Label _number;

    /// <summary>Drops that splash up where paint flows into the country.</summary>
    readonly ParticleEmitter _spray;
    readonly CountryView _country;
    readonly CountryNameView _name;
    Layout _layout = WithoutPrizes;

    /// <summary>Share of the country that was filled before the match, from 0 to 1.</summary>
    float _shareBeforeMatch;

    /// <summary>The percentage that the title shows now, or null if the title does not count the paint in the country.</summary>
    int? _countedPercent;

    /// <summary>Whether there is nothing below the headline yet. In a wide window, it then stands beside the country's middle.</summary>
    bool _isHeadlineAlone;

    public LevelEndScreenView()
    {
        var kit = new UiKit();
        _country = new CountryView(kit, CountrySize) { HasCoast = true };
        _country.Add(_name = new CountryNameView(kit));
        _spray = new SceneObject("Spray", _country.AttractorTarget.Object).Add(MakeSprayEmitter());
        _sky.LightSource = _sky.Island = _country;
        _number = kit.PlainText("", Title.Style with { Size = NumberSize }, NumberWidth);
        _result = kit.Layers(_splat, _number, Title);
        _result.Pivot = new(0.5f, 0.1f);
        _headline = kit.Layers(_banners, _result, _ribbon, Subtitle, Paint);
        _headline.SetSize(_splat.Size);
        Title.SetSize(TitleSize);
        Title.Style = Title.Style with { Wraps = true };
        _ribbon.At(Middle, y: RecordOffsetY - RibbonDrop);
        var picture = kit.Layers(_country);
        picture.SetSize(CountrySize);
        _country.FillParent();
        var screen = kit.Layers(
            new SeaBackground(),
            _sky,
            BuildTapAnywhereButton(),
            SplitView = kit.SplitView(
                picture,
                pictureY: 0,
                [_island, _headline, .. TextsPrizesAndButtons.Except([Title, Subtitle, Paint])]
            )
        );
        SplitView.LayoutChanged += OnLayoutChanged;
        OnLayoutChanged();
        SplitView.PictureSideMargins = new(CountryLeftMargin, 0, CountryRightMargin, 0);
        SetContent(screen);
    }

    protected override SplitView SplitView { get; }

    protected override float Progress => _country.Progress;

    protected override Element PaintTarget => _country.AttractorTarget;

    bool IsGoodMatch =>
        Model.IsNewBestScore
        || Prizes.Cards.Count > 0
        || Model.FillAmount >= ShareForFullResultScale;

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
        // The title counts on, from the paint of the match to the sum of both.
        if (Model.ShowsPaintedShare)
            _countedPercent = Percent(Model.From - _shareBeforeMatch);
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
        if (IsGoodMatch && !Model.IsCountryCompleted)
            _banners.Raise();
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
        CountPaint(Model.ToUnclamped - _shareBeforeMatch);
        _countedPercent = null;
        PunchNumber();
    }

    protected override void OnPaintPaused() => PunchNumber();

    void PunchNumber() =>
        _number
            .PunchScale(NumberPunch, NumberPunchSeconds, swingsPerSecond: 2)
            .On(TimeSource.Unscaled);

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_countedPercent is not null)
            CountPaint(Progress - _shareBeforeMatch);
    }

    /// <summary>Shows only the country with its new owner under another sky, then the title, then the prizes.</summary>
    protected override async Task CelebrateConquest()
    {
        // A click that skips the paint must not skip the greatest moment.
        Show.EndSkip();
        // An empty bar would look like 0 %.
        Paint.HideBar();
        _countedPercent = null;
        _country.IndicatorView.IsEnabled = false;
        _ = _name.ShrinkAndHide();
        SplitView.IsPictureAlone = true;
        _ = _island.ShrinkAndHide();
        _ = _headline.FadeTo(0, ClearSeconds);
        _ = Prizes.FadeTo(0, ClearSeconds);
        _sky.Colours = SkyColours.GetContrastWith(PaintColour);
        _sky.Object.IsActive = true;
        // All land lights up, and a last wave of paint rushes over it.
        _country.HighlightGainedLandFrom(Math.Min(Model.From, OnePercent));
        _country.MoveGainedLandStartTo(1, MergeSeconds).Forget("Taking over the country");
        _ = _country.GrowTo(ConquestScale, ZoomSeconds);
        _country.PlayConquestAnimation().Forget("Planting the flag");
        PlayConfetti();
        await Show.Pause(ConquestSeconds);
        _ = _country.GrowTo(1, ZoomSeconds);
        ShowConquestTitle();
        Tweens.Kill(Prizes);
        _ = Prizes.FadeTo(1, ClearSeconds);
    }

    void ShowConquestTitle()
    {
        // If extra paint has completed the country, the screen has no space for prizes yet.
        if (Model.PlayPaintbucket)
            SplitView.LimitDetailsHeight(DetailsHeightAfterConquest);
        SplitView.IsPictureAlone = false;
        MakeRoomForPrizes();
        Title.Style = Title.Style with { Size = ConquestFontSize };
        // The name of the country has a small line of its own, so that "All yours!" can be huge.
        // Signs and particles that join both are left out.
        Title.Text = Translate("LevelEnd_Conquered", "COUNTRY", "")
            .Replace("¡ ", "¡")
            .Trim(' ', '\u00A0', '\u200B', ':', 'を');
        Title.SetSize(ConquestTitleSize);
        Title.At(Middle, y: ConquestTitleOffsetY);
        _number.Style = _number.Style with { Size = ConquestNameFontSize, Colour = Colour.White };
        _number.Text = Model.CountryModel.LocalizedName;
        _number.SetSize(ConquestNameSize);
        _number.On(Middle, y: ConquestNameOffsetY);
        Subtitle.Text = "";
        _ribbon.Object.IsActive = false;
        Tweens.Kill(_result);
        Tweens.Kill(_number, complete: true);
        _result.Object.LocalScale = new(ConquestResultScale);
        Tweens.Kill(_headline, complete: true);
        _headline.Alpha = 1;
        _splat.Splash();
        _ = Title.SlamIn();
    }

    /// <summary>Counts the coins for the paint that does not fit into the country. The bar is gone since the conquest.</summary>
    protected override async Task DrainOverfill()
    {
        if (OverfillCoins > 0)
            await ShowCard(
                new(Currency.CO, OverfillCoins),
                "LevelEnd_SparePaint",
                countingSeconds: OverfillSeconds
            );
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

    void OnLayoutChanged()
    {
        var isWide = SplitView.IsSideBySide;
        _island.Alpha = _banners.Alpha = isWide ? 1 : 0;
        Prizes.Width = isWide ? WidthOnIsland : WidthWithoutIsland;
        if (isWide)
            _island.FitTo(_island.ParentElement!.Height);
        PlaceHeadline();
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
        _shareBeforeMatch = Model.From;
        // Chests are opened at once, so they need no space for a card.
        var hasCards = GetUnrevealedPrizes().Any(prize => !prize.CurrencyAmount.IsChest());
        // Extra paint can also be offered once the chests are open.
        var needsSpaceForExtraPaint =
            Model.CanShowPaintbucket || Model.CanShowPaintMultiplier || GetUnrevealedPrizes().Any();
        SplitView.LimitDetailsHeight(
            Model.IsCountryCompleted ? DetailsHeightAfterConquest
            : hasCards ? DetailsHeightWithPrizes
            : needsSpaceForExtraPaint ? DetailsHeightWithExtraPaint
            : DetailsHeightWithoutPrizes
        );
        Arrange(WithoutPrizes);
        _country.IndicatorView.IsEnabled = true;
        _sky.Object.IsActive = false;
        _spray.RandomStartColours = new(PaintColour, PaintColour.Lighter(0.3f));
        _spray.ParticlesPerSecond = Model.IsCountryCompleted
            ? SpraysPerSecondBeforeConquest
            : SpraysPerSecond;
        _splat.SetColour(PaintColour);
        SplitView.IsPictureAlone = false;
        _banners.Lower(PaintColour);
        _ = _island.PopIn();
        _headline.Alpha = Prizes.Alpha = 1;
        _name.Object.IsActive = true;
        _name.Label.Text = Model.CountryModel.LocalizedName;
        _country.SetCountry(Model.CountryModel, showFlag: true);
        SplitView.UsedPictureFraction = Math.Min(1, _country.LandWidthFraction + FlagWidthFraction);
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
        var textColour = PaintColour.IsWarm() ? Colour.White : Palette.Gold;
        Title.Style = Title.Style with { Size = TitleFontSize, Colour = textColour };
        Title.SetSize(TitleSize);
        _number.Style = _number.Style with { Size = NumberSize, Colour = textColour };
        _number.SetSize(NumberBoxSize);
        _number.Text = "";
        _countedPercent = null;
        Paint.At(Middle, y: BarOffsetY);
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
