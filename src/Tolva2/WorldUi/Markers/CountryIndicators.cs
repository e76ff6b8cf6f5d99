using Tolva2.Geometry;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>
/// Base class for markers above a country. Their size depends on the camera's height, and a click on a marker counts as a click
/// on the country.
/// </summary>
public abstract class WorldAbstractIndicatorView : MapPin
{
    protected WorldAbstractIndicatorView(MapCountry country)
        : base(country.CountryModel.Code)
    {
        (Country, ScaleAtCameraHeight) = (country, GetScale);
        Pivot = ElementLayout.Bottom;
    }

    protected MapCountry Country { get; }

    protected virtual float GetScale(float height) =>
        WorldCameraController.GetIndicatorScale(height);
}

/// <summary>
/// Base class for markers that show who owns a country. They are as large as fits the country on the screen. Where many would
/// stand close together, only those of the largest countries are visible until the player zooms in.
/// </summary>
public abstract class WorldOwnerIndicatorView : WorldAbstractIndicatorView
{
    /// <summary>Width of the marker as a fraction of the country's size.</summary>
    const float WidthInCountry = 0.6f;

    const float MinScale = 0.8f;
    const float MaxScale = 0.95f;

    /// <summary>Smallest usual scale. From far away, few flags and faces that can be recognised are better than many dots.</summary>
    const float MinUsualScale = 0.75f;

    /// <summary>
    /// Space around a marker in which no other marker is visible, in canvas units, for each height of the camera. It is small up close,
    /// so that the player sees there who owns small countries.
    /// </summary>
    static readonly Curve FreeSpace = new((110, 10), (MapStyle.ReferenceCameraHeight, 100));

    /// <summary>Side of a square that is as large as the country's largest piece of land, in world units.</summary>
    readonly float _countrySize;

    /// <param name="rankFactor">How much more the marker matters than the flag of an equally large country.</param>
    protected WorldOwnerIndicatorView(MapCountry country, float rankFactor = 1)
        : base(country)
    {
        var mainLand = country.CountryModel.IslandOutlines[0];
        _countrySize = MathF.Sqrt(MathUtils.GetPolygonSurface(mainLand));
        Rank = _countrySize * rankFactor;
        MarginAtCameraHeight = FreeSpace.Evaluate;
    }

    /// <summary>Makes the marker visible even if those of larger countries are in the way.</summary>
    protected void SetAlwaysVisible(bool isAlwaysVisible) =>
        Rank = isAlwaysVisible ? float.PositiveInfinity : _countrySize;

    protected override float GetScale(float height)
    {
        var sizeOnCanvas = _countrySize * WorldCameraController.GetCanvasUnitsPerWorldUnit(height);
        var usualScale = Math.Max(base.GetScale(height), MinUsualScale);
        var scale = sizeOnCanvas * WidthInCountry / Width;
        return Math.Clamp(scale, MinScale * usualScale, MaxScale * usualScale);
    }
}

/// <summary>Base class for pins that mark the countries from which the player can choose the next one.</summary>
public abstract class WorldPickableCountryIndicatorView : WorldAbstractIndicatorView
{
    protected const float HeadSize = 104;

    /// <summary>Distance from the middle of the pin's round head to its tip, in canvas units.</summary>
    const float TipReach = 86;

    /// <summary>Diagonal of the smallest countries with a pin of full size, in world units.</summary>
    const float FullSizeDiagonal = 30;

    /// <summary>Scale of the pins of very small countries, compared with others, so that the land stays visible.</summary>
    const float MinSizeFactor = 0.75f;

    readonly Element _pin;
    readonly float _sizeFactor;

    /// <param name="heightAbovePinHead">Height of what stands out above the head, such as shields, in canvas units.</param>
    protected WorldPickableCountryIndicatorView(MapCountry country, float heightAbovePinHead = 0)
        : base(country)
    {
        SetSize(new(HeadSize, HeadSize + heightAbovePinHead));
        Pivot = new(0.5f, HeadSize / 2 / Height);
        StemLength = TipReach;
        _sizeFactor = Math.Clamp(
            country.Shape.MainlandBounds.Size.Length() / FullSizeDiagonal,
            MinSizeFactor,
            1
        );
        Add((_pin = new Element("Pin")).On(ElementLayout.Bottom, y: HeadSize / 2));
        DirectionArrow = new UiKit().Icon(Pin, 2 * TipReach).On(ElementLayout.Middle);
        _pin.Add(DirectionArrow);
    }

    public void StartIdleAnimation() =>
        _pin.Object.Add(new UIFloatingAnimation { Offset = new(0, 12), Duration = 0.7f }).Play();

    /// <summary>Makes the pin grow and shrink, because the player should click it again.</summary>
    protected void StartPulsing() =>
        _pin.Object.Add(new UIScalingAnimation { ScaleFactor = 1.25f, Duration = 0.45f }).Play();

    /// <summary>Shows an element in the middle of the pin's round head.</summary>
    protected void AddToPinHead(Element element) => _pin.Add(element.On(ElementLayout.Middle));

    /// <summary>Returns a scale that shrinks less than that of other markers when the camera rises.</summary>
    protected override float GetScale(float height) =>
        base.GetScale(height) * Math.Clamp(height / 390, 1, 2.8f) * _sizeFactor;

