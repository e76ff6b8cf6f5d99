using System.Numerics;

namespace Tolva2.Engine;

/// <summary>
/// The ball around which a camera sees the world laid, its top in the middle of the picture. Distances from there stay as they are
/// on the plane. What lies beyond the horizon gathers on it, on the ground or above, so that surfaces end there cleanly.
/// </summary>
readonly struct Globe
{
    readonly Vector3 _centre;
    readonly Vector3 _eye;

    /// <summary>From the core to the eye.</summary>
    readonly Vector3 _directionToEye;
    readonly float _eyeDistance;

    public Globe(Vector2 top, float radius, Vector3 eye)
    {
        (Top, Radius, _centre, _eye) = (top, radius, top.WithZ(radius), eye);
        _eyeDistance = Vector3.Distance(_centre, eye);
        _directionToEye = (eye - _centre) / _eyeDistance;
    }

    public Vector2 Top { get; }

    /// <summary>Of what lies at z = 0; 0 for a world that is flat.</summary>
    public float Radius { get; }

    /// <summary>For the graphics card, which bends in the same way.</summary>
    public Vector4 ShaderValues => new(Top, Radius, _eyeDistance);

    public Vector3 DirectionToEye => _directionToEye;

    /// <summary>Nothing farther from the top is seen.</summary>
    public float HorizonDistance =>
        Radius
        * (
            MathF.Acos(Math.Min(1, Radius / _eyeDistance))
            + MathF.Acos(Math.Clamp(-_directionToEye.Z, -1, 1))
        );

    /// <summary>Whether the ball itself hides this place of the plane.</summary>
    public bool Hides(Vector3 world) =>
        Radius > 0
        && Vector3.Dot(GetSurfaceNormal(world.XY()), _directionToEye)
            < GetHorizonCosine(Radius - world.Z);

    /// <summary>Where a place of the plane is seen.</summary>
    public Vector3 Bend(Vector3 world)
    {
        if (Radius == 0)
            return world;
        var up = GetSurfaceNormal(world.XY());
        var (near, height) = (Vector3.Dot(up, _directionToEye), Radius - world.Z);
        if (near < GetHorizonCosine(height))
        {
            height = Math.Max(height, Radius);
            var edge = GetHorizonCosine(height);
            var aside = Vector3.Normalize(up - near * _directionToEye);
            up = edge * _directionToEye + MathF.Sqrt(1 - edge * edge) * aside;
        }
        return _centre + up * height;
    }

    /// <summary>The place of the plane that is seen in this direction; beside the ball, the nearest one on the horizon.</summary>
    public Vector3 RayToWorld(Vector3 direction, float z)
    {
        var (along, height) = (Vector3.Dot(_centre - _eye, direction), Radius - z);
        var beside = Vector3.DistanceSquared(_centre, _eye) - along * along;
        var depth = MathF.Sqrt(Math.Max(0, height * height - beside));
        var up = Vector3.Normalize(_eye + direction * (along - depth) - _centre);
        var aside = up.XY();
        var angle = MathF.Atan2(aside.Length(), -up.Z);
        return (Top + aside.NormalizedOrZero() * angle * Radius).WithZ(z);
    }

    Vector3 GetSurfaceNormal(Vector2 position)
    {
        var away = position - Top;
        var angle = Math.Min(away.Length() / Radius, MathF.PI);
        return (away.NormalizedOrZero() * MathF.Sin(angle)).WithZ(-MathF.Cos(angle));
    }

    /// <summary>The least cosine of the angle towards the eye at which something so high is seen.</summary>
    float GetHorizonCosine(float height) => Math.Min(1, height / _eyeDistance);
}
