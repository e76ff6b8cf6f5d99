using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.WorldUi;

/// <summary>A piece of land on the map, which can stand out from its neighbours, or change colour.</summary>
sealed partial class MapLandView
{
    /// <summary>Height of the player's land, as a multiple of the usual height above the sea.</summary>
    const float OwnHeight = 1.6f;

    /// <summary>Height of large raised land, as a multiple of the usual height above the sea.</summary>
    const float MaxRaisedHeight = 1.6f;

    /// <summary>Height of small raised land. If it were higher, the player would see more of its side than of its top.</summary>
    const float MinRaisedHeight = 1.05f;

    /// <summary>Diagonal of land that is raised to the full height and has the usual border, in world units.</summary>
    const float LargeLandDiagonal = 60;

    /// <summary>How much wider the border of small land grows than that of large land, at most.</summary>
    const float MaxSmallLandGrowth = 2.2f;

    /// <summary>How much darker the sides of locked land are than its top, from 0 to 1.</summary>
    const float LockedSideDarkness = 0.27f;

    /// <summary>Height of locked land, as a multiple of the usual height above the sea.</summary>
    const float LockedHeight = 0.3f;

    /// <summary>How much of their colour the hills of locked land have, from 0 to 1.</summary>
    const float LockedHillStrength = 0.6f;

    /// <summary>How much wider the border of raised land becomes, as a fraction of the usual width.</summary>
    const float RaisedEdgeGrowth = 1.4f;

    /// <summary>Width of the light outside the current country and that of the quest, as a multiple of the usual border.</summary>
    static readonly (float Min, float Max) MarkedLightWidth = (4.6f, 6);

    /// <summary>Width of the dark outline around that light.</summary>
    const float MarkedOutlineWidth = 2;

    /// <summary>Width of the dark line between that light and the land. It is thin, so that the land shows how far it is filled.</summary>
    const float MarkedEdgeWidth = 0.6f;

    /// <summary>How much more colourful these countries are than free land, while nobody owns them.</summary>
    const float MarkedSaturation = 1.1f;

    /// <summary>How much more colourful raised land of an opponent is than the opponent's other land.</summary>
    const float RaisedSaturation = 1.2f;

    /// <summary>How much lighter borders between the player's countries are than the land, from 0 to 1.</summary>
    const float OwnBorderLight = 0.55f;

    /// <summary>How much darker the outline around all of the player's land is than the land, from 0 to 1.</summary>
    const float OwnOutlineDarkness = 0.6f;

    /// <summary>How much lighter tiny land of others inside the player's land is, from 0 to 1.</summary>
    const float SurroundedLandLight = 0.3f;

    /// <summary>How much wider the outline of raised land is than a border, as a fraction of the border.</summary>
    const float OutlineGrowth = 3.6f;

    /// <summary>How much wider the light around a country to choose is than a border while it is narrowest, as a fraction.</summary>
    const float MinGlowGrowth = 8.5f;

    /// <summary>How much wider the light around a country to choose is than a border while it is widest, as a fraction.</summary>
    const float MaxGlowGrowth = 11f;

    /// <summary>Colour of the sides of raised land, a brighter sand than below free land.</summary>
    static readonly Colour RaisedSide = "#FFC979";

    /// <summary>Colour that the sides of yellow and orange land get closer to, because dark yellow would look like mud.</summary>
    static readonly Colour WarmSide = "#FF9F45";
    const float WarmSideShare = 0.4f;

    /// <summary>Strength of the pattern on the player's land. It is fainter than in a match, so that markers stand out.</summary>
    const float OwnPatternStrength = 0.55f;

    readonly GroundColours _ground;
    readonly CountrySurface _top;
    readonly CountrySurface _side;
    CountrySurface? _ownOutline;
    CountrySurface? _ownRim;
    CountrySurface? _ownStep;
    LandHalo? _outline;
    LandHalo? _glow;
    Tween? _heightTween;
    bool _isSurroundedByOwn;

