using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>A country on a map: land that gives way under the hand, and markers over it.</summary>
public abstract class MapCountry : Component
{
    WorldMapInputController _mapInput = null!;
    SceneObject _centre = null!;

    public required WorldV3CountryModel CountryModel { get; init; }

    public CountryShape Shape => MapLand.Shape;

    /// <summary>The face of an opponent who owns it.</summary>
    public abstract Picture? OwnerProfilePicture { get; }

    internal MapLandView MapLand { get; private set; } = null!;

    /// <summary>Where markers and characters stand.</summary>
    public Vector2 GetCenterPosition() => _centre.Position.XY();

    public bool Contains(Vector2 position) => Shape.Contains(position - Position.XY());

    public void SetPressed(bool isPressed) => MapLand.SetPressed(isPressed);

    /// <summary>The player is about to press it.</summary>
    public void SetHovered(bool isHovered) => MapLand.SetHovered(isHovered);

    /// <summary>Puts a country on the map. The markers over it stand in the hand.</summary>
    internal static T AddToMap<T>(
        T country,
        CountryShape shape,
        SceneObject map,
        WorldMapInputController mapInput
    )
        where T : MapCountry
    {
        var thing = new SceneObject(country.CountryModel.Name, map);
        thing.Add(country);
        (country.MapLand, country._mapInput) = (new(thing, shape), mapInput);
        country._centre = new("Centre", thing)
        {
            LocalPosition = country.CountryModel.Position.WithZ(0),
        };
        return country;
    }

    /// <summary>Pressing the marker means the country.</summary>
    protected T AddMarker<T>()
        where T : WorldAbstractIndicatorView, new()
    {
        var marker = Element.New<T>(CountryModel.Code);
        marker.Target = _centre;
        marker.Click += () => _mapInput.ClickCountry(this);
        marker.Pressed += SetPressed;
        marker.HighlightChanged += SetHovered;
        _mapInput.Add(marker);
        marker.BuildForCountry(this);
        return marker;
    }
}
