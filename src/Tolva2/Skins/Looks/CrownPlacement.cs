namespace Tolva2.Skins;

/// <summary>Where a crown is worn, so that it hides nothing by which one knows its wearer. Units are those of the pictures.</summary>
/// <param name="X">The middle of its foot.</param>
/// <param name="Y">The same; the head ends at 14, and less is higher.</param>
/// <param name="LeanDegrees">To the right, in degrees.</param>
/// <param name="Depth">Away from the viewer, on a figure that turns.</param>
public sealed record CrownPlacement(float X, float Y, float LeanDegrees = 13, float Depth = -10)
{
    /// <summary>Of its picture.</summary>
    const float Size = 38;

    /// <summary>Of the picture: how far its middle is above the foot of the crown.</summary>
    const float BottomToMiddle = 0.33f;

    const float HeadTop = 14;

    public static readonly CrownPlacement Default = new(50, HeadTop + 1);

    /// <summary>How far the crown reaches above the cube.</summary>
    public float Height => HeadTop - Y + Size * (0.5f + BottomToMiddle);

    /// <summary>From a foot at the origin to its place beside the middle of a cube that is one unit wide.</summary>
    public Matrix4x4 Pose => GetPoseAtDepth(Depth);

    /// <summary>The same for its picture, which is one unit wide and lies before the face.</summary>
    public Matrix4x4 GetPicturePose(float scale) =>
        Matrix4x4.CreateTranslation(0, BottomToMiddle, 0)
        * Matrix4x4.CreateScale(scale * Size / SkinPictures.CubeWidth)
        * GetPoseAtDepth(0);

    Matrix4x4 GetPoseAtDepth(float depth) =>
        Matrix4x4.CreateRotationZ(-LeanDegrees / Maths.DegreesPerRadian)
        * Matrix4x4.CreateTranslation(new Vector3(X - 50, 50 - Y, depth) / SkinPictures.CubeWidth);
}
