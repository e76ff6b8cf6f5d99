namespace Tolva2.Skins;

/// <summary>3D model of a low, round pedestal. Its top touches the bottom of a character's cube.</summary>
static class Pedestal
{
    const int PointsInRing = 72;

    /// <summary>Radius of the pedestal's top, in widths of a character's cube.</summary>
    public const float TopRadius = 47.5f / SkinPictures.CubeWidth;

    /// <summary>Where the pedestal is visible below a character, from the lower left corner of a skin picture.</summary>
    public static readonly Rect VisibleArea = new(-4, -16, 108, 24);

    /// <summary>
    /// Profile of the pedestal from the middle of its top to its bottom, in the units of skin pictures. Height is measured
    /// downwards from the top.
    /// </summary>
    static readonly (float Radius, float Height)[] Outline =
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

    /// <summary>Colours from the middle outwards. White becomes the pedestal's colour, and the others are a shadow.</summary>
    static readonly Colour[] Shades = ["#93A0C2", "#A3AFCC", Colour.White];

    public static readonly Mesh Mesh = MakeMesh();

    static Mesh MakeMesh()
    {
        var builder = new SkinMeshBuilder();
        builder.AddClosedSurface(
            [.. Outline.Select(step => MakeRing(step.Radius, step.Height))],
            Shades
        );
        return builder.ToMesh();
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
