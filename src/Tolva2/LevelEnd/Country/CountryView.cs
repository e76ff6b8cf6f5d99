using System.Diagnostics.CodeAnalysis;
using Tolva2.Audio;
using Tolva2.Geometry;
using Tolva2.Scenery;
using Tolva2.Skins;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.LevelEnd;

/// <summary>
/// A country that fills with the player's colour from left to right. It also shows a flag, the player's character and the filled
/// percentage.
/// </summary>
public sealed partial class CountryView : Element
{
    const float ShowSeconds = 0.2f;
    const float HideSeconds = 0.15f;
    const float HiddenScale = 0.5f;
    const float WaveSpeedInLoop = 12;

    const float ProbeStep = 0.1f;

    /// <summary>Where a full country shows its percentage, as a fraction of the width. There is no coast at the end.</summary>
    const float LastEdge = 0.98f;

    /// <summary>Smallest scale of the elements on the country, such as the flag. They grow and shrink with the country.</summary>
    const float MinOverlayScale = 0.8f;

    const float CharacterScaleOnGlobe = 0.72f;

    /// <summary>Scales of a character on an islet, from the best one to those for countries that leave little sea.</summary>
    static readonly float[] IsletScales = [0.8f, 0.7f, 0.6f, 0.5f];

    /// <summary>Middle of the character on a globe, as a fraction of the globe's size from its lower left corner.</summary>
    static readonly Vector2 CharacterPlaceOnGlobe = new(0.5f, 0.12f);
    static readonly Vector2 DefaultSize = new(960, 760);

    const float GlidePerSecond = 6.3f;

    /// <summary>Height of the area below the coast in which the percentage moves.</summary>
    const float SpaceForPercentage = 200;

    /// <summary>Height of the sea between the percentage and the coast above it from which on the percentage moves aside.</summary>
    const float MaxGapAboveIndicator = 30;

    /// <summary>How far the percentage can move aside, relative to half its width.</summary>
    const float MaxIndicatorShift = 1.5f;
    const int IndicatorShiftSteps = 12;

    readonly Image _ground;
    readonly CountryPaintView _paint;
    readonly CountryCoastView _coast;
    readonly CountryPlantsView _plants;
    readonly GlobeLandmarksView _globeLandmarks;
    CountryOutline _shape;

    float _attractorY;

    /// <summary>Creates the element. It shows a circle until <see cref="SetCountry"/> is called.</summary>
    /// <param name="size">Size of the box into which each country is fitted.</param>
    public CountryView(UiKit kit, Vector2 size)
        : base("Country")
    {
        SetSize(size);
        Add(_coast = new CountryCoastView());
        Add(_ground = new Image("Ground"));
        _ground.Add(_paint = new CountryPaintView());
        _ground.Add(_plants = new CountryPlantsView());
        _plants.FillParent();
        _ground.Add(_globeLandmarks = new GlobeLandmarksView(kit));
        _globeLandmarks.FillParent();
        _ground.Add(FlagView = new FlagView(kit).On(Vector2.Zero));
        var dust = _ground.Add(new Element("Dust").On(Vector2.Zero));
        _dust = dust.Object.Add(MakeDustEmitter());
        // Drops of paint fly to it above the whole landscape, but behind the character.
        _ground.Add(AttractorTarget = new Element("Attractor").On(Vector2.Zero));
        _ground.Add(SkinDisplayView = new SkinDisplayView().On(Vector2.Zero));
        _ground.Add(IndicatorView = new CountryProgressIndicatorView(kit).On(Vector2.Zero));
        SetOutline(new("the circle", GlobeOutlines.Rim, size));
    }

    /// <summary>Whether shallow water and foam surround the country. Only for screens on which it lies in the sea.</summary>
    public bool HasCoast
    {
        init => _coast.HasShallowWater = value;
    }

    /// <summary>Scale of characters without wings or claws. Use more than 1 where the character matters more than the land.</summary>
    public float CharacterEnlargement
    {
        init => SkinDisplayView.Enlargement = value;
    }

    /// <summary>Invisible element that stays at the right end of the filled part. Drops of paint fly to it.</summary>
    public Element AttractorTarget { get; }

    public CountryProgressIndicatorView IndicatorView { get; }

    public FlagView FlagView { get; }

    public SkinDisplayView SkinDisplayView { get; }

