namespace Tolva2.Skins;

/// <summary>A low round stage, as wide as two characters; its top lies where a character stands.</summary>
static class Pedestal
{
    const int PointsInRing = 72;

    /// <summary>Radius and height of its edges from the top to the foot, in units of the pictures.</summary>
    static readonly (float Radius, float Height)[] Steps =
    [
        (0, 0),
        (50, 0),
        (54, 0.6f),
        (56, 2.5f),
        (56, 8),
        (56, 9.5f),
        (61, 9.8f),
        (63.5f, 11),
        (64, 13),
        (64, 20),
        (62, 22),
        (0, 22),
    ];

    public static readonly Mesh Mesh = Make();

    static Mesh Make()
    {
        var clay = new ClayMesh();
        clay.AddRings([.. Steps.Select(step => Ring(step.Radius, step.Height))], Colour.White);
        return clay.ToMesh();
    }

    static Vector3[] Ring(float radius, float height)
    {
        var ring = new Vector3[PointsInRing];
        for (var i = 0; i < ring.Length; i++)
        {
            var around = Maths.Direction(i * 360f / PointsInRing) * radius;
            ring[i] = new(
                50 + around.X,
                ClayCube.Middle.Y + ClayCube.HalfSize.Y + height,
                around.Y
            );
        }
        return ring;
    }
}
