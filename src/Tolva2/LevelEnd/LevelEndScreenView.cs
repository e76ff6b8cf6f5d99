using Tolva2.EconomyUi;
using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Sdk;
using Tolva2.Ui;
using Tolva2.World;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.LevelEnd;

/// <summary>Screen after a match on the world map. Paint that does not fit into the country becomes coins.</summary>
public sealed class LevelEndScreenView : AbstractLevelEndScreenView
{
    const float ShowDelay = 0.15f;

    /// <summary>How long a conquered country is shown alone, before the title appears.</summary>
    const float ConquestSeconds = 1.2f;
    const float ZoomSeconds = 0.35f;
    const float MergeSeconds = 0.6f;

    /// <summary>How long the headline takes to leave the place where buttons appear.</summary>
    const float MoveAsideSeconds = 0.18f;
    const float DetailsHeightWithPrizes = 1248;
    const float DetailsHeightAfterConquest = 1290;

    /// <summary>How far title and prizes are lowered after a conquest, so that they are in the middle without a button.</summary>
    const float DropWithoutButton = 180;

    /// <summary>Replaces <see cref="DropWithoutButton"/> when the button to continue is about to appear.</summary>
    const float DropWithButton = 40;

    /// <summary>How far prizes and buttons are lowered, because the result above them is large.</summary>
    const float DropWithPrizes = 20;

    /// <summary>How far texts and buttons are lowered if there are no prizes, so that they are in the middle.</summary>
    const float DropWithoutPrizes = 50;

    /// <summary>Space between the texts below the splat and the upper button in a wide window.</summary>
    const float SpaceAboveButton = 68;
    const float DetailsHeightWithExtraPaint = 1030;

    /// <summary>Enough for the text below the splat, and for the glow around the button below it.</summary>
    const float DetailsHeightWithoutPrizes = 870;

    /// <summary>Free space at the left of the country in a wide window.</summary>
    const float CountryLeftMargin = 130;

    /// <summary>Distance in a wide window between the middle and the country, beside which its flag flies.</summary>
    const float CountryMarginAtMiddle = 120;

    /// <summary>Free space at the right of the texts and buttons in a wide window.</summary>
    const float DetailsRightMargin = 200;

    /// <summary>Free space in a wide window below the country, where its percentage and its name stand.</summary>
    const float SpaceBelowCountry = 230;

    /// <summary>Space for the flag beside a narrow country, as a fraction of the width for the widest countries.</summary>
    const float FlagWidthFraction = 0.16f;

    /// <summary>How long texts and prizes take to vanish before a conquest is celebrated, and to come back.</summary>
    const float ClearSeconds = 0.2f;

    /// <summary>Space above the splat in a tall window, where the header is above it.</summary>
    const float HeaderHeight = 160;

    /// <summary>How far the progress bar of the match reaches below the splat.</summary>
    const float BarDepth = 120;

    /// <summary>After a conquest, each prize has a label above it that says what the prize is for.</summary>
    const float PrizeLabelHeight = 25;

    /// <summary>How far the headline may reach above the other details in a wide window. It is shrunk rather than cut off.</summary>
    const float MaxHeadlineRise = 135;

    const float SpraysPerSecond = 40;

    /// <summary>Replaces <see cref="SpraysPerSecond"/> if the paint rushes over the last land of the country.</summary>
    const float SpraysPerSecondBeforeConquest = 220;
    const float SettleDepth = -0.05f;
    const float SettleSeconds = 0.45f;

    /// <summary>Scale of a conquered country while it is shown alone.</summary>
    const float ConquestScale = 1.1f;

    static readonly Vector2 CountrySize = new(960, 760);
    static readonly Layout WithoutPrizes = new(
        HeadlineScale: 0.88f,
        CountryY: -90,
        CountryScale: 0.93f,
        WideHeadlineScale: 1.08f
    );
    static readonly Layout WithButton = WithoutPrizes with { WideHeadlineScale = 0.96f };
    static readonly Layout WithPaintBucket = new(0.78f, 0, 0.74f, WideHeadlineScale: 0.9f);
    static readonly Layout WithPrizes = new(
        0.62f,
        165,
        0.58f,
        WideHeadlineScale: 0.85f,
        WideHeadlineRise: 40
    );
    static readonly Layout WithMultipliers = new(
        0.62f,
        228,
        0.46f,
        WideHeadlineScale: 0.85f,
        WideHeadlineRise: 130
    );