    public float Progress { get; private set; }

    /// <summary>Width of the land in canvas units, before this element is scaled.</summary>
    public float LandWidth => _shape.Size.X;

    /// <summary>
    /// Part of this element's width that the land and the islet of the character need, from 0 to 1. It is in the middle.
    /// </summary>
    public float UsedWidthFraction
    {
        get
        {
            var land = _shape.Size.X;
            if (!SkinDisplayView.IsOnIslet)
                return land / Width;
            var islet = GetAreaOfIslet();
            return Math.Max(land, Math.Max(land - 2 * islet.X, 2 * islet.Right - land)) / Width;
        }
    }

    /// <summary>Scale of the elements on the country, such as the flag.</summary>
    float OverlayScale
    {
        get
        {
            var size = Size / DefaultSize;
            return Math.Max(MinOverlayScale, Math.Min(size.X, size.Y));
        }
    }

    /// <summary>Returns where a text below the middle of the country can begin without covering land or the percentage.</summary>
    /// <param name="halfWidth">Half the width of the text.</param>
    /// <returns>Height above the lower edge of this element, in canvas units.</returns>
    public float GetTopOfTextBelow(float halfWidth)
    {
        var middle = _shape.Size.X / 2;
        var landY = GetYBelowCharacter(middle, GetYBelowLand(middle, halfWidth));
        var top = landY - CountryOutline.GroundThickness;
        if (IndicatorView.IsShownNear(middle, halfWidth))
            top = Math.Min(top, IndicatorView.BottomY);
        return top + (Height - _shape.Size.Y) / 2;
    }

    public void SetCountry(WorldV3CountryModel country, bool showFlag)
    {
        _plants.ResetVillages();
        SetOutline(new(country.Code, country.Points, Size, ground: country.Ground));
        FlagView.SetEnabled(showFlag);
        FlagView.CountryCode = country.Code;
        SetFlagPosition();
    }

    public bool ShowsSameCountryAs(CountryView other) => _shape.Country == other._shape.Country;

    /// <summary>Shows all countries on a globe, for players who have conquered them all.</summary>
    public void ShowWholeWorld()
    {
        SetOutline(new("the world", GlobeOutlines.Rim, Size, GlobeOutlines.LandOutlines));
        FlagView.SetEnabled(false);
    }

    /// <summary>Draws the country's pictures before they are needed, one per frame, so that the game does not stutter.</summary>
    public async Task PreloadPictures()
    {
        foreach (var picture in (Picture?[])[_ground.Picture, _paint.Picture, .. _coast.Pictures])
        {
            picture?.GetRegion();
            await Wait.NextFrame;
        }
    }

    public void SetSkin(SkinModel skin)
    {
        SkinDisplayView.SetSkin(skin);
        PlaceCharacter();
        // An islet moves if the character has a taller hat now.
        if (SkinDisplayView.IsOnIslet)
            SetFlagPosition();
        SetColor(skin.ZoneColor, skin.Pattern);
    }

    public void SetColor(Colour foreground, LandPattern pattern)
    {
        _paint.SetColour(foreground, pattern);
    }

    /// <summary>
    /// Shows land lighter and with a bright edge if it is filled beyond this share, so that the player sees what is new.
    /// </summary>
    public void HighlightGainedLandFrom(float startShare) =>
        _paint.HighlightNewPaintFrom(startShare);

    /// <summary>Makes the highlighted land light up for a moment.</summary>
    public void FlashGainedLand() => _paint.FlashNewPaint();

    /// <summary>Makes the whole country light up for a moment. Then old and new land have the same colour.</summary>
    public void FlashAllLand()
    {
        HighlightGainedLandFrom(0);
        FlashGainedLand();
        _paint.NewPaintStart = 1;
    }

