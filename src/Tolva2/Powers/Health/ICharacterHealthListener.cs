using Tolva2.Match;

namespace Tolva2.Powers;

/// <summary>Something that hurts characters little by little.</summary>
public interface ICharacterHealthListener
{
    /// <summary>No health is left, and this was the last to get hold of the character: the kill is its own.</summary>
    void OnHealthDepleted(PlayerBase player);
}
