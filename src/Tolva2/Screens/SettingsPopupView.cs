using Tolva2.Ui;

namespace Tolva2.Screens;

/// <summary>The first layout of the settings, for testers: music and sounds are only on or off.</summary>
public sealed class SettingsPopupView : SettingsPopupViewV2
{
    ToggleSwitch _music = null!;
    ToggleSwitch _sounds = null!;

    protected override Element DefaultFocus => _music;

    private protected override (Element Music, Element Sounds) BuildVolumeControls(UiKit kit) =>
        (
            _music = kit.ToggleSwitch("SwitchMusic", false, OnMusicChanged),
            _sounds = kit.ToggleSwitch("SwitchSounds", false, OnSoundsChanged)
        );

    private protected override void ShowVolumes(SettingsDataModel model)
    {
        _music.Show(model.IsMusicActive);
        _sounds.Show(model.IsSoundActive);
    }

    /// <summary>The volume stays as it was, unless that was silence.</summary>
    void OnMusicChanged(bool isOn)
    {
        _settings.Get().SetMusic(isOn);
        if (isOn && _settings.Get().Model.MusicVolume == 0)
            _settings.Get().SetMusicVolume(1);
        TrackSwitchClick("music_button", isOn);
    }

    void OnSoundsChanged(bool isOn)
    {
        _settings.Get().SetSound(isOn);
        if (isOn && _settings.Get().Model.SoundVolume == 0)
            _settings.Get().SetSoundVolume(1);
        TrackSwitchClick("sound_button", isOn);
    }
}
