namespace Tolva2.WorldUi;

/// <summary>A click on the map: its position, and the country there, or null if there is none.</summary>
public readonly record struct MapTap(Vector2 Position, MapCountry? Country);

/// <summary>
/// Finds the country under the pointer, and reports clicks on the map. Also the parent element of the markers that are shown
/// above countries.
/// </summary>
public sealed class WorldMapInputController : MapCameraController, IService
{
    MapCountry? _hovered;

    public WorldMapInputController()
        : base("Map") => Tapped += OnTapped;

    public event Action<MapTap>? Click;

    /// <summary>Raised when the player starts to drag the map.</summary>
    public event Action? DragBegan;

    /// <summary>Returns whether a click on the country has an effect. If not, the pointer does not highlight it.</summary>
    public Predicate<MapCountry> IsCountryClickable { get; set; } =
        static country => country.MapLand.IsMarked;

    /// <summary>The countries that the pointer can hit.</summary>
    public IReadOnlyList<MapCountry> Countries { get; set; } = [];

    /// <summary>Called when a marker is clicked, which counts as a click on its country.</summary>
    public void ClickCountry(MapCountry country)
    {
        if (IsTappable)
            RaiseClick(new(country.GetCenterPosition(), country));
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        var isPointed =
            ButtonHighlighter.HoveredElement == this && IsTappable && !Input.IsPointerDown;
        var country = isPointed ? Find(Camera!.CanvasToWorld(Input.PointerPosition).XY()) : null;
        if (country is not null && !IsCountryClickable(country))
            country = null;
        if (country == _hovered)
            return;
        _hovered?.SetHovered(false);
        country?.SetHovered(true);
        _hovered = country;
    }

    protected override void OnDrag(Vector2 canvasPosition, Vector2 movement)
    {
        var wasTap = IsTapPending;
        base.OnDrag(canvasPosition, movement);
        if (wasTap && !IsTapPending)
            Safely.Raise(DragBegan);
    }

    /// <summary>Returns the country at this position, or null.</summary>
    MapCountry? Find(Vector2 mapPosition)
    {
        foreach (var country in Countries)
            if (country.Contains(mapPosition))
                return country;
        return null;
    }

    void OnTapped(Vector2 mapPosition) => RaiseClick(new(mapPosition, Find(mapPosition)));

    void RaiseClick(MapTap tap) => Safely.Raise(Click, tap);
}
