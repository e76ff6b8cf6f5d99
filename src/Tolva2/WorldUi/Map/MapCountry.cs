using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>Base class for a country on the flat map or on the globe: its land, and the markers above it.</summary>
public abstract class MapCountry : Component
{
    WorldMapInputController _mapInput = null!;
    SceneObject _centre = null!;

    public required WorldV3CountryModel CountryModel { get; init; }

    public CountryShape Shape => MapLand.Shape;

    /// <summary>Profile picture of the country's owner, or null if there is none.</summary>
    public abstract Picture? OwnerProfilePicture { get; }

    internal MapLandView MapLand { get; private set; } = null!;

    /// <summary>Returns the place in the country where its markers and the player's character stand.</summary>
    public Vector2 GetCenterPosition() => _centre.Position.XY();

    public bool Contains(Vector2 position) => Shape.Contains(position - Position.XY());

    public void SetPressed(bool isPressed) => MapLand.SetPressed(isPressed);

    /// <summary>Highlights the country while the pointer is over its land, or while one of its markers is highlighted.</summary>
    public void SetHovered(bool isHovered) => MapLand.SetHovered(isHovered);

    /// <summary>Adds a country and its land to the map. Its markers will be children of the map input.</summary>
    internal static T AddToMap<T>(
        T country,
        CountryShape shape,
        SceneObject map,
        WorldMapInputController mapInput
    )
        where T : MapCountry
    {
        var countryObject = new SceneObject(country.CountryModel.Name, map);
        countryObject.Add(country);
        (country.MapLand, country._mapInput) = (new(countryObject, shape), mapInput);
        country._centre = new("Centre", countryObject)
        {
            LocalPosition = country.CountryModel.Position.WithZ(0),
        };
        return country;
    }

    /// <summary>Adds a marker above the country. A click on the marker counts as a click on the country.</summary>
    protected T AddMarker<T>()
        where T : WorldAbstractIndicatorView, new()
    {
        var marker = new T();
        marker.Object.Name = CountryModel.Code;
        marker.Target = _centre;
        marker.Click += () => _mapInput.ClickCountry(this);
        marker.Pressed += SetPressed;
        marker.HighlightChanged += SetHovered;
        _mapInput.Add(marker);
        marker.BuildForCountry(this);
        return marker;
    }
}
