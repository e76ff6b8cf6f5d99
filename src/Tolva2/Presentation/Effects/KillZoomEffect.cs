using Tolva2.Match;

namespace Tolva2.Presentation;

/// <summary>Shakes the camera and zooms it out for a moment when the player kills an opponent.</summary>
public sealed class KillZoomEffect : IService
{
    const float ZoomOutFactor = 1.15f;
    const float PunchSeconds = 0.25f;
    const float SettleSeconds = 1;

    const float ShakeSeconds = 0.3f;
    const int ShakeSwings = 3;

    /// <summary>How far the camera moves to the side and up when it shakes, in world units.</summary>
    static readonly Vector3 ShakeDistance = new(0.25f, 0.45f, 0);

    readonly CachedService<CameraZoom> _zoom = new();
    readonly CachedService<MainCameraController> _camera = new();

    Sequence? _running;
    Tween? _shaking;

    public void Play()
    {
        Shake(_camera.Get().FollowTarget);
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

    void Shake(FollowTarget follower)
    {
        // Moves the camera back first, because the next shake starts at its normal place.
        _shaking?.Kill(complete: true);
        var offset = follower.Offset;
        _shaking = Tweens
            .FromTo(1, 0, ShakeSeconds, left =>
                follower.Offset =
                    offset + ShakeDistance * left * MathF.Sin(left * ShakeSwings * MathF.Tau)
            )
            .Ease(Ease.Linear)
            .WithTarget(follower);
    }

    static ValueTween<float> ZoomTo(Camera camera, float size, float seconds) =>
        Tweens.To(() => camera.Size, value => camera.Size = value, size, seconds);
}
