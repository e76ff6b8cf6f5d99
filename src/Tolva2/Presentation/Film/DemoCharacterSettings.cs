using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>
/// Settings for a character in an <see cref="ArenaDemo"/>. All characters reach the end of their paths at the same time. A
/// character with a single point stands still.
/// </summary>
public sealed record DemoCharacterSettings(Colour Colour, params Vector2[] PathPoints)
{
    public static readonly Colour EnemyColour = "#FF5B6E";

    /// <summary>The player, who leaves their land, runs in a loop, and wins land by coming back.</summary>
    public static readonly DemoCharacterSettings LoopRunner = MakePlayer(
        new(-3.6f, 0),
        new(-1.5f, 1.6f),
        new(1.6f, 1.8f),
        new(4.2f, 0.4f),
        new(2.4f, -1.5f),
        new(-0.6f, -1.3f),
        new(-3, -0.2f)
    );

    /// <summary>Whether the character shows the player, and therefore wears the player's current skin.</summary>
    public bool IsPlayer { get; init; }

    /// <summary>Skin to wear, or null for the default: the current skin for the player, a plain cube for opponents.</summary>
    public SkinModel? Skin { get; init; }

    /// <summary>How much larger than in a match the character is. Its trail is as wide as usual.</summary>
    public float BodyScale { get; init; } = 1;

    /// <summary>Radius of the character's land at the start, in world units.</summary>
    public float StartLandRadius { get; init; } = 1.4f;

    /// <summary>How much wider than high the land is at the start. 1 for a circle.</summary>
    public float StartLandStretch { get; init; } = 1;

    /// <summary>Whether the character is killed at the end of its path.</summary>
    public bool DiesAtEnd { get; init; }

    public bool IsShielded { get; init; }

    public bool IsCrowned { get; init; }

    /// <summary>Whether a colour pump (a building that paints land) stands beside the character.</summary>
    public bool HasColourPump { get; init; }

    /// <summary>Whether a line on the land shows how small the land at the start of a match usually is.</summary>
    public bool MarksUsualStart { get; init; }

    public static DemoCharacterSettings MakePlayer(params Vector2[] pathPoints) =>
        new(Palette.PlayerBlue, pathPoints) { IsPlayer = true };
}
