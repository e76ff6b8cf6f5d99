namespace Tolva2.WorldUi;

/// <summary>A place of the map that was tapped, and the country there.</summary>
public readonly record struct MapTap(Vector2 Position, MapCountry? Country);

/// <summary>The player's hand on the map, which also carries the markers. It tells what was tapped.</summary>
public sealed class WorldMapInputController : MapCameraController, IService
{
    /// <summary>It gives way under the hand.</summary>
    MapCountry? _pressed;
    MapCountry? _hovered;

    public WorldMapInputController() => Tapped += OnTapped;

    public event Action<MapTap>? Click;

    /// <summary>The hand begins to move the map.</summary>
    public event Action? DragBegan;

    /// <summary>Whether a tap on a country does more than to look there.</summary>
    public Predicate<MapCountry> IsCountryClickable { get; set; } =
        static country => country.MapLand.IsRaised;

    /// <summary>What can be hit.</summary>
    public IReadOnlyList<MapCountry> Countries { get; set; } = [];

    /// <summary>A marker was pressed, which counts as its country.</summary>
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
        var country = isPointed
            ? Find(Camera!.CanvasToWorld(Input.PointerPosition, MapZ).XY())
            : null;
        if (country is not null && !IsCountryClickable(country))
            country = null;
        if (country == _hovered)
            return;
        _hovered?.SetHovered(false);
        country?.SetHovered(true);
        _hovered = country;
    }

    protected override void OnPointerDown(Vector2 canvasPosition)
    {
        base.OnPointerDown(canvasPosition);
        if (IsTapPending)
            SetPressedCountry(Find(Camera!.CanvasToWorld(canvasPosition, MapZ).XY()));
    }

    protected override void OnDrag(Vector2 canvasPosition, Vector2 movement)
    {
        var wasTap = IsTapPending;
        base.OnDrag(canvasPosition, movement);
        if (IsTapPending)
            return;
        SetPressedCountry(null);
        if (wasTap)
            Safely.Raise(DragBegan);
    }

    protected override void OnPointerUp(Vector2 canvasPosition, bool isInside)
    {
        SetPressedCountry(null);
        base.OnPointerUp(canvasPosition, isInside);
    }

    protected override void OnPointerCancelled()
    {
        SetPressedCountry(null);
        base.OnPointerCancelled();
    }

    MapCountry? Find(Vector2 mapPosition)
    {
        foreach (var country in Countries)
            if (country.Contains(mapPosition))
                return country;
        return null;
    }

    void SetPressedCountry(MapCountry? country)
    {
        _pressed?.SetPressed(false);
        country?.SetPressed(true);
        _pressed = country;
    }

    void OnTapped(Vector2 mapPosition) => RaiseClick(new(mapPosition, Find(mapPosition)));

    void RaiseClick(MapTap tap) => Safely.Raise(Click, tap);
}
