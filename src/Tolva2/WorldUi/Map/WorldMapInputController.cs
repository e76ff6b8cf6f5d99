namespace Tolva2.WorldUi;

/// <summary>A place of the map that was tapped, and the country there.</summary>
public readonly record struct MapTap(Vector2 Place, MapCountry? Country);

/// <summary>The player's hand on the map, which also carries the markers. It tells what was tapped.</summary>
public sealed class WorldMapInputController : MapHand, IService
{
    /// <summary>It gives way under the hand.</summary>
    MapCountry? _pressed;

    public WorldMapInputController() => Tapped += OnTapped;

    public event Action<MapTap>? Click;

    /// <summary>The hand begins to move the map.</summary>
    public event Action? DragBegan;

    /// <summary>What can be hit.</summary>
    public IReadOnlyList<MapCountry> Countries { get; set; } = [];

    /// <summary>A marker was pressed, which counts as its country.</summary>
    public void ClickOn(MapCountry country)
    {
        if (IsTappable)
            Raise(new(country.GetCenterPosition(), country));
    }

    protected override void OnPointerDown(Vector2 place)
    {
        base.OnPointerDown(place);
        if (IsAboutToTap)
            Press(Find(Camera!.ToWorld(place, Plane).XY()));
    }

    protected override void OnDrag(Vector2 place, Vector2 by)
    {
        var wasTap = IsAboutToTap;
        base.OnDrag(place, by);
        if (IsAboutToTap)
            return;
        Press(null);
        if (wasTap)
            Safely.Raise(DragBegan, nameof(DragBegan));
    }

    protected override void OnPointerUp(Vector2 place, bool isInside)
    {
        Press(null);
        base.OnPointerUp(place, isInside);
    }

    protected override void OnPointerCancelled()
    {
        Press(null);
        base.OnPointerCancelled();
    }

    MapCountry? Find(Vector2 place)
    {
        foreach (var country in Countries)
            if (country.Contains(place))
                return country;
        return null;
    }

    void Press(MapCountry? country)
    {
        _pressed?.SetPressed(false);
        country?.SetPressed(true);
        _pressed = country;
    }

    void OnTapped(Vector2 place) => Raise(new(place, Find(place)));

    void Raise(MapTap tap) => Safely.Raise(Click, tap, nameof(Click));
}
