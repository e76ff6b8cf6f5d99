namespace Tolva2.WorldUi;

public enum WorldCameraZoomLevels
{
    Close = 0,
    Mid = 1,
    Far = 2,
}

/// <summary>Moves the camera that looks down on the map, and decides when the player may move it.</summary>
public sealed class WorldCameraController : Component, IService
{
    public const float Tilt = 14;
    public const float FieldOfView = 50;

    /// <summary>Maximum camera height while the player looks around, in world units.</summary>
    const float DefaultMaxHeight = 1100;

    /// <summary>Maximum camera height while the player chooses a country or sees the whole world.</summary>
    const float IncreasedMaxHeight = 3000;
    const float DefaultFarClipDistance = 1500;
    const float IncreasedFarClipDistance = 4000;

    const float OverviewSeconds = 2;

    /// <summary>How much of a country is shown in a tall window, in world units. More of Russia would make its neighbours tiny.</summary>
    const float MaxFramedSize = 440;

    /// <summary>Y position of the northernmost mainland. The islands beyond it need not be visible, because they are empty.</summary>
    const float FarNorth = 370;

    /// <summary>Width and height that are added to the countries that the camera should show, in world units.</summary>
    const float FrameMargin = 20;

    /// <summary>Width and height that <see cref="FlyToFit"/> adds to a country, so that its celebration has room.</summary>
    const float CelebrationMargin = 70;

    /// <summary>
    /// Height of the area at the top that the countries to choose from leave free, in canvas units. The question stands there.
    /// </summary>
    const float TopMargin = 300;

    /// <summary>The same for the middle of these countries, above which their pins with shields stand.</summary>
    const float TopMarginOfPins = 490;

    /// <summary>Height of the area at the bottom that these countries leave free, in canvas units.</summary>
    const float BottomMargin = 130;

    /// <summary>Lowest height from which the camera shows these countries, so that the player also sees the land around small ones.</summary>
    const float MinFramingHeight = 95;

    /// <summary>How much of the free room beside these countries the camera can use to show more land, from 0 to 1.</summary>
    static readonly Vector2 MaxShiftTowardsLand = new(0.6f, 0.4f);

    /// <summary>How far such a shift can go, as a fraction of the view. Small countries to choose from stay near its middle.</summary>
    const float MaxShiftOnScreen = 0.08f;

    const float FarZoomHeight = 700;

    /// <summary>Camera height down to which the player can always zoom in, even if the game itself stays higher.</summary>
    const float NearHeight = 95;

    /// <summary>Scale of the markers on the map for each height of the camera.</summary>
    static readonly Curve IndicatorScale = new(
        (190, 1.15f),
        (370, 0.9f),
        (FarZoomHeight, 0.55f),
        (DefaultMaxHeight, 0.38f)
    );

    /// <summary>
    /// Diagonal of countries that are well visible behind the player's character from <see cref="MidZoomHeight"/>, in world units.
    /// </summary>
    const float VisibleDiagonal = 44;

    /// <summary>Lowest camera height for smaller countries, as a fraction of <see cref="MidZoomHeight"/>.</summary>
    const float MinMidZoomFactor = 0.34f;

    float _midZoomFactor = 1;
    Vector3 _positionBeforeOverview;
    Tween? _flight;

    /// <summary>The last flight that SetLookAt started. While it lasts, new calls of SetLookAt are ignored.</summary>
    Tween? _lookAtFlight;
    bool _isTouchEnabled = true;
    bool _isTapAllowed;

    public required Camera Camera { get; init; }

    public required WorldMapInputController MapInput { get; init; }

    /// <summary>Returns the centre of all land in an area with the given centre and size. Null on the globe of the journey.</summary>
    public Func<Vector2, Vector2, Vector2>? FindCentreOfLand { get; set; }

    /// <summary>Whether the camera is flying to a place. The player cannot use the map meanwhile.</summary>
    public bool IsAnimating => _flight is { IsOver: false };

    /// <summary>Whether clicks on the map have an effect.</summary>
    public bool IsMobileTouchEnabled => !IsAnimating && (_isTouchEnabled || _isTapAllowed);

    /// <summary>Camera height for a close look at one country. The game itself never moves the camera nearer.</summary>
    public required float CloseZoomHeight { get; init; }

    /// <summary>Camera height from which the player usually looks around.</summary>
    public required float MidZoomHeight { get; init; }

    float Height => -Position.Z;

    public static float GetIndicatorScale(float cameraHeight) =>
        IndicatorScale.Evaluate(cameraHeight);

    /// <summary>Returns how long one unit of the map appears on the canvas, for a camera height above the map.</summary>
    public static float GetCanvasUnitsPerWorldUnit(float cameraHeight) =>
        Camera.CanvasSize.Y
        / (2 * cameraHeight * MathF.Tan(FieldOfView / 2 / Maths.DegreesPerRadian));

