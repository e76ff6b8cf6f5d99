namespace Tolva2.Engine;

/// <summary>The area in which particles start, and the directions in which they fly from there.</summary>
public abstract class EmissionShape
{
    public static readonly EmissionShape Point = new Disc(0, 0, 360);

    public static EmissionShape Circle(float radius) => new Disc(radius, 0, 360);

    /// <summary>A disc whose particles fly in the given direction or up to half the spread beside it. 90 degrees is up.</summary>
    public static EmissionShape Cone(float radius, float directionDegrees, float spreadDegrees) =>
        new Disc(radius, directionDegrees - spreadDegrees / 2, spreadDegrees);

    /// <summary>The surface of a mesh, at the place of the given object. Larger triangles emit more particles.</summary>
    public static EmissionShape Surface(Mesh mesh, SceneObject meshObject) =>
        new MeshSurface(mesh, meshObject);

    /// <summary>Picks where a particle starts in the world, and in which direction it flies, as a vector of length 1.</summary>
    internal abstract (Vector2 Position, Vector2 Direction) PickPositionAndDirection(
        SceneObject emitter,
        Dice dice
    );

    sealed class Disc(float radius, float startDegrees, float spreadDegrees) : EmissionShape
    {
        internal override (Vector2, Vector2) PickPositionAndDirection(
            SceneObject emitter,
            Dice dice
        )
        {
            var place = dice.PickPointInUnitCircle() * radius;
            var way = Maths.Direction(startDegrees + dice.Next() * spreadDegrees);
            return (
                emitter.LocalToWorld(place.WithZ(0)).XY(),
                Vector3.Transform(way.WithZ(0), emitter.Rotation).XY().NormalizedOrZero()
            );
        }
    }

    sealed class MeshSurface(Mesh mesh, SceneObject meshObject) : EmissionShape
    {
        float[] _cumulativeAreas = [];
        int _version = -1;

        internal override (Vector2, Vector2) PickPositionAndDirection(
            SceneObject emitter,
            Dice dice
        )
        {
            if (_version != mesh.Version)
                MeasureTriangleAreas();
            var way = Maths.Direction(dice.Next() * 360);
            if (_cumulativeAreas.Length == 0)
                return (emitter.Position.XY(), way);
            var found = Array.BinarySearch(_cumulativeAreas, dice.Next() * _cumulativeAreas[^1]);
            var triangle = Math.Min(found < 0 ? ~found : found, _cumulativeAreas.Length - 1);
            return (
                meshObject
                    .LocalToWorld(GetPointInTriangle(triangle, dice.Next(), dice.Next()))
                    .XY(),
                way
            );
        }

        Vector3 GetPointInTriangle(int triangleIndex, float u, float v)
        {
            if (u + v > 1)
                (u, v) = (1 - u, 1 - v);
            var (a, b, c) = GetTriangleCorners(triangleIndex);
            return a + (b - a) * u + (c - a) * v;
        }

        (Vector3, Vector3, Vector3) GetTriangleCorners(int triangleIndex) =>
            (
                mesh.Vertices[mesh.Triangles[triangleIndex * 3]],
                mesh.Vertices[mesh.Triangles[triangleIndex * 3 + 1]],
                mesh.Vertices[mesh.Triangles[triangleIndex * 3 + 2]]
            );

        /// <summary>Stores the sum of the areas up to each triangle, so that larger ones are picked more often.</summary>
        void MeasureTriangleAreas()
        {
            _version = mesh.Version;
            Array.Resize(ref _cumulativeAreas, mesh.Triangles.Length / 3);
            var sum = 0f;
            for (var i = 0; i < _cumulativeAreas.Length; i++)
            {
                var (a, b, c) = GetTriangleCorners(i);
                _cumulativeAreas[i] = sum += Vector3.Cross(b - a, c - a).Length() / 2;
            }
        }
    }
}
