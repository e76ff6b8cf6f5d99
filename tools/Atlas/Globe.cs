using Clipper2Lib;

namespace Tolva2.Atlas;

/// <summary>Ways to lay a part of the globe flat.</summary>
static class Globe
{
    const double RadiusInKm = 6371;

    /// <summary>
    /// Lays the lands of a country flat in kilometres. Every area keeps its size, and the country looks as one knows it
    /// from a map of its own.
    /// </summary>
    public static PathsD Flatten(PathsD lands)
    {
        var centre = Middle(lands.MaxBy(land => land.Count)!);
        return new(lands.Select(land => new PathD(land.Select(place => Flatten(place, centre)))));
    }

    static PointD Flatten(PointD place, PointD centre)
    {
        var (sinCentre, cosCentre) = Math.SinCos(Radians(centre.y));
        var (sin, cos) = Math.SinCos(Radians(place.y));
        var (sinAside, cosAside) = Math.SinCos(Radians(place.x - centre.x));
        var scale = RadiusInKm * Math.Sqrt(2 / (1 + sinCentre * sin + cosCentre * cos * cosAside));
        return new(scale * cos * sinAside, scale * (cosCentre * sin - sinCentre * cos * cosAside));
    }

    /// <summary>The middle of an outline in degrees.</summary>
    static PointD Middle(PathD outline)
    {
        // Outlines may run across the edge of the file at 180 degrees, so the sum is made in space.
        var (x, y, z) = (0d, 0d, 0d);
        foreach (var place in outline)
        {
            var (sin, cos) = Math.SinCos(Radians(place.y));
            var (sinAside, cosAside) = Math.SinCos(Radians(place.x));
            (x, y, z) = (x + cos * cosAside, y + cos * sinAside, z + sin);
        }
        return new(Degrees(Math.Atan2(y, x)), Degrees(Math.Atan2(z, Math.Sqrt(x * x + y * y))));
    }

    static double Radians(double degrees) => degrees * Math.PI / 180;

    static double Degrees(double radians) => radians * 180 / Math.PI;
}
