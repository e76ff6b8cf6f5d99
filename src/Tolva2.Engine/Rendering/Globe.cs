using System.Numerics;

namespace Tolva2.Engine;

/// <summary>
/// The ball around which a camera sees the world laid, its top in the middle of the picture. Distances from there stay as they are
/// on the plane. What lies beyond the horizon gathers on it, on the ground or above, so that surfaces end there cleanly.
/// </summary>
readonly struct Globe
{
    readonly Vector3 _core;
    readonly Vector3 _eye;

    /// <summary>From the core to the eye.</summary>
    readonly Vector3 _towardsEye;
    readonly float _eyeDistance;

    public Globe(Vector2 top, float radius, Vector3 eye)
    {
        (Top, Radius, _core, _eye) = (top, radius, top.WithZ(radius), eye);
        _eyeDistance = Vector3.Distance(_core, eye);
        _towardsEye = (eye - _core) / _eyeDistance;
    }

    public Vector2 Top { get; }

    /// <summary>Of what lies at z = 0; 0 for a world that is flat.</summary>
    public float Radius { get; }

    /// <summary>For the graphics card, which bends in the same way.</summary>
    public Vector4 Place => new(Top, Radius, _eyeDistance);

    public Vector3 TowardsEye => _towardsEye;

    /// <summary>Nothing farther from the top is seen.</summary>
    public float Horizon =>
        Radius
        * (
            MathF.Acos(Math.Min(1, Radius / _eyeDistance))
            + MathF.Acos(Math.Clamp(-_towardsEye.Z, -1, 1))
        );

    /// <summary>Whether the ball itself hides this place of the plane.</summary>
    public bool Hides(Vector3 world) =>
        Radius > 0 && Vector3.Dot(Upwards(world.XY()), _towardsEye) < HorizonAt(Radius - world.Z);

    /// <summary>Where a place of the plane is seen.</summary>
    public Vector3 Bend(Vector3 world)
    {
        if (Radius == 0)
            return world;
        var up = Upwards(world.XY());
        var (near, height) = (Vector3.Dot(up, _towardsEye), Radius - world.Z);
        if (near < HorizonAt(height))
        {
            height = Math.Max(height, Radius);
            var edge = HorizonAt(height);
            var aside = Vector3.Normalize(up - near * _towardsEye);
            up = edge * _towardsEye + MathF.Sqrt(1 - edge * edge) * aside;
        }
        return _core + up * height;
    }

    /// <summary>The place of the plane that is seen in this direction; beside the ball, the nearest one on the horizon.</summary>
    public Vector3 Unbend(Vector3 way, float z)
    {
        var (along, height) = (Vector3.Dot(_core - _eye, way), Radius - z);
        var beside = Vector3.DistanceSquared(_core, _eye) - along * along;
        var depth = MathF.Sqrt(Math.Max(0, height * height - beside));
        var up = Vector3.Normalize(_eye + way * (along - depth) - _core);
        var aside = up.XY();
        var angle = MathF.Atan2(aside.Length(), -up.Z);
        return (Top + aside.NormalizedOrZero() * angle * Radius).WithZ(z);
    }

    Vector3 Upwards(Vector2 place)
    {
        var away = place - Top;
        var angle = Math.Min(away.Length() / Radius, MathF.PI);
        return (away.NormalizedOrZero() * MathF.Sin(angle)).WithZ(-MathF.Cos(angle));
    }

    /// <summary>The least cosine of the angle towards the eye at which something so high is seen.</summary>
    float HorizonAt(float height) => Math.Min(1, height / _eyeDistance);
}
