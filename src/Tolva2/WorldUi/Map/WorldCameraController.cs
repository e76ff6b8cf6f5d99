namespace Tolva2.WorldUi;

public enum WorldCameraZoomLevels
{
    Close = 0,
    Mid = 1,
    Far = 2,
}

/// <summary>Looks at the map from above and a little from the south, and flies where the game or the player leads it.</summary>
public sealed class WorldCameraController : Component, IService
{
    public const float Tilt = 14;
    public const float FieldOfView = 50;

    /// <summary>While the player looks around, and while everything may be seen.</summary>
    const float DefaultMaxHeight = 1100;
    const float IncreasedMaxHeight = 3000;
    const float DefaultFarClipDistance = 1500;
    const float IncreasedFarClipDistance = 4000;

    const float OverviewSeconds = 2;

    /// <summary>The smallest part of the map that a framing shows, and what it leaves free around the countries.</summary>
    const float MinFrameSize = 10;
    const float FramePadding = 70;

    /// <summary>Small countries would be lost in so much of the sea.</summary>
    const float MinFramePadding = 32;

    /// <summary>How much of the height is left for countries below the question and above the lower edge.</summary>
    const float FreeHeight = 0.62f;

    const float FarZoomHeight = 700;

    /// <summary>So near the player can always come.</summary>
    const float NearHeight = 95;

    /// <summary>How large markers are, by the height of the camera.</summary>
    static readonly Curve IndicatorScale = new(
        (190, 1.15f),
        (370, 0.9f),
        (FarZoomHeight, 0.55f),
        (DefaultMaxHeight, 0.38f)
    );

    Vector3 _positionBeforeOverview;
    Tween? _flight;

    /// <summary>The last flight that a look began. Until it ends another look counts for nothing; all other flights give way.</summary>
    Tween? _lookAtFlight;
    bool _isTouchEnabled = true;
    bool _isTapAllowed;

    public required Camera Camera { get; init; }

    /// <summary>With which the player moves the map.</summary>
    public required WorldMapInputController MapInput { get; init; }

    /// <summary>A flight is under way, and the map answers no hand.</summary>
    public bool IsAnimating => _flight is { IsOver: false };

    /// <summary>Whether taps on the map count.</summary>
    public bool IsMobileTouchEnabled => !IsAnimating && (_isTouchEnabled || _isTapAllowed);

    /// <summary>The game shows nothing from nearer.</summary>
    public required float CloseZoomHeight { get; init; }

    /// <summary>From where the player looks around.</summary>
    public required float MidZoomHeight { get; init; }

    float Height => -Position.Z;

    /// <summary>How large a marker is when the camera is so high.</summary>
    public static float GetIndicatorScale(float cameraHeight) =>
        IndicatorScale.Evaluate(cameraHeight);

    /// <summary>Lets the player move the map, or only tap on it, or neither.</summary>
    public void SetMobileTouchEnabled(bool isEnabled, bool allowTap = false) =>
        (_isTouchEnabled, _isTapAllowed) = (isEnabled, allowTap);

    /// <summary>Shows a place in the middle, at once or after a flight. While another look is under way it does nothing.</summary>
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
        var height = zoomLevel switch
        {
            WorldCameraZoomLevels.Close => CloseZoomHeight,
            WorldCameraZoomLevels.Mid => MidZoomHeight,
            WorldCameraZoomLevels.Far => FarZoomHeight,
            _ => Height,
        };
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

    /// <summary>Shows all these countries at once.</summary>
    public void FocusCameraOnPoints(IReadOnlyList<MapCountry> countries)
    {
        var centres = Bounds.Of([.. countries.Select(country => country.GetCenterPosition())]);
        var widest = countries.Max(country => country.Shape.Bounds.Size.X);
        var padding = Math.Clamp(widest, MinFramePadding, FramePadding);
        var size = Vector2.Max(centres.Size, new(MinFrameSize)) + new Vector2(padding);
        size.Y /= FreeHeight;
        Tweens.KillById(this);
        Position = Above(centres.Centre, Math.Max(GetCameraHeightToFit(size), CloseZoomHeight));
    }

    /// <summary>Lets the player see the whole world.</summary>
    public void SetIncreasedCameraMaxZoom() =>
        SetViewLimits(IncreasedMaxHeight, IncreasedFarClipDistance);

    /// <summary>Back to what one sees while looking around.</summary>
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

    /// <summary>Flies to a country until it is seen whole, or nearly so.</summary>
    public Task FlyToFit(MapCountry country, float seconds)
    {
        var height = GetCameraHeightToFit(country.Shape.Bounds.Size + new Vector2(FramePadding));
        return FlySmoothlyTo(
            Above(country.GetCenterPosition(), Math.Clamp(height, CloseZoomHeight, FarZoomHeight)),
            seconds
        );
    }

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
        MapStyle.ScaleBorders(Height);
    }

    /// <summary>Where the camera has to be to see this place in the middle.</summary>
    static Vector3 Above(Vector2 place, float height) =>
        new(place.X, place.Y - height * MathF.Tan(Tilt / Maths.DegreesPerRadian), -height);

    /// <summary>From where so much of the map fits into the window.</summary>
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
