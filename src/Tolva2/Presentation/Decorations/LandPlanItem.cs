using Tolva2.Geometry;
using Tolva2.Match;
using Tolva2.Scenery;

namespace Tolva2.Presentation;

/// <summary>A plant, building or field that can stand on land.</summary>
/// <param name="Place">Where its foot is, in the world.</param>
/// <param name="Angle">How far a field is turned, in radians.</param>
/// <param name="EdgeDistance">How much land it needs around its place, in world units.</param>
/// <param name="TownMiddle">
/// Where the middle of its town or group is, which needs as much land. Otherwise, single houses would stand at the edge of the land.
/// Null for everything that stands alone.
/// </param>
readonly record struct LandPlanItem(
    PlantPicture Picture,
    Vector2 Place,
    float Scale,
    float Angle,
    float EdgeDistance,
    bool HasSecondCoverColour,
    Vector2? TownMiddle = null,
    bool IsMirrored = false
)
{
    public const float GrowSeconds = 0.35f;

    /// <summary>Distance from the middle of a town to the houses at its sides, in world units.</summary>
    const float TownRadius = 5.3f;

    /// <summary>Half the width of a picture at a scale of 1, in world units.</summary>
    const float HalfWidth = 0.6f;

    /// <summary>Width and height in the world.</summary>
    public Vector2 Size => PlantPicture.Size * Scale / ArenaScale.CanvasUnitsPerWorldUnit;

    /// <summary>Returns the height of something that grows on new land, as a fraction of its full height.</summary>
    /// <param name="age">Seconds since it began to grow.</param>
    public static float GetGrowth(float age) =>
        Easing.Evaluate(Ease.OutBack, Math.Min(age, GrowSeconds), GrowSeconds);

    /// <summary>Returns the pose in which a plant or building stands on its foot.</summary>
    /// <param name="height">
    /// Fraction of its full height. The width stays, because the atlas needs more room for each width at which a picture is shown.
    /// </param>
    public Matrix4x4 GetStandingPose(float height) =>
        Matrix4x4.CreateTranslation(0, Size.Y / 2, 0)
        * Matrix4x4.CreateScale(1, height, 1)
        * Matrix4x4.CreateTranslation(Place.WithZ(0));

    /// <summary>Returns the pose of a field or another thing that lies flat around its place.</summary>
    /// <param name="height">Fraction of its full height.</param>
    public Matrix4x4 GetLyingPose(float height) =>
        Matrix4x4.CreateScale(IsMirrored ? -1 : 1, height, 1)
        * Matrix4x4.CreateRotationZ(Angle)
        * Matrix4x4.CreateTranslation(Place.WithZ(0));

    /// <summary>
    /// Whether the land around its place is large enough. A church or castle always stands together with the ground below it.
    /// </summary>
    public bool HasRoomOn(ZoneBase land) =>
        IsInside(land, TownMiddle ?? Place, EdgeDistance)
        && (
            TownMiddle is null
            || IsInside(land, Place, MathF.Min(EdgeDistance, LandPlan.HouseEdgeDistance))
        );

    static bool IsInside(ZoneBase land, Vector2 place, float edgeDistance) =>
        land.IsPointInside(place) && !MeshUtils.IsNearOutline(place, land.ZonePoints, edgeDistance);

    /// <summary>Whether no river flows here. A town stands beside a river as a whole, or not at all.</summary>
    public bool IsBeside(RiverCourses rivers)
    {
        var radius = TownMiddle is null ? HalfWidth * Scale : TownRadius;
        return rivers.GetDistance(TownMiddle ?? Place) > Rivers.HalfWidth + radius;
    }
}