    /// <summary>Returns the width and height of the map area that the window shows, in world units.</summary>
    public Vector2 GetViewSize(WorldCameraZoomLevels zoomLevel) =>
        new Vector2(FullWidthElement.WindowWidth, Camera.CanvasSize.Y)
        / GetCanvasUnitsPerWorldUnit(GetHeight(zoomLevel));

    /// <summary>Sets whether the player can use the map. If not, <paramref name="allowTap"/> can still allow clicks.</summary>
    public void SetMobileTouchEnabled(bool isEnabled, bool allowTap = false) =>
        (_isTouchEnabled, _isTapAllowed) = (isEnabled, allowTap);

    /// <summary>
    /// Shows a place in the middle of the screen, at once or after a short flight. Without a zoom level, the camera keeps its
    /// height. Does nothing while the flight of an earlier call lasts.
    /// </summary>
    public void SetLookAt(
        Vector2 position,
        WorldCameraZoomLevels? zoomLevel = null,
        bool isAnimated = false,
        float duration = 0.2f,
        float delay = 0
    )
    {
        if (_lookAtFlight is { IsOver: false })
            return;
        var height = GetHeight(zoomLevel);
        Tweens.KillById(this);
        var target = Above(position, height);
        if (isAnimated)
            _lookAtFlight = _flight = StartFlight(target, duration, Ease.OutQuad).Delay(delay);
        else
            Position = target;
    }

    public void SetLookAt(
        MapCountry country,
        WorldCameraZoomLevels? zoomLevel = null,
        bool isAnimated = false,
        float duration = 0.2f,
        float delay = 0
    ) => SetLookAt(country.GetCenterPosition(), zoomLevel, isAnimated, duration, delay);

    /// <summary>Moves the camera so that all these countries are visible.</summary>
    public void FocusCameraOnPoints(IReadOnlyList<MapCountry> countries)
    {
        Tweens.KillById(this);
        Position = GetPositionToShow(countries);
    }

    /// <summary>
    /// Returns a position from which these countries fit between the text at the top and the lower edge. If there is room left, the
    /// camera moves towards the land around them, so that the player sees less empty sea.
    /// </summary>
    Vector3 GetPositionToShow(IReadOnlyList<MapCountry> countries)
    {
        var area = countries.Aggregate(Bounds.Empty, (area, country) =>
            area.With(GetFramedPart(country))
        );
        area = area.Grown(FrameMargin / 2);
        var northernmostPin = countries.Max(country => country.GetCenterPosition().Y);
        // How far from the camera the free part of the screen reaches, for a camera height of 1.
        var east =
            MathF.Tan(FieldOfView / 2 / Maths.DegreesPerRadian)
            * FullWidthElement.WindowWidth
            / Camera.CanvasSize.Y;
        var south = GetDistanceNorth(BottomMargin);
        var north = GetDistanceNorth(Camera.CanvasSize.Y - TopMargin);
        var pinNorth = GetDistanceNorth(Camera.CanvasSize.Y - TopMarginOfPins);
        float[] neededHeights =
        [
            MinFramingHeight,
            area.Size.X / 2 / east,
            area.Size.Y / (north - south),
            (northernmostPin - area.Min.Y) / (pinNorth - south),
        ];
        var height = neededHeights.Max();
        var min = new Vector2(
            area.Max.X - height * east,
            Math.Max(area.Max.Y - height * north, northernmostPin - height * pinNorth)
        );
        var max = new Vector2(area.Min.X + height * east, area.Min.Y - height * south);
        var viewSize = 2 * height * new Vector2(east, north);
        return PickPositionNearLand(min, max, height, viewSize).WithZ(-height);
    }

    /// <summary>Returns the middle between two camera positions, moved towards the land that is visible from there.</summary>
    Vector2 PickPositionNearLand(Vector2 min, Vector2 max, float height, Vector2 viewSize)
    {
        var middle = (min + max) / 2;
        var lookAt = middle + new Vector2(0, height * MathF.Tan(Tilt / Maths.DegreesPerRadian));
        var toLand = (FindCentreOfLand?.Invoke(lookAt, viewSize) ?? lookAt) - lookAt;
        var room = Vector2.Min((max - min) / 2 * MaxShiftTowardsLand, viewSize * MaxShiftOnScreen);
        return middle + Vector2.Clamp(toLand, -room, room);
    }

    /// <summary>
    /// Returns how far north of the camera a place on the map is that appears at this height on the canvas, as a multiple of the
    /// camera's height.
    /// </summary>
    static float GetDistanceNorth(float canvasY)
    {
        var slope =
            (2 * canvasY / Camera.CanvasSize.Y - 1)
            * MathF.Tan(FieldOfView / 2 / Maths.DegreesPerRadian);
        return MathF.Tan(Tilt / Maths.DegreesPerRadian + MathF.Atan(slope));
    }