    /// <summary>
    /// Moves the border between old and new land. At 1, the whole land of the player has the same colour.
    /// </summary>
    public async Task MoveGainedLandStartTo(float share, float seconds) =>
        await Tweens
            .To(
                () => Math.Min(_paint.NewPaintStart, Progress),
                start => _paint.NewPaintStart = start,
                share,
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
        _paint.SetProgress(share);
        var front = _paint.PaintedWidthFraction;
        SkinDisplayView.SetOnOwnLand(
            SkinDisplayView.IsOnIslet || front * _shape.Size.X > SkinDisplayView.AnchoredPosition.X
        );
        _plants.PaintEnd = front * _shape.Size.X;
        var end = Math.Min(front, LastEdge);
        IndicatorView.SetProgress(share);
        if (FindLandEdges(end, instantly) is not var (lower, upper))
            return;
        var x = end * _shape.Size.X;
        IndicatorView.MoveBelow(FindIndicatorPlace(new(x, lower)), x, instantly);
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
        var ticks = new AudioTickingController("Country_Points_Count");
        var wave = _paint.AnimateWaves(seconds, waveSpeedMultiplier);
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
        var gain = _paint.NewPaintStart;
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

    [MemberNotNull(nameof(_shape))]
    void SetOutline(CountryOutline outline)
    {
        _shape = outline;
        _ground.Picture = outline.GroundPicture;
        _ground.SetSize(outline.Size);
        foreach (var overlay in Object.GetAll<CountryOverlay>(includeInactive: true))
            overlay.ApplyScale(OverlayScale);
        _globeLandmarks.Object.IsActive = !outline.IsAllLand;
        _coast.Show(outline);
        PlaceCharacter();
        _plants.Show(outline);
        _paint.Show(outline);
        SetProgress(Progress, instantly: true);
    }

    /// <summary>
    /// Puts the character where the land has most space, but leaves room for a tall hat above it. Beside a narrow country, the
    /// character has an islet. On a globe, it stands in the southern sea, so that it hides no country.
    /// </summary>
    void PlaceCharacter()
    {
        SkinDisplayView.IsOnIslet =
            _shape.IsNarrow && Array.Exists(IsletScales, TryPlaceCharacterOnIslet);
        if (SkinDisplayView.IsOnIslet)
            return;
        SkinDisplayView.ApplyScale(OverlayScale * (_shape.IsAllLand ? 1 : CharacterScaleOnGlobe));
        if (_shape.IsAllLand)
            SkinDisplayView.ShrinkOnSmallLand(MathUtils.GetPolygonSurface(_shape.Points));
        var highest = (_shape.Size.Y + Height) / 2 - SkinDisplayView.HeightAboveCentre;
        var place = _shape.IsAllLand
            ? _shape.PointFarthestFromCoast
            : CharacterPlaceOnGlobe * _shape.Size;
        SkinDisplayView.AnchoredPosition = place with { Y = Math.Min(place.Y, highest) };
    }

    bool TryPlaceCharacterOnIslet(float scale)
    {
        SkinDisplayView.ApplyScale(OverlayScale * scale);
        if (IsletPlace.Find(_shape, SkinDisplayView.AreaWithIslet) is not { } place)
            return false;
        SkinDisplayView.AnchoredPosition = place;
        return true;
    }

    /// <summary>Returns the area of the character's islet, in canvas units from the lower left corner of the country.</summary>
    Rect GetAreaOfIslet()
    {
        var (centre, area) = (SkinDisplayView.AnchoredPosition, SkinDisplayView.AreaWithIslet);
        return area with { X = centre.X + area.X, Y = centre.Y + area.Y };
    }

    /// <summary>Plants the flag on the upper edge of the country, as far to the right as there is land.</summary>
    void SetFlagPosition()
    {
        Tweens.Kill(FlagView, complete: true);
        for (var share = 0.9f; share > 0.25f; share -= ProbeStep)
            if (_shape.GetEdgesAt(share) is var (_, upper))
            {
                FlagView.AnchoredPosition = new(share * _shape.Size.X, upper);
                break;
            }
    }

    /// <summary>
    /// Returns where the percentage stands if the filled part ends at endX. It is farther from the middle of the country, because
    /// there is less land below the coast.
    /// </summary>
    float GetIndicatorX(float endX)
    {
        var offset = (2 * endX / _shape.Size.X - 1) * IndicatorView.MaxOffsetX;
        return KeepIndicatorInside(endX + offset);
    }

    /// <summary>Returns the position nearest to x at which the percentage does not stick out of this element.</summary>
    float KeepIndicatorInside(float x)
    {
        var maxDistance = Math.Max(0, Width / 2 - IndicatorView.HalfWidth);
        var middle = _shape.Size.X / 2;
        return Math.Clamp(x, middle - maxDistance, middle + maxDistance);
    }

    /// <summary>
    /// Finds a place for the percentage below the right end of the filled part. If the coast there is high above other land nearby,
    /// the percentage moves aside, so that it stays close to the coast.
    /// </summary>
    /// <param name="end">Point of the coast below the right end of the filled part.</param>
    /// <returns>The point of the coast, or of the sea, below which the percentage stands.</returns>
    Vector2 FindIndicatorPlace(Vector2 end)
    {
        var usualX = GetIndicatorX(end.X);
        var (best, smallestGap) = GetIndicatorPlace(usualX, end);
        var reach = IndicatorView.MaxOffsetX;
        var step = IndicatorView.HalfWidth * MaxIndicatorShift / IndicatorShiftSteps;
        for (var i = 1; i <= IndicatorShiftSteps; i++)
        for (var side = -1; side <= 1; side += 2)
        {
            if (smallestGap <= MaxGapAboveIndicator)
                return best;
            var x = KeepIndicatorInside(usualX + side * i * step);
            var coastX = Math.Clamp(end.X, x - reach, x + reach);
            if (_shape.GetEdgesAt(coastX / _shape.Size.X) is not var (lower, _))
                continue;
            var (place, gap) = GetIndicatorPlace(x, new(coastX, lower));
            if (gap < smallestGap)
                (best, smallestGap) = (place, gap);
        }
        return best;
    }

    /// <summary>Returns the highest place for the percentage at x, and how far it is below the given point of the coast.</summary>
    (Vector2 Place, float Gap) GetIndicatorPlace(float x, Vector2 coast)
    {
        var y = GetIndicatorTop(x, coast.Y);
        return (new(x, y), GetYBelowCharacter(coast.X, coast.Y) - y);
    }

    /// <summary>Returns a height below which the percentage covers neither land, nor the character, nor the flag.</summary>
    float GetIndicatorTop(float x, float edgeY) =>
        GetYBelowFlag(
            x,
            GetYBelowCharacter(x, Math.Min(edgeY, GetYBelowLand(x, IndicatorView.HalfWidth)))
        );

    /// <summary>Returns topY or, if the percentage would cover the flag there, the height of the flag's lower edge.</summary>
    float GetYBelowFlag(float x, float topY)
    {
        var cloth = FlagView.ClothArea;
        var foot = FlagView.AnchoredPosition;
        var isFlagNear =
            FlagView.Object.IsActive
            && Math.Abs(x - foot.X - cloth.Centre.X) < IndicatorView.HalfWidth + cloth.Width / 2
            && topY - foot.Y < cloth.Top + SpaceForPercentage;
        return isFlagNear ? Math.Min(topY, foot.Y + cloth.Y) : topY;
    }

    /// <summary>Returns the height of the lowest coast near x, so that a text below it does not cover a headland.</summary>
    float GetYBelowLand(float x, float halfWidth)
    {
        var lowest = _shape.Size.Y;
        foreach (var point in _shape.Points)
            if (Math.Abs(point.X - x) < halfWidth)
                lowest = Math.Min(lowest, point.Y);
        return lowest;
    }

    /// <summary>Returns edgeY or, if the character is near x and reaches further down, the height of its lower edge.</summary>
    float GetYBelowCharacter(float x, float edgeY)
    {
        var (character, size) = (SkinDisplayView.AnchoredPosition, SkinDisplayView.Size);
        return Math.Abs(x - character.X) < size.X
            ? Math.Min(edgeY, character.Y - size.Y / 2)
            : edgeY;
    }

    /// <summary>
    /// Returns the lower and upper coast at a fraction of the width. If there is no land, returns null or, if searchesRight is
    /// true, the next coast to the right.
    /// </summary>
    (float Lower, float Upper)? FindLandEdges(float widthFraction, bool searchesRight)
    {
        var edges = _shape.GetEdgesAt(widthFraction);
        while (edges is null && searchesRight && (widthFraction += ProbeStep) < 1)
            edges = _shape.GetEdgesAt(widthFraction);
        return edges;
    }

    IEnumerator<Wait> AnimateProgressBackAndForth()
    {
        for (var time = 0f; ; time += Clock.UnscaledDelta)
        {
            SetProgress((MathF.Cos(time) + 1) / 2, instantly: false);
            _paint.SetWaves(time * WaveSpeedInLoop, strength: 1);
            yield return Wait.NextFrame;
        }
    }
}
