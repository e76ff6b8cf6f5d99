namespace Tolva2.Presentation;

/// <summary>A raised rim around land, and around what was just won.</summary>
[StandIn("the rims of land")]
public sealed class RoundPaintedZoneView : Component
{
    public bool IsEnabled => false;

    public void GenerateBorder(Vector2[] points) { }

    public void GenerateCreatedMeshBorder(Vector2[] points) { }

    /// <summary>Lets the rim of the won land rise.</summary>
    public void AnimateCreatedMeshBorder() { }

    public void EndAnimateCreatedMeshBorder() { }
}
