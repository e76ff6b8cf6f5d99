namespace Tolva2.Presentation;

/// <summary>A border that closes in on the character that carries this; the minimap shows it as soon as it lies in the arena.</summary>
public sealed class MinimapSafeZone : Component
{
    public required Colour BorderColour { get; init; }

    public Vector2 Centre { get; set; }

    public float Radius { get; set; } = float.MaxValue;
}
