namespace Tolva2.Audio;

/// <summary>Saves what the player changes in the settings, and applies it.</summary>
public sealed class SettingsController : IService
{
    public SettingsDataModel Model => SettingsDataModel.Instance;

    /// <summary>Raised when the player has chosen on which side of the screen the minimap is.</summary>
    public event Action? MinimapCornerChanged;

    static AudioManager Audio => ServiceController.Get<AudioManager>();

    public void OnServiceInitialize()
    {
        ApplyVibrationSetting();
        // Saves these settings, so that the player keeps them even if a later version has other defaults.
        SetSound(Model.IsSoundActive);
        SetMusic(Model.IsMusicActive);
    }

    public void SetVibration(bool value)
    {
        Model.IsVibrationActive = value;
        ApplyVibrationSetting();
    }

    public void SetSound(bool value)
    {
        Model.IsSoundActive = value;
        Audio.SetSound();
    }

    public void SetMusic(bool value)
    {
        Model.IsMusicActive = value;
        Audio.SetMusic();
    }

    /// <summary>Sets the volume from 0 to 1. A volume of 0 turns sounds off, any other turns them on.</summary>
    public void SetSoundVolume(float value)
    {
        Model.SoundVolume = value;
        Audio.SetSoundVolume();
        if (Model.IsSoundActive != value > 0)
            SetSound(value > 0);
    }

    /// <summary>Sets the volume from 0 to 1. A volume of 0 turns music off, any other turns it on.</summary>
    public void SetMusicVolume(float value)
    {
        Model.MusicVolume = value;
        Audio.SetMusicVolume();
        if (Model.IsMusicActive != value > 0)
            SetMusic(value > 0);
    }

    public void SetMinimapPosition(bool onRight)
    {
        Model.IsMinimapOnRight = onRight;
        Safely.Raise(MinimapCornerChanged);
    }

    void ApplyVibrationSetting() =>
        ServiceController.Get<HapticController>().SetEnabled(Model.IsVibrationActive);
}
