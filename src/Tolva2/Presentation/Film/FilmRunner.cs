using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>
/// Somebody in a film, who leaves its land along these places and ends there as the others do. With a single place it stands
/// still.
/// </summary>
public sealed record FilmRunner(Colour Colour, params Vector2[] Way)
{
    /// <summary>The colour of who is against the player.</summary>
    public static readonly Colour Rival = "#FF5B6E";

    /// <summary>It wears what the player wears.</summary>
    public bool IsPlayer { get; init; }

    /// <summary>Only the player has one; the others are plain cubes in their colour.</summary>
    public SkinModel? Skin { get; init; }

    /// <summary>Half as wide as its land at the start.</summary>
    public float Land { get; init; } = 1.4f;

    /// <summary>At the end of the way somebody crosses its trail.</summary>
    public bool IsCaught { get; init; }

    public bool IsShielded { get; init; }

    public bool IsCrowned { get; init; }

    /// <summary>A paint tower stands beside it.</summary>
    public bool HasPump { get; init; }

    public static FilmRunner You(params Vector2[] way) =>
        new(Palette.PlayerBlue, way) { IsPlayer = true };
}
