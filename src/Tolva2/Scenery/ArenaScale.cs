namespace Tolva2.Scenery;

/// <summary>How large the arena is drawn.</summary>
public static class ArenaScale
{
    /// <summary>Units of the canvas for one unit of the world, when the camera is as near as it usually is.</summary>
    public const float CanvasUnitsPerWorldUnit = 48;
}
