using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>What a new <see cref="MapCountry"/> needs.</summary>
/// <param name="SceneObject">Object of the country on the map, to which the country will be added.</param>
/// <param name="MapInput">Parent of the country's markers.</param>
public sealed record MapCountryPlace(
    WorldV3CountryModel CountryModel,
    CountryShape Shape,
    SceneObject SceneObject,
    WorldMapInputController MapInput
);

/// <summary>Base class for a country on the flat map or on the globe: its land, and the markers above it.</summary>
public abstract class MapCountry : Component
{
    readonly WorldMapInputController _mapInput;
    readonly SceneObject _centre;

    protected MapCountry(MapCountryPlace place)
    {
        (CountryModel, _mapInput) = (place.CountryModel, place.MapInput);
        MapLand = new(place.SceneObject, place.Shape);
        _centre = new("Centre", place.SceneObject)
        {
            LocalPosition = CountryModel.Position.WithZ(0),
        };
    }

    public WorldV3CountryModel CountryModel { get; }

    public CountryShape Shape => MapLand.Shape;

    /// <summary>Profile picture of the country's owner, or null if there is none.</summary>
    public abstract Picture? OwnerProfilePicture { get; }

    internal MapLandView MapLand { get; }

    /// <summary>Returns the place in the country where its markers and the player's character stand.</summary>
    public Vector2 GetCenterPosition() => _centre.Position.XY();

    public bool Contains(Vector2 position) => Shape.Contains(position - Position.XY());

    /// <summary>Highlights the country while the pointer is over its land, or while one of its markers is highlighted.</summary>
    public void SetHovered(bool isHovered) => MapLand.SetHovered(isHovered);

    /// <summary>Adds a marker above the country. A click on the marker counts as a click on the country.</summary>
    protected T AddMarker<T>(T marker)
        where T : WorldAbstractIndicatorView
    {
        marker.Target = _centre;
        marker.Click += () => _mapInput.ClickCountry(this);
        marker.HighlightChanged += SetHovered;
        return _mapInput.Add(marker);
    }
}
