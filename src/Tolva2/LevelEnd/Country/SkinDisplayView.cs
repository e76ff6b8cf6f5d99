using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>
/// The player's character on a country, with a crown. It stands on a small pedestal in a pool of light, and hops when the player
/// first sees it in a new outfit. Beside narrow countries, it has an islet of its own.
/// </summary>
public sealed class SkinDisplayView : CountryOverlay
{
    const float FigureSize = 250;
    const float CheerHeight = 60;
    const float CheerSeconds = 0.8f;
    const float SecondsToFirstCheer = 0.15f;
    const float SecondsBetweenCheers = 3.5f;

    const float SecondsBetweenHops = 4.5f;

    /// <summary>Height of the hops of an idle character, in widths of its cube.</summary>
    const float HopHeight = 0.13f;
    const float HopTwistDegrees = 24;
    const float HopStretch = 0.07f;
    const float HopSeconds = 0.55f;

    const float RimLightness = 0.7f;
    const float OutlineSeconds = 0.25f;
    const float PedestalThickness = 17;

    static readonly Colour LightColour = "#FFF3C4";

    /// <summary>Largest share of the land that the body of the character may cover.</summary>
    const float MaxLandShare = 0.1f;

    /// <summary>
    /// Distance from the vertical axis that enlarged characters can reach, in widths of the cube. Those with wings or claws are
    /// large already.
    /// </summary>
    const float MaxEnlargedRadius = 1;

    /// <summary>Smallest scale of the character, however small the land is.</summary>
    const float MinScale = 0.5f;

    /// <summary>Width of the islet's picture, in widths of this element.</summary>
    const float IsletWidth = 1.85f;

    /// <summary>Height of the islet's lower edge, in widths of this element above its own lower edge.</summary>
    const float IsletY = -0.26f;

    /// <summary>Distance from the middle of the islet to the end of its shallow water, in widths of this element.</summary>
    const float IsletRadius = 0.84f;

    /// <summary>Height of the shallow water below the islet, in widths of this element.</summary>
    const float IsletShallowsHeight = 0.1f;

    /// <summary>The outfit in which the player last saw the character, on any country.</summary>
    static SkinOutfitData? _lastOutfit;

    readonly Element _figure;
    readonly CharacterFigure _body;
    SkinModel? _skin;
    float _currentEnlargement = 1;

    /// <summary>Lets the character cheer or hop again and again, or null if it does neither.</summary>
    Coroutine? _repeatedMoves;
    bool _isOnOwnLand;

    public SkinDisplayView()
        : base("Character")
    {
        Add(_figure = new Element("Figure"));
        _figure.FillParent();
        _figure.Add(_body = new CharacterFigure(FigureSize) { IsOnPedestalOfParent = true });
        _body.FillParent();
        _body.HasCrown = true;
        ApplyScale(1);
        Object.IsActive = false;
    }

    /// <summary>Distance from the centre of the character to the top of its crown or hat, in canvas units.</summary>
    public float HeightAboveCentre =>
        PictureScale
        * (
            SkinPictures.CubeWidth * (0.5f + _body.HeightOnPedestal)
            + Math.Max(
                _skin?.Pictures.Height ?? 0,
                _skin?.Pictures.Crown.GetHeight(characterScale: 1) ?? 0
            )
        );

    /// <summary>Whether the character stands on an islet in the sea, not on the country.</summary>
    public bool IsOnIslet { get; set; }

    /// <summary>Area that the character would cover together with an islet, measured from the middle of this element.</summary>
    public Rect AreaWithIslet
    {
        get
        {
            var bottom = (IsletY - IsletShallowsHeight - 0.5f) * Width;
            return new(
                -IsletRadius * Width,
                bottom,
                2 * IsletRadius * Width,
                HeightAboveCentre - bottom
            );
        }
    }

    Colour OutlineColour =>
        _isOnOwnLand || _skin is null ? Colour.White : _skin.ZoneColor.Lighter(RimLightness);

    /// <summary>Scale at which the pictures of the skin are shown.</summary>
    float PictureScale => Width / SkinPictures.Size;

    /// <summary>Scale of characters without wings or claws. The others are not enlarged as much.</summary>
    public float Enlargement { get; set; } = 1;

    public override void ApplyScale(float scale)
    {
        var radius = _skin?.WornOutfit.Pictures.Meshes.Radius ?? MaxEnlargedRadius;
        _currentEnlargement = Math.Clamp(MaxEnlargedRadius / radius, 1, Enlargement);
        SetSize(new(FigureSize * scale * _currentEnlargement));
    }

    /// <summary>Makes the character smaller on small land, so that it does not hide how much is painted.</summary>
    /// <param name="landArea">Area of the country, in square canvas units.</param>
    public void ShrinkOnSmallLand(float landArea)
    {
        var widest = MathF.Sqrt(landArea * MaxLandShare) * _currentEnlargement;
        var cube = PictureScale * SkinPictures.CubeWidth;
        SetSize(Size * Math.Clamp(widest / cube, MinScale, 1));
    }

    /// <summary>Element at which the character looks, or null if it looks at the pointer.</summary>
    public Element? LookTarget
    {
        set => _body.LookTarget = value;
    }

