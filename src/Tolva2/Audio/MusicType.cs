namespace Tolva2.Audio;

/// <summary>Which loop of the music shall be heard.</summary>
public enum MusicType
{
    /// <summary>The other one.</summary>
    None = 0,
    Ambient = 1,
    Music = 2,
}
