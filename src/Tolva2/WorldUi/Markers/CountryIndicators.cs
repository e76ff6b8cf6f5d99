using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>
/// Base class for markers above a country. Their size depends on the camera's height, and a click on a marker counts as a click
/// on the country.
/// </summary>
public abstract class WorldAbstractIndicatorView : MapPin
{
    /// <summary>Diagonal of the smallest countries with markers of full size, in world units.</summary>
    const float FullSizeDiagonal = 30;

    /// <summary>Scale of the markers of very small countries, compared with others, so that the land stays visible.</summary>
    const float MinSizeFactor = 0.75f;

    readonly float _sizeFactor;

    protected WorldAbstractIndicatorView(MapCountry country)
        : base(country.CountryModel.Code)
    {
        (Country, ScaleAtCameraHeight) = (country, GetScale);
        Pivot = ElementLayout.Bottom;
        _sizeFactor = Math.Clamp(
            country.Shape.MainlandBounds.Size.Length() / FullSizeDiagonal,
            MinSizeFactor,
            1
        );
    }

    protected MapCountry Country { get; }

    protected virtual float GetScale(float height) =>
        WorldCameraController.GetIndicatorScale(height) * _sizeFactor;
}

/// <summary>Base class for pins that mark the countries from which the player can choose the next one.</summary>
public abstract class WorldPickableCountryIndicatorView : WorldAbstractIndicatorView
{
    protected const float HeadSize = 104;

    /// <summary>Distance from the middle of the pin's round head to its tip, in canvas units.</summary>
    const float TipReach = 86;

    readonly Element _pin;

    /// <param name="heightAbovePinHead">Height of what stands out above the head, such as shields, in canvas units.</param>
    protected WorldPickableCountryIndicatorView(MapCountry country, float heightAbovePinHead = 0)
        : base(country)
    {
        SetSize(new(HeadSize, HeadSize + heightAbovePinHead));
        Pivot = new(0.5f, HeadSize / 2 / Height);
        StemLength = TipReach;
        Add((_pin = new Element("Pin")).On(ElementLayout.Bottom, y: HeadSize / 2));
        DirectionArrow = new UiKit().Icon(Pin, 2 * TipReach).On(ElementLayout.Middle);
        _pin.Add(DirectionArrow);
    }

    public void StartIdleAnimation() =>
        _pin.Object.Add(new UIFloatingAnimation { Offset = new(0, 12), Duration = 0.7f }).Play();

    /// <summary>Shows an element in the middle of the pin's round head.</summary>
    protected void AddToPinHead(Element element) => _pin.Add(element.On(ElementLayout.Middle));

    /// <summary>Returns a scale that shrinks less than that of other markers when the camera rises.</summary>
    protected override float GetScale(float height) =>
        base.GetScale(height) * Math.Clamp(height / 390, 1, 2.8f);

    /// <summary>The pin, drawn upside down, because a <see cref="MapPin.DirectionArrow"/> points with its upper end.</summary>
    internal static Picture Pin =>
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
        if (country == Country.CountryModel && _player.Shields < _shields.Length)
            _shields[_player.Shields].PunchScale(0.6f, 0.4f);
    }

    void UpdateShields()
    {
        for (var i = 0; i < _shields.Length; i++)
            _shields[i].Picture = i < _player.Shields ? Icons.Shield : Icons.LostShield;
    }
}

/// <summary>Marker with the face of the opponent who owns the country.</summary>
public sealed class WorldOpponentProfileView : WorldAbstractIndicatorView
{
    const float FrameSize = 66;
    const float FaceSize = 52;

    readonly Element _crown;

    public WorldOpponentProfileView(MapCountry country)
        : base(country)
    {
        var kit = new UiKit();
        Pivot = ElementLayout.Middle;
        SetSize(new(FrameSize));
        this.AddBackground(ControlPictures.RoundedBox(Colour.White, 18));
        if (country.OwnerProfilePicture is { } face)
            Add(kit.Icon(face, FaceSize).On(ElementLayout.Middle));
        Add(_crown = kit.Icon(Icons.Crown, 46).On(ElementLayout.Top, y: 10));
        SetCrownEnabled(false);
    }

    public void SetCrownEnabled(bool isEnabled) => _crown.Object.IsActive = isEnabled;
}
