using System.Runtime.InteropServices;

namespace Tolva2.Presentation;

/// <summary>
/// Reserves room on land, so that nothing covers a field or a building. Large things come first, then houses, fields, plants and
/// gardens, and meadows fill the gaps.
/// </summary>
sealed class LandRoom
{
    /// <summary>
    /// Width and height of the squares that are searched for neighbours, in world units. Things that are farther apart never overlap.
    /// </summary>
    const float SquareSize = 13;

    // Sizes of pictures, in world units at a scale of 1. The lower part of a picture contains only the foot of the thing.
    const float HalfWidth = 0.62f;
    const float Bottom = 0.2f;
    const float Top = 1.8f;
    const float TopOfHouse = 1.5f;
    const float FieldRadius = 0.8f;

    /// <summary>How much of a house the roof of the next one can cover, as a fraction of its width and height.</summary>
    const float MaxCoveredByHouse = 0.5f;

    /// <summary>The same for everything else.</summary>
    const float MaxCoveredShare = 0.05f;

    /// <summary>Smallest distance between two trees, in world units.</summary>
    const float MinTreeDistance = 1.3f;

    /// <summary>Smallest distance between two gardens, in world units.</summary>
    const float MinGardenDistance = 12;

    readonly Dictionary<(int X, int Y), List<LandPlanItem>> _squares = [];

    /// <summary>Returns the items that have room.</summary>
    public static IEnumerable<LandPlanItem> Arrange(IEnumerable<LandPlanItem> items)
    {
        var room = new LandRoom();
        return items.OrderBy(GetRank).Where(room.TryAdd);
    }

    static int GetRank(LandPlanItem item) =>
        item.Picture.CarriesBuildings ? 0
        : item.Picture.IsPlant || item.Picture.IsGarden ? 5
        : !item.Picture.IsFlat ? (IsHouse(item) ? 3 : 2)
        : item.Scale <= LandPlan.MeadowScale ? 6
        : item.Picture.HasDarkSides ? 4
        : 1;

    static bool IsHouse(LandPlanItem item) =>
        item.Picture is { IsFlat: false, IsPlant: false } && item.Scale <= LandPlan.HouseScale;

    bool TryAdd(LandPlanItem item)
    {
        var (x, y) = ((int)(item.Place.X / SquareSize), (int)(item.Place.Y / SquareSize));
        for (var column = x - 1; column <= x + 1; column++)
        for (var row = y - 1; row <= y + 1; row++)
            if (_squares.TryGetValue((column, row), out var neighbours))
                foreach (ref readonly var neighbour in CollectionsMarshal.AsSpan(neighbours))
                    if (IsOverlapping(neighbour, item))
                        return false;
        if (!_squares.TryGetValue((x, y), out var square))
            _squares[(x, y)] = square = [];
        square.Add(item);
        return true;
    }

    /// <param name="first">The thing that was there first, so that it is not smaller.</param>
    static bool IsOverlapping(in LandPlanItem first, in LandPlanItem second)
    {
        if (Vector2.DistanceSquared(first.Place, second.Place) > SquareSize * SquareSize)
            return false;
        // Towns and castles stand on a ground of their own, and castles have flags beside them.
        if (
            first.Picture.CarriesBuildings && second.Picture is { IsFlat: false, IsPlant: false }
            || second.Picture == LandPlants.Flag
        )
            return false;
        if (first.Picture.IsGarden && second.Picture.IsGarden)
            return Vector2.Distance(first.Place, second.Place) < MinGardenDistance;
        // Trees can hide each other.
        if (first.Picture.IsPlant && second.Picture.IsPlant)
            return Vector2.Distance(first.Place, second.Place) < MinTreeDistance;
        if (first.Picture.IsFlat)
            return IsOverlappingField(first, second);
        if (second.Picture.IsFlat)
            return IsOverlappingField(second, first);
        var (body, other) = (GetBody(first), GetBody(second));
        var common = Vector2.Min(body.Max, other.Max) - Vector2.Max(body.Min, other.Min);
        var allowed =
            other.Size * (IsHouse(first) && IsHouse(second) ? MaxCoveredByHouse : MaxCoveredShare);
        return common.X > allowed.X && common.Y > allowed.Y;
    }

    static bool IsOverlappingField(LandPlanItem field, LandPlanItem item)
    {
        var radius = FieldRadius * field.Scale;
        if (item.Picture.IsFlat)
            return Vector2.Distance(field.Place, item.Place) < radius + FieldRadius * item.Scale;
        return GetBody(item).DistanceSquaredTo(field.Place) < radius * radius;
    }

    /// <summary>Returns the area that a standing thing covers in the world.</summary>
    public static Bounds GetBody(LandPlanItem item) =>
        new(
            item.Place + new Vector2(-HalfWidth, Bottom) * item.Scale,
            item.Place + new Vector2(HalfWidth, IsHouse(item) ? TopOfHouse : Top) * item.Scale
        );
}
