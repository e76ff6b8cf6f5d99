namespace Tolva2.Skins;

/// <summary>
/// Where a character wears its crown. The crown must not hide parts by which players recognise the character. Lengths are in the
/// units of skin pictures.
/// </summary>
/// <param name="X">Middle of the crown's bottom, from left to right. The middle of the head is at 50.</param>
/// <param name="Y">Height of the crown's bottom. The top of the head is at 14, and smaller values are higher.</param>
/// <param name="LeanDegrees">How far the crown leans to the right, in degrees.</param>
/// <param name="Depth">Distance from the middle of a 3D character, away from the viewer. Negative values are closer.</param>
public sealed record CrownPlacement(float X, float Y, float LeanDegrees = 13, float Depth = -10)
{
    /// <summary>Width and height of the crown's picture.</summary>
    const float Size = 38;

    /// <summary>Distance from the crown's bottom to the middle of its picture, as a fraction of the picture's height.</summary>
    const float BottomToMiddle = 0.33f;

    const float HeadTop = 14;

    public static readonly CrownPlacement Default = new(50, HeadTop + 1);

    /// <summary>How far a hat reaches into the crown, so that the crown sits around its top instead of balancing on it.</summary>
    const float HatHeightInCrown = 6;

    /// <summary>Returns a place on top of a hat, or on the head if the height of the hat is 0.</summary>
    public static CrownPlacement OnHat(float hatHeight) =>
        hatHeight <= HatHeightInCrown
            ? Default
            : Default with
            {
                Y = Default.Y - hatHeight + HatHeightInCrown,
                LeanDegrees = 8,
            };

    /// <summary>
    /// Returns how far the crown reaches above the cube, in the units of skin pictures. A hat below the crown grows with the
    /// character, but the crown does not.
    /// </summary>
    public float GetHeight(float characterScale) =>
        (HeadTop - Y) * characterScale + Size * (0.5f + BottomToMiddle);

    /// <summary>
    /// Matrix that puts a 3D crown on a character's head. The character's body is a cube that is one unit wide.
    /// </summary>
    public Matrix4x4 Pose => GetCrownPoseAtDepth(Depth);

    /// <summary>Returns the matrix that moves a picture of a crown, one unit wide, to its place in front of the cube.</summary>
    public Matrix4x4 GetPicturePose(float scale) =>
        Matrix4x4.CreateTranslation(0, BottomToMiddle, 0)
        * Matrix4x4.CreateScale(scale * Size / SkinPictures.CubeWidth)
        * GetCrownPoseAtDepth(0);

    /// <summary>
    /// Returns the matrix that puts a crown on the head, at this distance behind the middle of the character.
    /// </summary>
    Matrix4x4 GetCrownPoseAtDepth(float depth) =>
        Matrix4x4.CreateRotationZ(-LeanDegrees / Maths.DegreesPerRadian)
        * Matrix4x4.CreateTranslation(new Vector3(X - 50, 50 - Y, depth) / SkinPictures.CubeWidth);
}
