using Clipper2Lib;

namespace Tolva2.Atlas;

/// <summary>Projects countries from the globe onto a plane.</summary>
static class GlobeProjection
{
    const double RadiusInKm = 6371;

    /// <summary>
    /// Projects the lands of a country onto a plane, in kilometres. The projection keeps all areas, and is centred on the country
    /// so that its shape is hardly distorted.
    /// </summary>
    public static PathsD ProjectToPlane(PathsD lands)
    {
        var centre = GetCentre(lands.MaxBy(land => land.Count)!);
        return new(
            lands.Select(land => new PathD(land.Select(place => ProjectToPlane(place, centre))))
        );
    }

    static PointD ProjectToPlane(PointD place, PointD centre)
    {
        var (sinCentre, cosCentre) = Math.SinCos(ToRadians(centre.y));
        var (sin, cos) = Math.SinCos(ToRadians(place.y));
        var (sinAside, cosAside) = Math.SinCos(ToRadians(place.x - centre.x));
        var scale = RadiusInKm * Math.Sqrt(2 / (1 + sinCentre * sin + cosCentre * cos * cosAside));
        return new(scale * cos * sinAside, scale * (cosCentre * sin - sinCentre * cos * cosAside));
    }

    /// <summary>Returns the middle of an outline as longitude and latitude in degrees.</summary>
    static PointD GetCentre(PathD outline)
    {
        // An outline can cross the 180th meridian, where longitudes jump. So the average is calculated in 3D.
        var (x, y, z) = (0d, 0d, 0d);
        foreach (var place in outline)
        {
            var (sin, cos) = Math.SinCos(ToRadians(place.y));
            var (sinAside, cosAside) = Math.SinCos(ToRadians(place.x));
            (x, y, z) = (x + cos * cosAside, y + cos * sinAside, z + sin);
        }
        return new(ToDegrees(Math.Atan2(y, x)), ToDegrees(Math.Atan2(z, Math.Sqrt(x * x + y * y))));
    }

    static double ToRadians(double degrees) => degrees * Math.PI / 180;

    static double ToDegrees(double radians) => radians * 180 / Math.PI;
}