    /// <summary>Background that replaces the sea of the day when the country is complete.</summary>
    readonly FeastSeaBackground _nightSea;
    readonly IslandSea _daySea = new();

    readonly ResultHeadlineView _headline;

    /// <summary>Drops that splash up where paint flows into the country.</summary>
    readonly ParticleEmitter _spray;
    readonly CountryView _country;
    readonly CountryNameView _name;
    Layout _layout = WithoutPrizes;

    /// <summary>Share of the country that was filled before the match, from 0 to 1.</summary>
    float _shareBeforeMatch;

    /// <summary>Whether the title counts the paint that flows into the country.</summary>
    bool _isCounting;

    public LevelEndScreenView()
    {
        var kit = new UiKit();
        _country = new CountryView(kit, CountrySize) { HasCoast = true };
        _country.Add(_name = new CountryNameView(kit));
        _spray = new SceneObject("Spray", _country.AttractorTarget.Object).Add(MakeSprayEmitter());
        _nightSea = new FeastSeaBackground(_country, FeastColours.Night);
        _headline = new ResultHeadlineView(kit, Title, Subtitle, Paint);
        var picture = kit.Layers(_country);
        picture.SetSize(CountrySize);
        _country.FillParent();
        var screen = kit.Layers(
            _daySea,
            _nightSea,
            _headline.Rays,
            BuildTapAnywhereButton(),
            SplitView = kit.SplitView(
                picture,
                pictureY: 0,
                // The glow of the prizes would make the texts of the headline pale if it were in front of them.
                [
                    Prizes,
                    _headline,
                    .. TextsPrizesAndButtons.Except([Title, Subtitle, Paint, Prizes]),
                ]
            )
        );
        SplitView.LayoutChanged += () => PlaceHeadline();
        PlaceHeadline();
        SplitView.PictureSideMargins = new(
            CountryLeftMargin,
            0,
            CountryMarginAtMiddle,
            SpaceBelowCountry
        );
        SplitView.ReservedRightWidth = DetailsRightMargin;
        SplitView.DownwardPictureOffset = -SpaceBelowCountry / 2;
        screen.FillParent();
        SetContent(kit.Layers(screen, Wave = new PaintWaveView(screen)));
    }

    public PaintWaveView Wave { get; }

    protected override SplitView SplitView { get; }

    protected override float Progress => _country.Progress;

    protected override Element PaintTarget => _country.AttractorTarget;

    /// <summary>Whether there is nothing below the headline yet. In a wide window, it is larger then.</summary>
    bool IsHeadlineAlone => _layout == WithoutPrizes;

    float SpaceForPrizeLabels => Model.IsCountryCompleted ? PrizeLabelHeight : 0;

    int OverfillCoins => Maths.Round(Math.Max(0, Model.OverfillCoinAmount));

    /// <summary>
    /// Moves the country to where the next screen shows the same one, so that nobody sees two of them. Does nothing if the next screen
    /// shows no country or another one.
    /// </summary>
    public Tween MoveCountryToNextScreen(float seconds)
    {
        var (start, startScale) = (_country.Object.Position, _country.Object.WorldScale);
        CountryView? next = null;
        _ = _name.ShrinkAndHide();
        _ = _country.FlagView.PlayHideAnimation();
        // The headline must be gone before the screen becomes transparent, because it would look like a ghost on the next one.
        _headline.HideRecord(seconds / 2);
        _headline.ShrinkResult(seconds / 2);
        // The island of the day would shine through the night.
        _daySea.Object.IsActive = !_nightSea.Object.IsActive;
        return Tweens
            .FromTo(0, 1, seconds, MoveTowardsNext)
            .Ease(Ease.OutCubic)
            .WithTarget(_country)
            .On(TimeSource.Unscaled);

        void MoveTowardsNext(float fraction)
        {
            // The next screen opens only after this one has begun to close.
            next ??= FindCountryOnNextScreen();
            if (next is null)
                return;
            var endScale = next.Object.WorldScale * (next.LandWidth / _country.LandWidth);
            _country.Object.Position = Vector3.Lerp(start, next.Object.Position, fraction);
            _country.Object.LocalScale =
                Vector3.Lerp(startScale, endScale, fraction)
                / _country.ParentElement!.Object.WorldScale;
        }
    }

