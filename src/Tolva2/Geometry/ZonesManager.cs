namespace Tolva2.Geometry;

/// <summary>Every living territory of a match, in the order in which they came.</summary>
public abstract class ZonesManager<TZone> : IService
    where TZone : class, IZone
{
    readonly List<TZone> _zones = [];

    public List<TZone> GetZones() => _zones;

    public void OnServiceInitialize() { }

    public void RegisterZone(TZone zone)
    {
        if (_zones.Contains(zone))
            Log.Error(
                $"[{GetType().Name}] Trying to register already registered Zone for owner: {zone.ZoneId}"
            );
        else
            _zones.Add(zone);
    }

    public void DeregisterZone(TZone zone)
    {
        if (!_zones.Remove(zone))
            Log.Error(
                $"[{GetType().Name}] Trying to deregister not registered Zone for owner: {zone.ZoneId}"
            );
    }

    public TZone? GetZoneFromPoint(Vector2 point) => _zones.Find(zone => zone.IsPointInside(point));

    public bool IsPointInside(Vector2 point) => GetZoneFromPoint(point) is not null;

    public TZone? GetZoneForPlayer(int ownerId) => _zones.Find(zone => zone.IsOwnedBy(ownerId));
}

/// <summary>The territories of the classic match.</summary>
public sealed class GameplayZonesManager : ZonesManager<Zone>;