    /// <summary>The pin, drawn upside down, because a <see cref="MapPin.DirectionArrow"/> points with its upper end.</summary>
    static Picture Pin =>
        Picture.GetOrMake(
            "Marker",
            2 * TipReach,
            2 * TipReach,
            drawing =>
            {
                var pin = Shape
                    .Circle(TipReach, TipReach, 50)
                    .With(Shape.Polygon(new(56, 50), new(116, 50), new(TipReach, 0)));
                drawing.DrawShadow(pin, Palette.Ink.WithAlpha(0.3f), 5, -6);
                drawing.Fill(pin.Transformed(0, -3), Palette.Amber.Darker(0.3f));
                drawing.Fill(pin, Palette.Amber, Palette.Amber.Lighter(0.15f));
                drawing.Fill(Shape.Circle(TipReach, TipReach, 38), Colour.White);
            },
            overhang: 16
        );
}

/// <summary>Pin with a question mark, for a country that nobody owns yet.</summary>
public sealed class WorldUncapturedCountryIndicatorView : WorldPickableCountryIndicatorView
{
    static readonly TextStyle Question = TextStyles.Strong with { Size = 68 };

    public WorldUncapturedCountryIndicatorView(MapCountry country)
        : base(country) => AddToPinHead(new UiKit().PlainText("?", Question));
}

/// <summary>Pin with the country's flag, for the only country that the player can go to.</summary>
public sealed class WorldNextCountryIndicatorView : WorldPickableCountryIndicatorView
{
    static readonly Vector2 FlagSize = new(60, 40);

    public WorldNextCountryIndicatorView(MapCountry country)
        : base(country)
    {
        var flag = new Image("Flag");
        flag.Picture = country.CountryModel.Flag;
        flag.SetSize(FlagSize);
        AddToPinHead(flag);
    }
}

/// <summary>Pin with the face of the opponent who owns the country, and the opponent's remaining shields.</summary>
public sealed class WorldOpponentCountryIndicatorView : WorldPickableCountryIndicatorView
{
    const float ShieldSize = 38;

    /// <summary>Distance of the shields from the middle of the pin's head, in canvas units.</summary>
    const float ShieldDistance = 54;
    const float DegreesBetweenShields = 39;

    readonly Image[] _shields = new Image[WorldV3PlayerModel.MaxShields];
    readonly WorldV3PlayerModel _player;

    public WorldOpponentCountryIndicatorView(MapCountry country, WorldV3PlayerModel player)
        : base(country, ShieldDistance + ShieldSize / 2 - HeadSize / 2)
    {
        _player = player;
        _player.ShieldsChange += OnShieldsChangedByCountry;
        var kit = new UiKit();
        var face = kit.Icon(player.ProfilePicture ?? Icons.Cube(Palette.Danger), 58);
        for (var i = 0; i < _shields.Length; i++)
        {
            _shields[i] = kit.Icon(Icons.Shield, ShieldSize);
            var aside = i - (_shields.Length - 1) / 2f;
            var place = Maths.Direction(90 - aside * DegreesBetweenShields) * ShieldDistance;
            face.Add(_shields[i].On(ElementLayout.Middle, place.X, place.Y));
        }
        UpdateShields();
        AddToPinHead(face);
    }

    protected override void OnDestroyed() => _player.ShieldsChange -= OnShieldsChangedByCountry;

    void OnShieldsChangedByCountry(WorldV3CountryModel country)
    {
        UpdateShields();
        if (country != Country.CountryModel)
            return;
        if (_player.Shields < _shields.Length)
            _shields[_player.Shields].PunchScale(0.6f, 0.4f);
        if (_player.Shields == 0)
            StartPulsing();
    }

    void UpdateShields()
    {
        for (var i = 0; i < _shields.Length; i++)
            _shields[i].Picture = i < _player.Shields ? Icons.Shield : Icons.LostShield;
    }
}

/// <summary>Marker with the face of the opponent who owns the country.</summary>
public sealed class WorldOpponentProfileView : WorldOwnerIndicatorView
{
    const float FaceSize = 116;

    /// <summary>Width of the face, as a fraction of the width of its frame.</summary>
    public const float FaceWidthInFrame = 0.78f;

    /// <summary>Makes most flags of the player give way to faces, because the faces show what is left to conquer.</summary>
    const float RankFactor = 2.5f;

    readonly Element _crown;

    public WorldOpponentProfileView(MapCountry country)
        : base(country, RankFactor)
    {
        var kit = new UiKit();
        Pivot = ElementLayout.Middle;
        SetSize(new(FaceSize));
        Add(kit.Icon(GetFrame(country.MapLand.Colour), FaceSize).On(ElementLayout.Middle));
        if (country.OwnerProfilePicture is { } face)
            Add(kit.Icon(face, FaceSize * FaceWidthInFrame).On(ElementLayout.Middle));
        Add(_crown = kit.Icon(Icons.Crown, 80).On(ElementLayout.Top, y: 16));
        SetCrownEnabled(false);
    }

    public void SetCrownEnabled(bool isEnabled) => _crown.Object.IsActive = isEnabled;

    /// <summary>Returns a frame in a darker shade of the owner's colour, so that face and land belong together.</summary>
    internal static Picture GetFrame(Colour land) =>
        Picture.GetOrMake(
            $"Frame of a face {land.ToHex()}",
            FaceSize,
            FaceSize,
            drawing =>
            {
                var frame = Shape.Box(0, 0, FaceSize, FaceSize, 32);
                drawing.DrawShadow(frame, Palette.Ink.WithAlpha(0.3f), 6, 7);
                drawing.Fill(frame, land.Darker(0.45f));
                drawing.Stroke(frame, Colour.White, 7);
            },
            overhang: 20
        );
}
