namespace Tolva2.Presentation;

/// <summary>Plays sounds and music as the settings say.</summary>
[StandIn("sound and music")]
public sealed class AudioManager : IService
{
    public void Play(string soundName) { }

    /// <summary>Follows the setting, as do the others here.</summary>
    public void SetSound() { }

    public void SetMusic() { }

    public void SetSoundVolume() { }

    public void SetMusicVolume() { }

    public void OnServiceInitialize() { }
}
