using System.Diagnostics.CodeAnalysis;
using Tolva2.Audio;
using Tolva2.Geometry;
using Tolva2.Scenery;
using Tolva2.Skins;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.CountryUi;

/// <summary>
/// A country that fills with the player's colour from left to right. It also shows a flag, the player's character and the filled
/// percentage.
/// </summary>
public sealed class CountryView : Element
{
    const float ShowSeconds = 0.2f;
    const float HideSeconds = 0.15f;
    const float HiddenScale = 0.5f;
    const float MinWaveSeconds = 1.2f;
    const float WaveLength = 100;
    const float WaveSpeedInLoop = 12;

    /// <summary>How much wider the first percent is drawn, so that it is visible, as a fraction of the width.</summary>
    const float FirstPercentExtraWidth = 0.045f;

    /// <summary>Filled share from which on nothing is drawn wider than it is.</summary>
    const float ExtraWidthEnd = 0.25f;

    /// <summary>How much lighter new land is than the player's other land.</summary>
    const float GainLightness = 0.35f;

    const float ProbeStep = 0.1f;

    /// <summary>Smallest scale of the elements on the country, such as the flag. They grow and shrink with the country.</summary>
    const float MinOverlayScale = 0.8f;
    static readonly Vector2 DefaultSize = new(960, 760);

    const float GlidePerSecond = 6.3f;

    readonly Image _ground;

    /// <summary>The whole filled part in the lighter colour of new land. The player's other land hides its beginning.</summary>
    readonly CountryWaveView _gain = new("Gain");
    readonly CountryWaveView _land = new("Land");
    CountryOutline _shape;
    float _attractorY;

    /// <summary>Filled share beyond which the land is highlighted as new. 1 if none is.</summary>
    float _gainStart = 1;
    Tween? _wave;
    Colour _colour = Palette.PlayerBlue;
    LandPattern _pattern;

    /// <summary>Creates the element. It shows a circle until <see cref="SetCountry"/> is called.</summary>
    /// <param name="size">Size of the box into which each country is fitted.</param>
    public CountryView(UiKit kit, Vector2 size)
        : base("Country")
    {
        SetSize(size);
        Add(_ground = new Image("Ground"));
        _ground.Add(_gain);
        _ground.Add(_land);
        _gain.FillParent();
        _land.FillParent();
        _ground.Add(AttractorTarget = new Element("Attractor").On(Vector2.Zero));
        _ground.Add(FlagView = new FlagView(kit).On(Vector2.Zero));
        _ground.Add(SkinDisplayView = new SkinDisplayView().On(Vector2.Zero));
        _ground.Add(IndicatorView = new CountryProgressIndicatorView(kit).On(Vector2.Zero));
        SetOutline(new("the circle", GlobeOutlines.Rim, size));
    }

    /// <summary>Invisible element that stays at the right end of the filled part. Drops of paint fly to it.</summary>
    public Element AttractorTarget { get; }

    public CountryProgressIndicatorView IndicatorView { get; }

    public FlagView FlagView { get; }

    public SkinDisplayView SkinDisplayView { get; }

    public float Progress { get; private set; }

    public void SetCountry(WorldV3CountryModel country, bool showFlag)
    {
        SetOutline(new(country.Code, country.Points, Size, ground: country.Ground));
        FlagView.SetEnabled(showFlag);
        FlagView.CountryCode = country.Code;
        SetFlagPosition();
    }

    /// <summary>Shows all countries on a globe, for players who have conquered them all.</summary>
    public void ShowWholeWorld()
    {
        SetOutline(new("the world", GlobeOutlines.Rim, Size, GlobeOutlines.LandOutlines));
        FlagView.SetEnabled(false);
    }

    /// <summary>Draws the country's pictures before they are needed, one per frame, so that the game does not stutter.</summary>
    public async Task PreloadPictures()
    {
        foreach (var picture in (Picture?[])[_ground.Picture, _land.Picture])
        {
            picture?.GetRegion();
            await Wait.NextFrame;
        }
    }

    public void SetSkin(SkinModel skin)
    {
        SkinDisplayView.SetSkin(skin);
        PlaceCharacter();
        SetColor(skin.ZoneColor, skin.Pattern);
    }

    public void SetColor(Colour foreground, LandPattern pattern)
    {
        (_colour, _pattern) = (foreground, pattern);
        _land.Picture = _shape.GetLandPicture(foreground, pattern);
        _gainStart = 1;
    }

    /// <summary>Shows land lighter if it is filled beyond this share, so that the player sees what is new.</summary>
    public void HighlightGainedLandFrom(float startShare)
    {
        _gainStart = startShare;
        _gain.Picture = _shape.GetLandPicture(_colour.Lighter(GainLightness), _pattern);
    }

    /// <summary>Gives newly filled land the colour of the player's other land, gradually from left to right.</summary>
    public async Task BlendGainedLandColour(float seconds) =>
        await Tweens
            .To(
                () => Math.Min(_gainStart, Progress),
                share => _land.VisibleFraction = GetFilledWidthFraction(_gainStart = share),
                Progress,
                seconds
            )
            .Ease(Ease.InOutCubic)
            .WithTarget(this)
            .On(TimeSource.Unscaled);

    /// <summary>Fills the country up to the given share, from 0 to 1.</summary>
    /// <param name="instantly">Whether the percentage jumps to its new height. If false, it glides there.</param>
    public void SetProgress(float share, bool instantly)
    {
        Progress = share;
        var front = GetFilledWidthFraction(share);
        _gain.VisibleFraction = share > _gainStart ? front : 0;
        _land.VisibleFraction = Math.Min(front, GetFilledWidthFraction(_gainStart));
        var x = front * _shape.Size.X;
        IndicatorView.SetProgress(share, _shape.FindLowestCoastUpTo(x), instantly);
        if (_shape.GetEdgesAt(front) is var (lower, upper))
            _attractorY = (upper + lower) / 2;
        AttractorTarget.AnchoredPosition = new(
            x,
            instantly ? _attractorY : AttractorTarget.AnchoredPosition.Y
        );
    }

