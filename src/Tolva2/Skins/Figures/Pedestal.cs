namespace Tolva2.Skins;

/// <summary>A low round stage, a little wider than a character; its top lies where a character stands.</summary>
static class Pedestal
{
    const int PointsInRing = 72;

    /// <summary>What is seen of it below a character, from the lower left corner of the pictures.</summary>
    public static readonly Rect VisibleArea = new(-4, -16, 108, 24);

    /// <summary>Radius and height of its edges from the top to the foot, in units of the pictures.</summary>
    static readonly (float Radius, float Height)[] Steps =
    [
        (0, 0),
        (30, 0),
        (42, 0),
        (46, 0.3f),
        (47.5f, 1.6f),
        (47.5f, 7),
        (47.5f, 8.2f),
        (51, 8.4f),
        (53.5f, 9.6f),
        (54, 11),
        (54, 16),
        (52, 18),
        (0, 18),
    ];

    /// <summary>Darker where somebody stands.</summary>
    static readonly Colour[] Shades = ["#93A0C2", "#A3AFCC", Colour.White];

    public static readonly Mesh Mesh = MakeMesh();

    static Mesh MakeMesh()
    {
        var clay = new SkinMeshBuilder();
        clay.AddClosedSurface(
            [.. Steps.Select(step => MakeRing(step.Radius, step.Height))],
            Shades
        );
        return clay.ToMesh();
    }

    static Vector3[] MakeRing(float radius, float height)
    {
        var ring = new Vector3[PointsInRing];
        for (var i = 0; i < ring.Length; i++)
        {
            var around = Maths.Direction(i * 360f / PointsInRing) * radius;
            ring[i] = new(
                50 + around.X,
                CharacterCube.Middle.Y + CharacterCube.HalfSize.Y + height,
                around.Y
            );
        }
        return ring;
    }
}
