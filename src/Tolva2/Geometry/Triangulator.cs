using Clipper2Lib;

namespace Tolva2.Geometry;

public static class Triangulator
{
    public static int[] Triangulate(Vector2[] ring)
    {
        if (ring.Length < 3)
            return [];
        var places = new Dictionary<Point64, int>();
        var path = new Path64();
        for (var i = 0; i < ring.Length; i++)
        {
            var point = new Point64((long)(ring[i].X * 10000), (long)(ring[i].Y * 10000));
            places[point] = i;
            path.Add(point);
        }
        Clipper.Triangulate([path], out var solution, false);
        return
        [
            .. solution.SelectMany(triangle =>
                triangle.Select(point => places.GetValueOrDefault(point))
            ),
        ];
    }
}
