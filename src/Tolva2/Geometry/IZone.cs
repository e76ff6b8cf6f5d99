namespace Tolva2.Geometry;

/// <summary>Somebody's land, whatever the mode.</summary>
public interface IZone
{
    int ZoneId { get; }

    bool IsOwnedBy(int ownerId);

    bool IsPointInside(Vector2 point);
}