    /// <summary>Fills the country from its current progress to the given share, with a sound at each whole percent.</summary>
    public async Task AnimateProgressTo(
        float share,
        float seconds,
        float delay = 0,
        Ease ease = Ease.OutQuad,
        float waveSpeedMultiplier = 1
    )
    {
        Feedback.Vibrate(seconds);
        var before = _land.WaveOffset;
        var ticks = new AudioTickingController("Country_Points_Count");
        _wave?.Kill();
        var wave = _wave = Tweens
            .FromTo(
                before,
                before + waveSpeedMultiplier * WaveLength,
                Math.Max(seconds, MinWaveSeconds),
                SetWaveOffset
            )
            .Ease(Ease.InOutCubic);
        var fill = Tweens
            .To(
                () => Progress,
                value =>
                {
                    SetProgress(value, instantly: false);
                    ticks.UpdateValue(value);
                },
                share,
                seconds
            )
            .Ease(ease);
        foreach (var tween in (Tween[])[wave, fill])
            _ = tween.Delay(delay).On(TimeSource.Unscaled).WithTarget(this);
        await wave;
        await fill;
    }

    /// <summary>Fills and empties the country over and over, until this element is deactivated.</summary>
    public void AnimateProgressLoop() => StartRoutine(AnimateProgressBackAndForth());

    public void SetEnabled(bool isEnabled) => Object.IsActive = isEnabled;

    public async Task PlayShowAnimation()
    {
        SetEnabled(true);
        Tweens.Kill(this);
        Object.LocalScale = new(HiddenScale);
        Alpha = 0;
        _ = this.GrowTo(1, ShowSeconds, Ease.OutBack);
        _ = this.FadeTo(1, ShowSeconds);
        await Task.WhenAll(SkinDisplayView.PlayShowAnimation(), FlagView.PlayShowAnimation());
    }

    public async Task PlayHideAnimation()
    {
        Tweens.Kill(this);
        SkinDisplayView.PlayHideAnimation().Forget("Hiding the skin");
        await Wait.Seconds(HideSeconds, TimeSource.Unscaled);
        _ = this.GrowTo(HiddenScale, HideSeconds);
        await this.FadeTo(0, HideSeconds);
        Object.LocalScale = Vector3.One;
        SetEnabled(false);
    }

    protected override void OnResized()
    {
        if (_shape is null || Size == _shape.BoxSize)
            return;
        var gain = _gainStart;
        SetOutline(_shape.FitIntoBox(Size));
        SetFlagPosition();
        if (gain < 1)
            HighlightGainedLandFrom(gain);
        SetProgress(Progress, instantly: true);
    }

    protected override void OnUpdate()
    {
        var glide = 1 - MathF.Exp(-GlidePerSecond * Clock.UnscaledDelta);
        var place = AttractorTarget.AnchoredPosition;
        AttractorTarget.AnchoredPosition = place with
        {
            Y = Maths.Lerp(place.Y, _attractorY, glide),
        };
    }

    /// <summary>Returns the fraction of the width that is painted for a filled share. Small shares are drawn wider.</summary>
    static float GetFilledWidthFraction(float filledShare) =>
        filledShare
        + FirstPercentExtraWidth
            * Math.Min(filledShare * 100, 1)
            * Math.Max(0, 1 - filledShare / ExtraWidthEnd);

    [MemberNotNull(nameof(_shape))]
    void SetOutline(CountryOutline outline)
    {
        _shape = outline;
        _ground.Picture = outline.GroundPicture;
        _ground.SetSize(outline.Size);
        var size = Size / DefaultSize;
        var scale = Math.Max(MinOverlayScale, Math.Min(size.X, size.Y));
        foreach (var overlay in Object.GetAll<CountryOverlay>(includeInactive: true))
            overlay.ApplyScale(scale);
        SkinDisplayView.ShrinkOnSmallLand(MathUtils.GetPolygonSurface(outline.Points));
        PlaceCharacter();
        SetColor(_colour, _pattern);
        SetProgress(Progress, instantly: true);
    }

    /// <summary>Puts the character where the land has most space, but leaves room for a tall hat above it.</summary>
    void PlaceCharacter()
    {
        var highest = (_shape.Size.Y + Height) / 2 - SkinDisplayView.HeightAboveCentre;
        var place = _shape.PointFarthestFromCoast;
        SkinDisplayView.AnchoredPosition = place with { Y = Math.Min(place.Y, highest) };
    }

    /// <summary>Plants the flag on the upper edge of the country, as far to the right as there is land.</summary>
    void SetFlagPosition()
    {
        for (var share = 0.9f; share > 0.25f; share -= ProbeStep)
            if (_shape.GetEdgesAt(share) is var (_, upper))
            {
                FlagView.AnchoredPosition = new(share * _shape.Size.X, upper);
                return;
            }
    }

    void SetWaveOffset(float offset) => _gain.WaveOffset = _land.WaveOffset = offset;

    IEnumerator<Wait> AnimateProgressBackAndForth()
    {
        for (var time = 0f; ; time += Clock.UnscaledDelta)
        {
            SetProgress((MathF.Cos(time) + 1) / 2, instantly: false);
            SetWaveOffset(time * WaveSpeedInLoop);
            yield return Wait.NextFrame;
        }
    }
}
