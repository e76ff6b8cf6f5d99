namespace Tolva2.Powers;

/// <summary>What a character has to do until its powers are ready.</summary>
public interface IPowersCharger : IDisposable
{
    /// <summary>So many times as fast as at first.</summary>
    float Multiplier { get; set; }

    void Initialize(CharacterController character);

    /// <summary>Called in each frame of a match.</summary>
    void Update();

    /// <summary>The powers were released.</summary>
    void Reset();
}
