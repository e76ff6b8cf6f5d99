using Tolva2.Match;

namespace Tolva2.Presentation;

/// <summary>What a radar of the player has found; the small map shows it as long as this is there.</summary>
public sealed class MinimapRadar : Component
{
    /// <summary>In arena units.</summary>
    public required float Radius { get; init; }

    public required IReadOnlyList<Spawnable> FoundObjects { get; init; }
}
