namespace Tolva2.Match;

/// <summary>Base class for services that list all land in the arena, the oldest first.</summary>
public abstract class ZonesManager<TZone> : IService
    where TZone : class, IZone
{
    readonly List<TZone> _zones = [];

    public List<TZone> GetZones() => _zones;

    public void RegisterZone(TZone zone)
    {
        if (!_zones.Contains(zone))
            _zones.Add(zone);
        else
            Log.Error(
                $"[{GetType().Name}] Trying to register already registered Zone for owner: {zone.ZoneId}"
            );
    }

    public void DeregisterZone(TZone zone)
    {
        if (!_zones.Remove(zone))
            Log.Error(
                $"[{GetType().Name}] Trying to deregister not registered Zone for owner: {zone.ZoneId}"
            );
    }

    public TZone? GetZoneFromPoint(Vector2 point)
    {
        foreach (var zone in _zones)
            if (zone.IsPointInside(point))
                return zone;
        return null;
    }

    public bool IsPointInside(Vector2 point) => GetZoneFromPoint(point) is not null;

    public TZone? GetZoneForPlayer(int ownerId)
    {
        foreach (var zone in _zones)
            if (zone.IsOwnedBy(ownerId))
                return zone;
        return null;
    }
}

/// <summary>Lists the land of a match in the normal mode or in battle royale.</summary>
public sealed class GameplayZonesManager : ZonesManager<Zone>;