    /// <summary>Returns the area of a country, or the area around its centre if the whole country is too large.</summary>
    static Bounds GetFramedPart(MapCountry country)
    {
        var land = country.Shape.Bounds;
        land = new(land.Min, land.Max with { Y = Math.Min(land.Max.Y, FarNorth) });
        var aspect = FullWidthElement.WindowWidth / Camera.CanvasSize.Y;
        var half = Vector2.Min(land.Size, new(MaxFramedSize * Math.Max(1, aspect))) / 2;
        var centre = Vector2.Clamp(country.GetCenterPosition(), land.Min + half, land.Max - half);
        return new(centre - half, centre + half);
    }

    /// <summary>Lets the player zoom out until the whole world is visible.</summary>
    public void SetIncreasedCameraMaxZoom() =>
        SetViewLimits(IncreasedMaxHeight, IncreasedFarClipDistance);

    /// <summary>Resets how far the player can zoom out.</summary>
    public void ResetBoundaries() => SetViewLimits(DefaultMaxHeight, DefaultFarClipDistance);

    public async Task ZoomOutToOverview()
    {
        SetIncreasedCameraMaxZoom();
        _positionBeforeOverview = Position;
        var world = CountryShape.World;
        await FlySmoothlyTo(
            Above(world.Centre, Math.Min(GetCameraHeightToFit(world.Size), IncreasedMaxHeight)),
            OverviewSeconds
        );
    }

    public Task ZoomBackIn() => FlySmoothlyTo(_positionBeforeOverview, OverviewSeconds);

    /// <summary>Flies to where all these countries are visible.</summary>
    public Task FlyToCountries(
        IReadOnlyList<MapCountry> countries,
        float seconds = OverviewSeconds
    ) => FlySmoothlyTo(GetPositionToShow(countries), seconds);

    /// <summary>Flies to a country, up to a height from which the player sees all of it, or most of a very large one.</summary>
    public Task FlyToFit(MapCountry country, float seconds)
    {
        var height = GetCameraHeightToFit(
            country.Shape.Bounds.Size + new Vector2(CelebrationMargin)
        );
        return FlySmoothlyTo(
            Above(country.GetCenterPosition(), Math.Clamp(height, CloseZoomHeight, FarZoomHeight)),
            seconds
        );
    }

    /// <summary>
    /// Lowers <see cref="WorldCameraZoomLevels.Mid"/> if the player's current country is small, because the character would hide
    /// the country from the usual height. Null restores that height.
    /// </summary>
    public void AdaptMidZoomTo(MapCountry? current) =>
        _midZoomFactor = current is null
            ? 1
            : Math.Clamp(
                current.Shape.MainlandBounds.Size.Length() / VisibleDiagonal,
                MinMidZoomFactor,
                1
            );

    public void PlayShakeAnimation()
    {
        Tweens.KillById(this, complete: true);
        this.Shake(new(0.3f * Height / 100, 0.3f * Height / 100, 0), 0.4f).WithId(this);
    }

    protected override void OnEnabled() => ResetBoundaries();

    protected override void OnUpdate()
    {
        MapInput.AllowsPanAndZoom = _isTouchEnabled && !IsAnimating;
        MapInput.IsTappable = IsMobileTouchEnabled;
        MapStyle.ScaleToCameraHeight(Height);
    }

    float GetHeight(WorldCameraZoomLevels? zoomLevel) =>
        zoomLevel switch
        {
            WorldCameraZoomLevels.Close => CloseZoomHeight,
            WorldCameraZoomLevels.Mid => MidZoomHeight * _midZoomFactor,
            WorldCameraZoomLevels.Far => FarZoomHeight,
            _ => Height,
        };

    /// <summary>Returns the camera position from which a place appears in the middle of the screen.</summary>
    static Vector3 Above(Vector2 place, float height) =>
        new(place.X, place.Y - height * MathF.Tan(Tilt / Maths.DegreesPerRadian), -height);

    /// <summary>Returns the camera height from which a map area of this size fits into the window.</summary>
    static float GetCameraHeightToFit(Vector2 mapSize)
    {
        var aspect = FullWidthElement.WindowWidth / Camera.CanvasSize.Y;
        var half = Math.Max(mapSize.X / aspect, mapSize.Y) / 2;
        return half / MathF.Tan(FieldOfView / 2 / Maths.DegreesPerRadian);
    }

    void SetViewLimits(float maxHeight, float farClipDistance)
    {
        MapInput.CameraHeightRange = (Math.Min(CloseZoomHeight, NearHeight), maxHeight);
        Camera.FarClipDistance = farClipDistance;
    }

    async Task FlySmoothlyTo(Vector3 position, float seconds)
    {
        Tweens.KillById(this);
        await (_flight = StartFlight(position, seconds, Ease.InOutQuad));
    }

    ValueTween<Vector3> StartFlight(Vector3 position, float seconds, Ease ease) =>
        this.MoveTo(position, seconds, ease).WithId(this);
}
