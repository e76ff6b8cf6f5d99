namespace Tolva2.Audio;

/// <summary>The loop of the music to which <see cref="AudioManager.SwitchMusic"/> fades.</summary>
public enum MusicType
{
    /// <summary>Whichever loop is not heard at the moment.</summary>
    None = 0,
    Ambient = 1,
    Music = 2,
}
