namespace Tolva2.Match;

/// <summary>Zoom of the match camera, in all game modes.</summary>
[UnusedInGame(nameof(OnCameraZoomChanged), Reason = "other code reads the zoom when it needs it")]
public sealed class CameraZoom : Component, IService
{
    /// <summary>Larger than <see cref="DefaultMaxSize"/>, so that a match starts with a wide view and then zooms in.</summary>
    const float DefaultMinSize = 30;
    const float DefaultMaxSize = 20;
    const float EagleEyeFactor = 1.5f;
    const float ZoomSeconds = 0.5f;

    readonly CachedService<MainCameraController> _mainCamera = new();

    float _minSize = DefaultMinSize;
    float _maxSize = DefaultMaxSize;
    float? _visionEnhancement;
    bool _isEagleView;
    Coroutine? _eagleViewEnd;
    Tween? _zoom;

    public event Action<float>? OnCameraZoomChanged;

    /// <summary>Whether the camera shows a kill in close-up. <see cref="AdaptCamera"/> does nothing meanwhile.</summary>
    public bool IsCameraDoingKillZoomEffect { get; set; }

    public bool IsCameraZooming { get; private set; }

    /// <summary>Added to the <see cref="Camera.Size"/> in this match, so that the player sees more.</summary>
    public float CameraSizeOffset { get; set; }

    PlayerBase? MainPlayer => IGameModeController.Current?.MainPlayer;

    /// <summary>Prepares the camera for a new match.</summary>
    /// <param name="startsAtMinSize">
    /// Whether the camera starts at <see cref="CameraSettings.MinSize"/>. The caller must then call <see cref="AdaptCamera"/>.
    /// </param>
    public void ResetForMatch(bool startsAtMinSize = true)
    {
        CameraSizeOffset = 0;
        var settings = CameraBehaviour.GetCameraSettings();
        _minSize = settings?.MinSize ?? DefaultMinSize;
        _maxSize = settings?.MaxSize ?? DefaultMaxSize;
        var main = _mainCamera.Get();
        main.Enable();
        main.Camera.Size = startsAtMinSize ? _minSize : _maxSize;
        main.FollowTarget.Enabled = true;
    }

    public void AdaptCamera(float duration = ZoomSeconds, Ease ease = Ease.OutQuad)
    {
        if (MainPlayer is not { } player || IsCameraDoingKillZoomEffect)
            return;
        var camera = _mainCamera.Get().Camera;
        var size = GetCameraSize(player.ZonePercent);
        _zoom?.Kill();
        _zoom = Tweens
            .FromTo(camera.Size, size, duration, value => camera.Size = value)
            .Ease(ease)
            .WithTarget(camera);
        Safely.Raise(OnCameraZoomChanged, size);
    }

    /// <summary>Zooms out by a factor within <paramref name="duration"/> seconds. Null returns to the normal zoom.</summary>
    public void EnhanceVision(float? factor, float duration)
    {
        _visionEnhancement = factor;
        AdaptCamera(duration, factor is null ? Ease.InCubic : Ease.OutCubic);
    }

    /// <summary>
    /// Zooms far out for some seconds. A second call during that time keeps this view until <see cref="EndEagleEye"/> is called.
    /// </summary>
    public void TriggerEagleView(int seconds)
    {
        if (_isEagleView)
        {
            _eagleViewEnd?.Stop();
            return;
        }
        if (MainPlayer is null)
            return;
        _isEagleView = IsCameraZooming = true;
        AdaptCamera();
        _eagleViewEnd = StartRoutine(EndEagleViewAfter(seconds));
        DelayedCall.After(
            ZoomSeconds,
            () => IsCameraZooming = false,
            TimeSource.Unscaled,
            owner: this
        );
    }

    public void EndEagleEye()
    {
        _eagleViewEnd?.Stop();
        _isEagleView = false;
    }

    float GetCameraSize(float landPercent)
    {
        if (_isEagleView)
            return _maxSize * EagleEyeFactor;
        if (_visionEnhancement is { } factor)
            return _maxSize * factor;
        var size = CameraSizeOffset + MathF.Min(_maxSize, _minSize + landPercent / 100 * _maxSize);
        if (UserAcquisitionController.CameraSizeMultiplier is not 0 and var zoom)
            size *= 100 / zoom;
        return MathF.Floor(size) + 0.01f;
    }

    IEnumerator<Wait> EndEagleViewAfter(int seconds)
    {
        yield return Wait.Seconds(seconds);
        if (MainPlayer is not null)
            _isEagleView = false;
    }
}
