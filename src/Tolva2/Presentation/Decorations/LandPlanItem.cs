using Tolva2.Geometry;
using Tolva2.Match;
using Tolva2.Scenery;

namespace Tolva2.Presentation;

/// <summary>A plant, building or field that can stand on land.</summary>
/// <param name="Place">Where its foot is, in the world.</param>
/// <param name="GroupMiddle">
/// Middle of its town, wood or group, in the world. It must be on the land, too, or else single houses would stand at the edge.
/// </param>
readonly record struct LandPlanItem(
    PlantPicture Picture,
    Vector2 Place,
    float Scale,
    Vector2 GroupMiddle,
    bool HasSecondCoverColour,
    bool IsMirrored
)
{
    public const float GrowSeconds = 0.35f;

    /// <summary>Distance of plants and houses from the edge of the land, in world units.</summary>
    const float EdgeDistance = 1.8f;

    /// <summary>Distance from the edge of the land to the middle of a town or castle. Only large land has them.</summary>
    const float TownEdgeDistance = 6;

    /// <summary>Width and height in the world.</summary>
    public Vector2 Size => PlantPicture.Size * Scale / ArenaScale.CanvasUnitsPerWorldUnit;

    /// <summary>Area that a standing thing covers in the world.</summary>
    public Bounds Body =>
        new(Place - Size * new Vector2(0.35f, 0), Place + Size * new Vector2(0.35f, 0.9f));

    /// <summary>Whether this is a church, windmill or castle.</summary>
    bool IsLandmark => Picture is { IsFlat: false, IsPlant: false } && Scale > LandPlan.HouseScale;

    /// <summary>Returns the height of something that grows on new land, as a fraction of its full height.</summary>
    /// <param name="age">Seconds since it began to grow.</param>
    public static float GetGrowth(float age) =>
        Easing.Evaluate(Ease.OutBack, Math.Min(age, GrowSeconds), GrowSeconds);

    /// <summary>Returns the pose in which a plant or building stands on its foot, or a field lies flat around its place.</summary>
    /// <param name="height">
    /// Fraction of its full height. The width stays, because the atlas needs more room for each width at which a picture is shown.
    /// </param>
    public Matrix4x4 GetPose(float height) =>
        Matrix4x4.CreateTranslation(0, Picture.IsFlat ? 0 : Size.Y / 2, 0)
        * Matrix4x4.CreateScale(IsMirrored ? -1 : 1, height, 1)
        * Matrix4x4.CreateTranslation(Place.WithZ(0));

    /// <summary>Whether the land around its place is large enough.</summary>
    public bool HasRoomOn(ZoneBase land)
    {
        var groupDistance =
            IsLandmark ? TownEdgeDistance
            : Picture.IsFlat ? Scale
            : EdgeDistance;
        return IsInside(land, GroupMiddle, groupDistance) && IsInside(land, Place, EdgeDistance);
    }

    static bool IsInside(ZoneBase land, Vector2 place, float edgeDistance) =>
        land.IsPointInside(place) && !MeshUtils.IsNearOutline(place, land.ZonePoints, edgeDistance);
}
