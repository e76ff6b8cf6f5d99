using Tolva2.Match;

namespace Tolva2.Powers;

/// <summary>Something that takes health from characters bit by bit, such as a power.</summary>
public interface ICharacterHealthListener
{
    /// <summary>
    /// Called when a character has no health left. If several listeners hurt it, only the one that started last is called, and
    /// gets the kill.
    /// </summary>
    void OnHealthDepleted(PlayerBase player);
}
