using Tolva2.Skins;

namespace Tolva2.Presentation;

/// <summary>
/// Somebody in a film, who leaves its land along these places and ends there as the others do. With a single place it stands
/// still.
/// </summary>
public sealed record FilmRunner(Colour Colour, params Vector2[] Way)
{
    /// <summary>Instead of a plain cube in the colour.</summary>
    public SkinModel? Skin { get; init; }

    /// <summary>Half as wide as its land at the start.</summary>
    public float Land { get; init; } = 1.4f;

    /// <summary>At the end of the way somebody crosses its trail.</summary>
    public bool IsCaught { get; init; }

    public bool IsShielded { get; init; }
}
