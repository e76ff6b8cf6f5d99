using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>
/// Somebody in a film, who leaves its land along these places and ends there as the others do. With a single place it stands
/// still.
/// </summary>
public sealed record DemoCharacterSettings(Colour Colour, params Vector2[] PathPoints)
{
    /// <summary>The colour of who is against the player.</summary>
    public static readonly Colour EnemyColour = "#FF5B6E";

    /// <summary>It wears what the player wears.</summary>
    public bool IsPlayer { get; init; }

    /// <summary>Only the player has one; the others are plain cubes in their colour.</summary>
    public SkinModel? Skin { get; init; }

    /// <summary>Half as wide as its land at the start.</summary>
    public float StartLandRadius { get; init; } = 1.4f;

    /// <summary>At the end of the way somebody crosses its trail.</summary>
    public bool DiesAtEnd { get; init; }

    public bool IsShielded { get; init; }

    public bool IsCrowned { get; init; }

    /// <summary>A paint tower stands beside it.</summary>
    public bool HasColourPump { get; init; }

    public static DemoCharacterSettings MakePlayer(params Vector2[] pathPoints) =>
        new(Palette.PlayerBlue, pathPoints) { IsPlayer = true };
}
