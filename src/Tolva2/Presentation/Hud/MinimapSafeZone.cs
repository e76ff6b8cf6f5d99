namespace Tolva2.Presentation;

/// <summary>
/// Makes the minimap show the shrinking circle in which characters are safe from lava. Add this component to the player's
/// character. The circle appears once it is smaller than the arena.
/// </summary>
public sealed class MinimapSafeZone : Component
{
    public required Colour BorderColour { get; init; }

    public Vector2 Centre { get; set; }

    public float Radius { get; set; } = float.MaxValue;
}