    CountryView? FindCountryOnNextScreen() =>
        ServiceController.Get<UIController>().CurrentScreen is { } screen
        && screen != this
        && screen.Object.GetInChildren<CountryView>() is { } country
        && country.ShowsSameCountryAs(_country)
            ? country
            : null;

    protected override async Task ShowCountry()
    {
        // The player already has the coins for spare paint, but the header must not count them before they fly there.
        ServiceController
            .Get<HeaderView>()
            .FreezeShownBalances(new CurrencyAmount(Currency.CO, OverfillCoins));
        PrepareCountry();
        await Show.Pause(ShowDelay);
        _isCounting = Model.ShowsPaintedShare;
        await _country.PlayShowAnimation();
    }

    protected override async Task PlayPaintBucketAnimation()
    {
        _headline.HideRecord(MoveAsideSeconds);
        await base.PlayPaintBucketAnimation();
        // The title counts on, from the paint of the match to the sum of both.
        _isCounting = Model.ShowsPaintedShare;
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
        _headline.Celebrate();
        // Extra paint has hidden the record.
        if (Model is { IsRecordBroken: true, PlayPaintbucket: false })
            _headline.ShowRibbon(SummaryDelay);
        if (Model.IsCountryCompleted)
            SplitView.LowerDetails(DropWithButton, ClaimDelay);
        else
        {
            _country.FlashGainedLand();
            _ = _country
                .PunchScale(SettleDepth, SettleSeconds, swingsPerSecond: 2)
                .On(TimeSource.Unscaled);
        }
    }

    protected override void ShowPaintedTitle()
    {
        _isCounting = false;
        _headline.ShowPaintedShare(Model.ToUnclamped - _shareBeforeMatch);
        _headline.PunchNumber();
        _country.FlashGainedLand();
        ReactToResult();
    }

    /// <summary>Lets the character, which has watched the paint so far, show what it thinks of the result.</summary>
    void ReactToResult()
    {
        var character = _country.SkinDisplayView;
        character.LookTarget = null;
        if (Model.IsRecordBroken)
            character.StartCheering();
        else if (!Model.IsResultPoor)
            character.Cheer();
        if (!Model.IsResultPoor)
            _headline.LightUp();
    }

