namespace Tolva2.Scenery;

public static class ArenaScale
{
    /// <summary>Canvas units per world unit at the normal zoom of the match camera.</summary>
    public const float CanvasUnitsPerWorldUnit = 48;
}
