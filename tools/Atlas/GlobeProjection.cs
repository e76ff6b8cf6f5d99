using Clipper2Lib;

namespace Tolva2.Atlas;

/// <summary>Ways to lay a part of the globe flat.</summary>
static class GlobeProjection
{
    const double RadiusInKm = 6371;

    /// <summary>
    /// Lays the lands of a country flat in kilometres. Every area keeps its size, and the country looks as one knows it
    /// from a map of its own.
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

    /// <summary>The middle of an outline in degrees.</summary>
    static PointD GetCentre(PathD outline)
    {
        // Outlines may run across the edge of the file at 180 degrees, so the sum is made in space.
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
