namespace Tolva2.Engine;

/// <summary>Collider in the form of a circle, whose size is multiplied by the scale of its object.</summary>
public sealed class CircleCollider : Collider
{
    public float Radius
    {
        get;
        set
        {
            field = value;
            InvalidateEdges();
        }
    } = 0.5f;

    private protected override void BuildWorldEdges(EdgeSet edges, in Matrix4x4 toWorld)
    {
        var centre = toWorld.Translation.XY();
        edges.Add(centre, centre);
        EdgeRadius = Radius * new Vector2(toWorld.M11, toWorld.M12).Length();
    }
}
