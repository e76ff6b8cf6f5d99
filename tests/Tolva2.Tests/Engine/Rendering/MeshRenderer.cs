namespace Tolva2.Tests.Engine;

/// <summary>Draws a mesh at the position of its object. Several renderers can share a mesh.</summary>
public sealed class MeshRenderer : Visual
{
    static readonly Vector3[] UnitCubeCorners =
    [
        new(0, 0, 0),
        new(1, 0, 0),
        new(0, 1, 0),
        new(1, 1, 0),
        new(0, 0, 1),
        new(1, 0, 1),
        new(0, 1, 1),
        new(1, 1, 1),
    ];

    public Mesh? Mesh { get; set; }

    public Texture? Texture { get; set; }

    public override Bounds Bounds
    {
        get
        {
            if (Mesh is not { Vertices.Length: > 0 } mesh)
                return Bounds.Empty;
            var (min, max) = mesh.Bounds;
            var bounds = Bounds.Empty;
            foreach (var corner in UnitCubeCorners)
                bounds = bounds.With(Object.LocalToWorld(min + (max - min) * corner).XY());
            return bounds;
        }
    }

    protected internal override void Draw(DrawList list)
    {
        if (Mesh is not null)
            list.Add(Mesh, Object.ToWorldMatrix, Tint, Texture);
    }
}
