namespace Tolva2.Configuration;

/// <summary>The player's settings. A setting that has never been saved has its default from the configuration.</summary>
public sealed class SettingsDataModel : AbstractDataModel<SettingsDataModel>
{
    protected override string KeyPrefix => "Settings";

    public bool IsVibrationActive
    {
        get => GetBool("Vibration", VibratesByDefault);
        set => SetBool("Vibration", value);
    }

    public bool IsSoundActive
    {
        get => GetBool("Sound", AudioDefaults.SoundsEnabledByDefault);
        set => SetBool("Sound", value);
    }

    public bool IsMusicActive
    {
        get => GetBool("Music", AudioDefaults.MusicEnabledByDefault);
        set => SetBool("Music", value);
    }

    public float SoundVolume
    {
        get => GetFloat("SoundVolume", AudioDefaults.SoundsEnabledByDefault ? 1 : 0);
        set => SetFloat("SoundVolume", value);
    }

    public float MusicVolume
    {
        get => GetFloat("MusicVolume", AudioDefaults.MusicEnabledByDefault ? 1 : 0);
        set => SetFloat("MusicVolume", value);
    }

    public bool IsMinimapOnRight
    {
        get => GetBool("Minimap");
        set => SetBool("Minimap", value);
    }

    static AudioDefaultsConfig AudioDefaults => FeatureManager.Configuration.AudioDefaults.Config;

    static bool VibratesByDefault =>
        FeatureManager.Configuration.Haptics is not { IsEnabled: true } haptics
        || haptics.Config.AndroidEnabledByDefault;
}