    protected override void OnPaintPaused() => _headline.PunchNumber();

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_isCounting)
            _headline.ShowPaintedShare(Progress - _shareBeforeMatch);
    }

    /// <summary>Shows only the country with its new owner at night, then the title, then the prizes.</summary>
    protected override async Task CelebrateConquest()
    {
        // A click that skips the paint must not skip the greatest moment.
        Show.EndSkip();
        Paint.SetBarVisible(false);
        _isCounting = false;
        _country.IndicatorView.IsEnabled = false;
        _ = _name.ShrinkAndHide();
        SplitView.IsPictureAlone = true;
        _headline.ShrinkResult(ClearSeconds);
        _ = Prizes.FadeTo(0, ClearSeconds);
        _nightSea.Show();
        _country.FlashAllLand();
        _ = _country.GrowTo(ConquestScale, ZoomSeconds);
        _country.SkinDisplayView.LookTarget = null;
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
        SplitView.LowerDetails(DropWithoutButton);
        MakeRoomForPrizes();
        Tweens.Kill(_headline, complete: true);
        _headline.ShowConquest(
            LocalizationManager.GetTranslation("LevelEnd_Conquered"),
            Model.CountryModel.LocalizedName
        );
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
        if (Model.PlayPaintbucket)
            return;
        Paint.SetBarVisible(true);
        await DrainBarAndRevealPrizes(0, Model.TotalDurationOverfill, target);
    }

    protected override void MakeRoomForButton()
    {
        if (IsHeadlineAlone)
            Arrange(WithButton, MoveAsideSeconds);
    }

    protected override void MakeRoomForPrizes() => Arrange(WithPrizes, ClaimDelay);

    protected override void MakeRoomForPaintBucket() => Arrange(WithPaintBucket, MoveAsideSeconds);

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
        SplitView.MovePicture(layout.CountryY, layout.CountryScale, seconds);
        PlaceHeadline(seconds);
    }

    void PlaceHeadline(float seconds = 0)
    {
        var scale = SplitView.IsSideBySide ? _layout.WideHeadlineScale : _layout.HeadlineScale;
        var top =
            !SplitView.IsSideBySide ? HeaderHeight
            : IsHeadlineAlone
                ? (_headline.ParentElement!.Height - _headline.Height * scale) / 2 - BarDepth / 2
            : _layout == WithButton || _layout == WithPaintBucket ? GetHeadlineTopAboveButton(scale)
            : -SpaceForPrizeLabels - _layout.WideHeadlineRise;
        if (SplitView.IsSideBySide && top < -MaxHeadlineRise)
        {
            scale -= (-MaxHeadlineRise - top) / _headline.Height;
            top = -MaxHeadlineRise;
        }
        Tweens.Kill(_headline);
        _headline.Anchors = (Top, Top);
        _headline.GlideTo(new(0, -top - _headline.Height / 2 * scale), seconds);
        _headline.GrowTo(scale, seconds);
    }

    /// <summary>Returns how far the headline is below the upper edge of the details if a button follows below its texts.</summary>
    float GetHeadlineTopAboveButton(float scale)
    {
        var button = _layout == WithPaintBucket ? PaintBucketButton : ToHomeButton;
        var buttonTop = button.AnchoredPosition.Y + button.Height / 2;
        return _headline.ParentElement!.Height
            - buttonTop
            - SpaceAboveButton
            - _headline.GetHeightWithTexts(scale);
    }

    void PrepareCountry()
    {
        _shareBeforeMatch = Model.From;
        _country.FillParent();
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
        _nightSea.Object.IsActive = false;
        _daySea.Object.IsActive = true;
        Wave.Colour = PaintColour;
        _spray.RandomStartColours = new(PaintColour, PaintColour.Lighter(0.3f));
        _spray.ParticlesPerSecond = Model.IsCountryCompleted
            ? SpraysPerSecondBeforeConquest
            : SpraysPerSecond;
        SplitView.IsPictureAlone = false;
        SplitView.LowerDetails(
            Model.IsCountryCompleted ? 0
            : hasCards ? DropWithPrizes
            : DropWithoutPrizes
        );
        _headline.Clear(PaintColour);
        Prizes.Alpha = 1;
        _name.Object.IsActive = true;
        _name.Label.Text = Model.CountryModel.LocalizedName;
        _country.SetCountry(Model.CountryModel, showFlag: true);
        _country.SetSkin(Model.SkinModel);
        SplitView.UsedPictureFraction = Math.Min(1, _country.UsedWidthFraction + FlagWidthFraction);
        _country.SkinDisplayView.LookTarget = PaintTarget;
        _country.HighlightGainedLandFrom(Model.From);
        _country.SetProgress(Model.From, instantly: true);
        _name.MoveBelowLand();
        _country.SetEnabled(false);
    }

    static ParticleEmitter MakeSprayEmitter() =>
        new()
        {
            Material = ParticleSprites.RimMaterial,
            ParticleSettings = new(ParticleSprites.RimmedDrop)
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
    /// Scales of the headline and the country in a tall window, and how far the country is above the middle there. Then the scale of
    /// the headline in a wide window, and how far it reaches above the other details there.
    /// </summary>
    readonly record struct Layout(
        float HeadlineScale,
        float CountryY,
        float CountryScale,
        float WideHeadlineScale,
        float WideHeadlineRise = 0
    );
}
