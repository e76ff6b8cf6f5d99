using Tolva2.Ui;

namespace Tolva2.Screens;

/// <summary>Older layout of the settings for testers. It has switches for music and sounds instead of volume sliders.</summary>
public sealed class SettingsPopupView : SettingsPopupViewV2
{
    readonly ToggleSwitch _music;
    readonly ToggleSwitch _sounds;

    public SettingsPopupView()
    {
        var kit = new UiKit();
        _music = kit.ToggleSwitch("SwitchMusic", false, OnMusicChanged);
        _sounds = kit.ToggleSwitch("SwitchSounds", false, OnSoundsChanged);
        ReplaceSlider(Music, _music);
        ReplaceSlider(Sounds, _sounds);
    }

    protected override Element DefaultFocus => _music;

    private protected override void ShowVolumes(SettingsDataModel model)
    {
        _music.Show(model.IsMusicActive);
        _sounds.Show(model.IsSoundActive);
    }

    /// <summary>Shows a switch in the row of a slider, instead of the slider.</summary>
    static void ReplaceSlider(Slider slider, ToggleSwitch toggle)
    {
        slider.Object.IsActive = false;
        slider.ParentElement!.Add(toggle);
    }

    /// <summary>Turns the music on or off. If the volume is 0, turning it on also sets full volume.</summary>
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