    public void SetSkin(SkinModel? skin)
    {
        _body.CalmDown();
        _skin = skin;
        _body.Skin = skin;
        _body.OutlineColour = OutlineColour;
        Object.IsActive = skin is not null;
        CheerIfOutfitIsNew();
    }

    /// <summary>Makes the character jump off its pedestal and land on it again.</summary>
    public async Task LeapUpAndDown(float height, float leapSeconds, float fallSeconds)
    {
        Tweens.Kill(_figure, complete: true);
        await _figure.GlideTo(new(0, height), leapSeconds).Ease(Ease.OutQuad);
        await _figure.GlideTo(Vector2.Zero, fallSeconds).Ease(Ease.InQuad);
    }

    /// <summary>Puts the character high above its pedestal and takes its crown away.</summary>
    public void RaiseIntoSky(float height)
    {
        Tweens.Kill(_figure, complete: true);
        _figure.AnchoredPosition = new(0, height);
        _body.HasCrown = false;
    }

    /// <summary>Drops the character from the sky onto its pedestal.</summary>
    public Tween FallDown(float seconds) =>
        _figure.GlideTo(Vector2.Zero, seconds).Ease(Ease.InQuad);

    /// <summary>Lets a crown fall onto the character's head.</summary>
    /// <param name="height">Height from which the crown falls, in widths of the character's cube.</param>
    public Tween DropCrown(float height, float seconds) => _body.DropCrown(height, seconds);

    /// <summary>Makes the character jump for joy once.</summary>
    public void Cheer() => _body.Cheer();

    /// <summary>Makes the character jump for joy again and again, until this element is deactivated.</summary>
    public void StartCheering() => RepeatMoves(CheerRepeatedly());

    /// <summary>Makes the character hop and look to a side now and then, until this element is deactivated.</summary>
    public void StartIdling() => RepeatMoves(HopRepeatedly());

    void RepeatMoves(IEnumerator<Wait> moves)
    {
        _repeatedMoves?.Stop();
        _repeatedMoves = StartRoutine(moves);
    }

    IEnumerator<Wait> HopRepeatedly()
    {
        for (var twist = HopTwistDegrees; ; twist = -twist)
        {
            yield return Wait.Seconds(SecondsBetweenHops, TimeSource.Unscaled);
            _ = _body.Hop(HopHeight, twist, HopStretch, HopSeconds);
        }
    }

    IEnumerator<Wait> CheerRepeatedly()
    {
        for (var pause = SecondsToFirstCheer; ; pause = SecondsBetweenCheers)
        {
            yield return Wait.Seconds(pause, TimeSource.Unscaled);
            Cheer();
        }
    }

    /// <summary>Gives the character a white outline on land of its own colour, and a pale one on white ground.</summary>
    public void SetOnOwnLand(bool isOnOwnLand)
    {
        if (_isOnOwnLand == isOnOwnLand)
            return;
        _isOnOwnLand = isOnOwnLand;
        var from = _body.OutlineColour ?? OutlineColour;
        Tweens.Kill(_body);
        Tweens
            .FromTo(0, 1, OutlineSeconds, at => _body.OutlineColour = from.Mix(OutlineColour, at))
            .WithTarget(_body)
            .On(TimeSource.Unscaled);
    }

    protected override void Draw(Painter painter)
    {
        if (IsOnIslet)
        {
            var islet = CoastPictures.Islet;
            var size = islet.Size * (IsletWidth * Width / islet.Size.X);
            var corner = new Vector2(-size.X / 2, LocalArea.Y + IsletY * Width);
            painter.Add(islet, new(corner.X, corner.Y, size.X, size.Y), Colour.White);
        }
        painter.Add(Pedestal, LocalArea, Colour.White);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        CheerIfOutfitIsNew();
    }

    /// <summary>Makes the character hop if it is visible now and wears another outfit than when the player last saw it.</summary>
    void CheerIfOutfitIsNew()
    {
        if (_skin is null || _skin.WornOutfit == _lastOutfit || !Object.IsActiveInHierarchy)
            return;
        _lastOutfit = _skin.WornOutfit;
        Tweens.Kill(_figure, complete: true);
        _figure
            .PunchPosition(new(0, CheerHeight, 0), CheerSeconds, swingsPerSecond: 4, elasticity: 0)
            .On(TimeSource.Unscaled);
    }

    static Picture Pedestal =>
        Picture.GetOrMake(
            "Hero pedestal",
            FigureSize,
            FigureSize,
            static drawing =>
            {
                var top = Shape.Ellipse(125, 212, 128, 36);
                drawing.FillRadialGradient(
                    Shape.Ellipse(125, 150, 230, 190),
                    LightColour.WithAlpha(0.9f),
                    LightColour.WithAlpha(0)
                );
                drawing.Fill(Shape.Ellipse(125, 220, 158, 52), LightColour.WithAlpha(0.4f));
                drawing.DrawSide(top, PedestalThickness, Palette.Amber.Darker(0.25f));
                drawing.Fill(top, Palette.Gold.Lighter(0.4f), Palette.Gold);
                drawing.Fill(Shape.Ellipse(125, 212, 113, 28), LightColour);
            },
            overhang: 110
        );
}
