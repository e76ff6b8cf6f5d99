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

    /// <summary>Smallest size of the map area that <see cref="FocusCameraOnPoints"/> shows, without padding.</summary>
    const float MinFrameSize = 10;

    /// <summary>
    /// Smallest and largest padding around countries that the camera should show, in world units. Small countries get less, or they
    /// would look tiny in a large sea.
    /// </summary>
    static readonly (float Min, float Max) FramePadding = (32, 70);

    /// <summary>Fraction of the screen's height that is free for countries, below the text at the top.</summary>
    const float FreeHeight = 0.62f;

    /// <summary>Width and height that <see cref="FlyToFit"/> adds to a country, so that its celebration has room.</summary>
    const float CelebrationMargin = 70;

    const float FarZoomHeight = 700;

    /// <summary>Camera height down to which the player can zoom in, even if the game itself stays higher.</summary>
    const float MinHeight = 85;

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

    float _midZoomFactor = 1;
    Vector3 _positionBeforeOverview;
    Tween? _flight;

    /// <summary>The last flight that SetLookAt started. While it lasts, new calls of SetLookAt are ignored.</summary>
    Tween? _lookAtFlight;
    bool _isTouchEnabled = true;
    bool _isTapAllowed;

    public required Camera Camera { get; init; }

    public required WorldMapInputController MapInput { get; init; }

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
        var centres = Bounds.Of([.. countries.Select(country => country.GetCenterPosition())]);
        var width = countries.Average(country => country.Shape.Bounds.Size.X);
        var padding = Math.Clamp(width, FramePadding.Min, FramePadding.Max);
        var size = Vector2.Max(centres.Size, new(MinFrameSize)) + new Vector2(padding);
        size.Y /= FreeHeight;
        Tweens.KillById(this);
        Position = Above(centres.Centre, Math.Max(GetCameraHeightToFit(size), CloseZoomHeight));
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
            : Math.Min(current.Shape.MainlandBounds.Size.Length() / VisibleDiagonal, 1);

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

    float GetHeight(WorldCameraZoomLevels? zoomLevel) =>
        zoomLevel switch
        {
            WorldCameraZoomLevels.Close => CloseZoomHeight,
            WorldCameraZoomLevels.Mid => Math.Max(MidZoomHeight * _midZoomFactor, CloseZoomHeight),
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
        MapInput.CameraHeightRange = (MinHeight, maxHeight);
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
