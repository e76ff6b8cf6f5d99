using Tolva2.Match;

namespace Tolva2.Presentation;

/// <summary>
/// Makes the minimap show the range of a radar power and the objects that it has found. Add this component to the player's
/// character.
/// </summary>
public sealed class MinimapRadar : Component
{
    /// <summary>Range of the radar in world units.</summary>
    public required float Radius { get; init; }

    public required IReadOnlyList<Spawnable> FoundObjects { get; init; }
}
