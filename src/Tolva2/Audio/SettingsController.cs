namespace Tolva2.Audio;

/// <summary>Stores what the player chooses in the settings, and has it followed.</summary>
public sealed class SettingsController : IService
{
    public SettingsDataModel Model => SettingsDataModel.Instance;

    /// <summary>The map of a match belongs into the other corner.</summary>
    public event Action? MinimapCornerChanged;

    static AudioManager? Audio => ServiceController.TryGet<AudioManager>();

    public void OnServiceInitialize()
    {
        ApplyVibrationSetting();
        // Stored once, what was heard stays, also when the defaults change.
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
        Audio?.SetSound();
    }

    public void SetMusic(bool value)
    {
        Model.IsMusicActive = value;
        Audio?.SetMusic();
    }

    /// <summary>A volume of 0 switches the sounds off, any other on.</summary>
    public void SetSoundVolume(float value)
    {
        Model.SoundVolume = value;
        Audio?.SetSoundVolume();
        if (Model.IsSoundActive != value > 0)
            SetSound(value > 0);
    }

    public void SetMusicVolume(float value)
    {
        Model.MusicVolume = value;
        Audio?.SetMusicVolume();
        if (Model.IsMusicActive != value > 0)
            SetMusic(value > 0);
    }

    public void SetMinimapPosition(bool onRight)
    {
        Model.IsMinimapOnRight = onRight;
        Safely.Raise(MinimapCornerChanged);
    }

    void ApplyVibrationSetting() =>
        ServiceController.TryGet<HapticController>()?.SetEnabled(Model.IsVibrationActive);
}
