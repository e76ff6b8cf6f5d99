namespace Tolva2.Skins;

/// <summary>3D model of a golden crown with five points. The middle of its bottom is the origin.</summary>
static class Crown
{
    const int PointCount = 5;
    const int StepsInPoint = 6;
    const float Radius = 14;
    const float Thickness = 2;
    const float BandHeight = 6;
    const float NotchHeight = 10;
    const float Height = 21;

    /// <summary>Difference between the crown's radius at the tips and at the bottom, in the units of skin pictures.</summary>
    const float Spread = 3;
    const float BallSize = 2.6f;

    /// <summary>Width of the outline around the crown, in widths of a character's cube.</summary>
    public const float EdgeWidth = 0.022f;

    public static readonly Colour EdgeColour = "#B26A00";

    static readonly Colour Gold = "#FFC526";
    static readonly Colour DarkGold = "#EE9200";

    public static readonly Mesh Mesh = MakeMesh();

    static Mesh MakeMesh()
    {
        var builder = new SkinMeshBuilder();
        var (inner, half) = (Radius - Thickness, Thickness / 2);
        builder.AddClosedSurface(
            [
                MakeRing(inner, 0),
                MakeRing(Radius, 0),
                MakeRing(Radius + half, 1),
                MakeRing(Radius + half, BandHeight - 1),
                MakeRing(Radius, BandHeight),
                MakeRing(Radius, BandHeight, 0.5f),
                MakeRing(Radius, BandHeight, 0.96f),
                MakeRing(Radius - half, BandHeight, 1),
                MakeRing(inner, BandHeight, 0.96f),
                MakeRing(inner, BandHeight),
                MakeRing(inner, 0),
            ],
            [DarkGold, DarkGold, DarkGold, DarkGold, Gold]
        );
        var tips = MakeRing(Radius - half, BandHeight, 1);
        for (var i = 0; i < tips.Length; i += StepsInPoint)
            builder.AddEllipsoid(tips[i], new(BallSize), Gold, ringCount: 6);
        return builder.ToMesh();
    }

    /// <summary>Returns the points of a horizontal ring around the crown.</summary>
    /// <param name="tipFraction">0 makes a flat ring. 1 makes a ring that follows the crown's points.</param>
    static Vector3[] MakeRing(float radius, float baseHeight, float tipFraction = 0)
    {
        var ring = new Vector3[PointCount * StepsInPoint];
        for (var i = 0; i < ring.Length; i++)
        {
            // 1 at the tip of a point, and 0 in the notch between two points.
            var closenessToTip = MathF.Abs(i % StepsInPoint * 2f / StepsInPoint - 1);
            var height = Maths.Lerp(
                baseHeight,
                Maths.Lerp(NotchHeight, Height, closenessToTip),
                tipFraction
            );
            var around = Maths.Direction(i * 360f / ring.Length - 90);
            around *= radius + Spread * height / Height;
            ring[i] = new(50 + around.X, 50 - height, around.Y);
        }
        return ring;
    }
}