    /// <summary>Whether the land is the current country or that of the quest.</summary>
    bool _isMarked;
    float _height = 1;

    /// <summary>The player's colour covers partly filled land from the left up to here.</summary>
    float _filledUntil = float.NegativeInfinity;

    /// <param name="ground">Colours of the land while nobody owns it.</param>
    public MapLandView(SceneObject sceneObject, CountryShape shape, GroundColours ground)
    {
        (Object, Shape, _ground) = (sceneObject, shape, ground);
        _side = sceneObject.Add(CountrySurface.MakeSide(shape));
        _top = sceneObject.Add(CountrySurface.MakeTop(shape));
        Show(Palette.FreeLand);
    }

    public SceneObject Object { get; }

    public CountryShape Shape { get; }

    public bool IsRaised { get; private set; }

    /// <summary>How many raised countries this one covers, usually those farther north. Set it before raising the land.</summary>
    public int RaisedCountriesBehind { get; set; }

    /// <summary>Whether the land belongs to the player.</summary>
    public bool IsOwn { get; private set; }

    /// <summary>Whether the top of the land covers raised neighbours, because their sides would hide all of it.</summary>
    public bool IsInFront
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            UpdateRenderQueues();
            if (IsOwn && !IsRaised)
                RemoveBeach(OwnBorder);
        }
    }

    int FirstRaisedQueue =>
        MapRenderQueues.QueuesPerRaisedCountry
        * Math.Min(RaisedCountriesBehind, MapRenderQueues.MaxRaisedCountries - 1);

    /// <summary>Where the outline of marked land is drawn. The light inside it and the top follow.</summary>
    int MarkQueue =>
        MapRenderQueues.MarkedLands
        + MapRenderQueues.QueuesPerMarkedLand
            * Math.Min(RaisedCountriesBehind, MapRenderQueues.MaxMarkedLands - 1);

    float RaisedHeight =>
        Math.Clamp(
            MaxRaisedHeight * Shape.Bounds.Size.Length() / LargeLandDiagonal,
            MinRaisedHeight,
            MaxRaisedHeight
        );

    /// <summary>How many times more the border of small land must grow to become as wide as that of large land.</summary>
    float SmallLandGrowth =>
        Math.Clamp(
            MathF.Sqrt(LargeLandDiagonal / Shape.MainlandBounds.Size.Length()),
            1,
            MaxSmallLandGrowth
        );

    /// <summary>Height above the sea. 0 is the water level, 1 the usual height, and raised land is higher.</summary>
    float Height
    {
        get => _height;
        set
        {
            _height = value;
            _top.SetHeightsAboveSea(value, 0);
            _side.SetHeightsAboveSea(value, 0);
            _ownOutline?.SetHeightsAboveSea(value, 0);
            _ownRim?.SetHeightsAboveSea(value, 0);
            // Lower than the neighbours' land, because the white rim covers the upper part of the step.
            _ownStep?.SetHeightsAboveSea(value, value - 1);
            _outline?.LandHeight = value;
        }
    }

    /// <summary>Colour of the land's owner, or <see cref="Palette.FreeLand"/>, even while the land still changes to it.</summary>
    public Colour Colour { get; private set; }

    /// <summary>
    /// Returns how far the top of the land is from where it is at the usual height. What stands at this position moves with it.
    /// </summary>
    public Vector3 GetTopOffset(Vector2 position) =>
        new Vector3(0, MapStyle.Slant, -1)
        * ((Height * Shape.GetHeightAt(position) - 1) * MapStyle.Thickness);

    /// <summary>Returns whether the player's colour covers a point of the land.</summary>
    public bool IsFilledAt(Vector2 position) => IsOwn || position.X < _filledUntil;

    /// <summary>Shows the land in a colour. Stops all animations of the land.</summary>
    public void Show(Colour colour)
    {
        Tweens.Kill(this);
        _top.MaterialOverrides.Clear();
        SetColourOfBordersAndHills(colour);
        Colour = colour;
        _top.Tint = GetTopColour(colour);
        _side.Tint = GetSideColour(colour);
        SetIsOwn(false);
        _isSurroundedByOwn = _isMarked = false;
        _filledUntil = float.NegativeInfinity;
        RemoveGlow();
        SetOutlined(false);
        Height = 1;
        SetRenderOrder(false);
    }

    /// <summary>Shows the land without paint, because its continent is locked. Stops all animations of the land.</summary>
    public void ShowLocked()
    {
        Show(MapStyle.Locked);
        _top.SetBorderColour(MapStyle.LockedBorder, MapStyle.LockedCoast);
        _top.MaterialOverrides.Set("beachColour", MapStyle.LockedBorder);
        _top.MaterialOverrides.Set("hillColour", MapStyle.LockedHills);
        _top.MaterialOverrides.Set("hillStrength", LockedHillStrength);
        Height = LockedHeight;
        _side.Tint = MapStyle.Locked.Darker(LockedSideDarkness);
        SetKeptColour(1);
    }

    /// <summary>Shows the land in the player's colour and pattern, and higher than the land of others.</summary>
    public void ShowAsOwn()
    {
        Show(MapStyle.Own);
        _top.Tint = OwnLandTones.GetColour(Shape);
        RemoveBeach(OwnBorder);
        _top.Pattern = MapStyle.OwnPattern;
        _top.MaterialOverrides.Set("patternStrength", OwnPatternStrength);
        SetIsOwn(true);
        Height = OwnHeight;
        SetRenderOrder(false);
    }

    /// <summary>
    /// Makes land of others look like a paler part of the player's land: as high, and without a rim around it. False undoes this.
    /// </summary>
    public void SetSurroundedByOwn(bool isSurrounded)
    {
        if (_isSurroundedByOwn == isSurrounded)
            return;
        Show(Colour);
        if (!isSurrounded)
            return;
        _isSurroundedByOwn = true;
        _top.Tint = _side.Tint = MapStyle.Own.Lighter(SurroundedLandLight);
        RemoveBeach(OwnBorder);
        _top.RenderQueue = MapRenderQueues.SurroundedTops;
        SetKeptColour(MapStyle.OwnKeptColour);
        Height = OwnHeight;
    }

    /// <summary>Covers the land with the player's colour, from the left up to the given fraction of its width.</summary>
    public void ShowPartlyFilled(float filledFraction)
    {
        // Without far islands, which would widen the land so much that its colour says little.
        var land = filledFraction < 1 ? Shape.MainlandBounds : Shape.Bounds;
        _filledUntil =
            filledFraction > 0
                ? Maths.Lerp(land.Min.X, land.Max.X, filledFraction)
                : float.NegativeInfinity;
        SetFill(OwnLandTones.Deepest, land, wave: land.Size.X * 0.01f);
        _top.MaterialOverrides.Set("fillEdgeColour", Colour.White);
        _top.MaterialOverrides.Set("fillAmount", filledFraction);
    }

    /// <summary>Raises the land above its neighbours and gives it a white border with a dark outline, or undoes both.</summary>
    public void RaiseOrLower(bool isRaised, bool instantly = false)
    {
        _isMarked &= isRaised;
        SetRenderOrder(isRaised);
        SetOutlined(isRaised);
        if (!isRaised)
            RemoveGlow();
        var border =
            _isMarked ? Palette.Ink
            : isRaised ? Colour.White
            : GetBorderColour(Colour);
        if (isRaised || IsOwn)
            RemoveBeach(border);
        else
            SetColourOfBordersAndHills(Colour);
        _top.MaterialOverrides.Set("edgeGrowth", isRaised ? RaisedEdgeGrowth : 0);
        _side.Tint = isRaised ? RaisedSide : GetSideColour(Colour);
        if (!IsOwn)
            _top.Tint = isRaised ? GetRaisedTopColour() : GetTopColour(Colour);
        var height =
            isRaised ? RaisedHeight
            : IsOwn ? OwnHeight
            : 1;
        if (instantly)
            Height = height;
        else
            AnimateHeightTo(height, HeightChangeSeconds, Ease.OutBack);
    }

    /// <summary>Marks the land that the player is conquering with a golden light.</summary>
    public void MarkAsCurrent() => RaiseInLight(Palette.Gold);

    /// <summary>Marks the land that a quest offers with a light in the colour of the quest's marker.</summary>
    public void MarkAsQuest() => RaiseInLight(Palette.Danger);

    void RaiseInLight(Colour light)
    {
        _isMarked = true;
        RaiseOrLower(true, instantly: true);
        AddGlow(light);
        var (min, max) = MarkedLightWidth;
        _glow?.Pulse(min - 1, max - 1);
        _outline?.Pulse(min + MarkedOutlineWidth - 1, max + MarkedOutlineWidth - 1);
        _top.MaterialOverrides.Set("edgeGrowth", MarkedEdgeWidth / Shape.BorderWidth - 1);
    }

    /// <summary>Raises the land in a golden light, because the player can choose it.</summary>
    public void MarkAsChoice()
    {
        RaiseOrLower(true);
        AddGlow(Palette.Gold);
    }

    /// <summary>Colour of borders of the player's land. A raised neighbour in nearly the same colour needs a white one.</summary>
    Colour OwnBorder => IsInFront ? Colour.White : MapStyle.Own.Lighter(OwnBorderLight);

    Colour GetTopColour(Colour land) => land == Palette.FreeLand ? _ground.Top : land;

    /// <summary>Returns the colour of raised land. Free land has the strong colour that its hills have in matches.</summary>
    Colour GetRaisedTopColour() =>
        Colour != Palette.FreeLand ? Colour.Saturated(RaisedSaturation)
        : _isMarked ? _ground.Top.Saturated(MarkedSaturation)
        : _ground.SecondTop;

    Colour GetBorderColour(Colour land) =>
        land == Palette.FreeLand ? _ground.Border
        : IsOwn ? OwnBorder
        : MapStyle.GetOpponentGround(land).Border;

    /// <summary>Returns the colour of beaches. White ones of opponents would look like the rim of the player's land.</summary>
    Colour GetBeachColour(Colour land) =>
        land == Palette.FreeLand && _ground.Beach is { } beach ? beach : GroundColours.Sand;

    Colour GetSideColour(Colour land) =>
        land == Palette.FreeLand ? _ground.Side.Lighter(0.25f)
        : land.IsWarm() ? land.Mix(WarmSide, WarmSideShare)
        : land;

    void SetFill(Colour colour, Bounds land, float wave)
    {
        var bounds = land.Moved(_top.Position.XY());
        _top.Pattern = MapStyle.OwnPattern;
        _top.MaterialOverrides.Set("fillColour", colour);
        _top.MaterialOverrides.Set(
            "fillRange",
            new Vector4(bounds.Min.X - 4 * wave, bounds.Max.X + 4 * wave, wave, 0)
        );
    }

    /// <summary>Changes the drawing order, because raised land covers its neighbours and keeps its colour in the haze.</summary>
    void SetRenderOrder(bool isRaised)
    {
        IsRaised = isRaised;
        SetKeptColour(
            isRaised ? 1
            : IsOwn ? MapStyle.OwnKeptColour
            : 0
        );
        UpdateRenderQueues();
    }

    void UpdateRenderQueues()
    {
        (_side.RenderQueue, _top.RenderQueue) = (IsRaised, IsOwn) switch
        {
            (true, _) => (
                MapRenderQueues.RaisedSides + FirstRaisedQueue,
                MapRenderQueues.RaisedTops + FirstRaisedQueue
            ),
            (_, true) => (MapRenderQueues.Sides, MapRenderQueues.OwnTops),
            _ => (MapRenderQueues.Sides, MapRenderQueues.Tops),
        };
        if (_isMarked)
            _top.RenderQueue = MarkQueue + 2;
        else if (IsInFront && !IsRaised)
            _top.RenderQueue = MapRenderQueues.SmallTopsBesideRaised;
    }

    /// <summary>Sets how much of its colour the land keeps while the player chooses a country, from 0 to 1.</summary>
    void SetKeptColour(float fraction)
    {
        _top.MaterialOverrides.Set("keptColour", fraction);
        _side.MaterialOverrides.Set("keptColour", fraction);
    }

    /// <summary>
    /// Adds or removes what distinguishes the player's land: a white rim with a dark outline, and a step down to its neighbours.
    /// </summary>
    void SetIsOwn(bool isOwn)
    {
        if (isOwn && _ownRim is null)
        {
            _ownOutline = AddRim(MapStyle.OwnOutlineGrowth, MapRenderQueues.OwnOutlines);
            _ownRim = AddRim(MapStyle.RimGrowth, MapRenderQueues.OwnRims);
            _ownStep = Object.Add(CountrySurface.MakeStep(Shape));
            foreach (var part in (ReadOnlySpan<CountrySurface>)[_ownOutline, _ownRim, _ownStep])
                part.MaterialOverrides.Set("keptColour", MapStyle.OwnKeptColour);
            Height = _height;
        }
        if (isOwn)
        {
            // The player may wear another skin than on their last visit.
            var outline = MapStyle.Own.Darker(OwnOutlineDarkness);
            _ownOutline?.SetBorderColour(outline, coast: outline);
        }
        IsOwn = isOwn;
        _ownOutline?.Enabled = isOwn;
        _ownRim?.Enabled = isOwn;
        _ownStep?.Enabled = isOwn;
        _ownStep?.Tint = _side.Tint;
    }

    CountrySurface AddRim(float growth, int renderQueue) =>
        Object.Add(CountrySurface.MakeRim(Shape, growth, renderQueue));

    void AddGlow(Colour colour)
    {
        RemoveGlow();
        _glow = new(
            Object,
            Shape,
            colour,
            _isMarked ? MarkQueue + 1 : MapRenderQueues.Glow,
            _isMarked
        )
        {
            LandHeight = RaisedHeight,
        };
        if (!_isMarked)
            _glow.Pulse(MinGlowGrowth * SmallLandGrowth, MaxGlowGrowth * SmallLandGrowth);
    }

    void RemoveGlow()
    {
        _glow?.Destroy();
        _glow = null;
    }

    void SetOutlined(bool isOutlined)
    {
        if (isOutlined == _outline is not null)
            return;
        _outline?.Destroy();
        _outline = null;
        if (!isOutlined)
            return;
        _outline = new(
            Object,
            Shape,
            Palette.Ink,
            _isMarked ? MarkQueue : MapRenderQueues.RaisedOutlines + FirstRaisedQueue,
            _isMarked
        )
        {
            Growth = OutlineGrowth,
            LandHeight = Height,
        };
    }

    /// <summary>
    /// Adapts borders and hills to the colour of the land. Hills of owned land are tones of its colour, so that it looks like one piece.
    /// </summary>
    void SetColourOfBordersAndHills(Colour land)
    {
        _top.SetBorderColour(GetBorderColour(land), GetBeachColour(land));
        _top.MaterialOverrides.Set("beachColour", GetBeachColour(land));
        _top.MaterialOverrides.Set(
            "hillColour",
            land == Palette.FreeLand ? _ground.MarkColour : Colour.Clear
        );
    }

    /// <summary>Draws the same border along coasts as between countries. The player's land has a white rim instead.</summary>
    void RemoveBeach(Colour border)
    {
        _top.SetBorderColour(border, border);
        _top.MaterialOverrides.Set("beachColour", Colour.Clear);
    }
}
