using Tolva2.Match;

namespace Tolva2.Presentation;

/// <summary>Zooms the camera out for a moment when the player kills an opponent.</summary>
public sealed class KillZoomEffect : IService
{
    const float ZoomOutFactor = 1.15f;
    const float PunchSeconds = 0.25f;
    const float SettleSeconds = 1;

    readonly CachedService<CameraZoom> _zoom = new();
    readonly CachedService<MainCameraController> _camera = new();

    Sequence? _running;

    public void Play()
    {
        var zoom = _zoom.Get();
        if (zoom.IsCameraZooming)
            return;
        var camera = _camera.Get().Camera;
        _running?.Kill(complete: true);
        // Stops a zoom that follows the growth of the player's land. AdaptCamera makes up for it at the end.
        Tweens.Kill(camera);
        zoom.IsCameraDoingKillZoomEffect = true;
        var size = camera.Size;
        _running = Tweens
            .Sequence()
            .Append(ZoomTo(camera, size * ZoomOutFactor, PunchSeconds).Ease(Ease.OutQuad))
            .Append(ZoomTo(camera, size, SettleSeconds).Ease(Ease.Linear))
            .WithTarget(camera)
            .OnComplete(() =>
            {
                camera.Size = size;
                zoom.IsCameraDoingKillZoomEffect = false;
                zoom.AdaptCamera();
            });
    }

    static ValueTween<float> ZoomTo(Camera camera, float size, float seconds) =>
        Tweens.To(() => camera.Size, value => camera.Size = value, size, seconds);
}
