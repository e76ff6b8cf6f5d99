namespace Tolva2.Powers;

/// <summary>Charges the powers of a character, for example with time or with orbs that the character collects.</summary>
public interface IPowersCharger : IDisposable
{
    /// <summary>How much faster than normal the powers charge: 2 means twice as fast.</summary>
    float Multiplier { get; set; }

    /// <summary>Called in every frame while the match is running.</summary>
    void Update();

    /// <summary>Sets the charge back to 0. Called when the powers have been activated.</summary>
    void Reset();
}
