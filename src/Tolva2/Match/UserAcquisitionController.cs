using Tolva2.Debugging;
using Tolva2.Screens;
using Tolva2.Ui;

namespace Tolva2.Match;

/// <summary>Debug menu for recording videos of a match: zoom, speed, and an option to hide the interface.</summary>
public sealed class UserAcquisitionController : IService, IDebuggable, IDisposable
{
    const float DefaultSizePercent = 100;

    readonly CachedService<GameplayController> _match = new();

    float _cameraSizeMultiplier = DefaultSizePercent;
    float _playerSpeedMultiplier = 1;
    bool _isHidden;

    /// <summary>Zoom of the match camera in percent. At 200, everything looks twice as large.</summary>
    public static float CameraSizeMultiplier =>
        ServiceController.TryGet<UserAcquisitionController>()?._cameraSizeMultiplier
        ?? DefaultSizePercent;

    public static float PlayerSpeedMultiplier =>
        ServiceController.TryGet<UserAcquisitionController>()?._playerSpeedMultiplier ?? 1;

    public void OnServiceInitialize() =>
        ServiceController.Get<TolvaDebugger>().Add(this, "Capture", order: 2);

    public void Dispose() => ServiceController.TryGet<TolvaDebugger>()?.Remove(this);

    public void DrawDebuggerMenu(FieldGroup group)
    {
        group.FloatField("Camera Size %", _cameraSizeMultiplier, SetCameraMultiplier);
        group.FloatField("Player Speed", _playerSpeedMultiplier, SetPlayerSpeed);
        group.ToggleField("Hide Interface", _isHidden, UAHideGamePlayUI);
    }

    public void SetCameraMultiplier(float multiplier)
    {
        _cameraSizeMultiplier = multiplier;
        ServiceController.Get<CameraZoom>().AdaptCamera();
    }

    public void SetPlayerSpeed(float multiplier)
    {
        _playerSpeedMultiplier = multiplier;
        _match.Get().MainPlayer?.SpeedModel.BaseLinearSpeedMultiplier = multiplier;
    }

    public void UAHideGamePlayUI(bool hide)
    {
        _isHidden = hide;
        ServiceController
            .Get<UIController>()
            .GetScreenSync<GameScreenView>()
            ?.UAHideGamePlayUI(hide);
    }
}
