namespace Tolva2.WorldUi;

/// <summary>A place of the map that was tapped, and the country there.</summary>
public readonly record struct MapTap(Vector2 Place, WorldCountryView? Country);

/// <summary>The player's hand on the map, which also carries the markers. It tells what was tapped.</summary>
public sealed class WorldMapInputController : MapHand, IService
{
    readonly CachedService<WorldMapView> _map = new();

    public WorldMapInputController() => Tapped += OnTapped;

    public event Action<MapTap>? Click;

    /// <summary>A marker was pressed, which counts as its country.</summary>
    public void ClickOn(WorldCountryView country)
    {
        if (IsTappable)
            Raise(new(country.GetCenterPosition(), country));
    }

    void OnTapped(Vector2 place) => Raise(new(place, _map.Get().GetCountryFromClick(place)));

    void Raise(MapTap tap) => Safely.Raise(Click, tap, nameof(Click));
}
