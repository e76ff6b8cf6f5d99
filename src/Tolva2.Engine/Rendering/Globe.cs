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

    public Globe(Vector2 tangentPoint, float radius, Vector3 eye)
    {
        (TangentPoint, Radius, _centre, _eye) = (
            tangentPoint,
            radius,
            tangentPoint.WithZ(radius),
            eye
        );
        _eyeDistance = Vector3.Distance(_centre, eye);
        _directionToEye = (eye - _centre) / _eyeDistance;
    }

    public Vector2 TangentPoint { get; }

    /// <summary>Of what lies at z = 0; 0 for a world that is flat.</summary>
    public float Radius { get; }

    /// <summary>For the graphics card, which bends in the same way.</summary>
    public Vector4 ShaderValues => new(TangentPoint, Radius, _eyeDistance);

    public Vector3 DirectionToEye => _directionToEye;

    /// <summary>Nothing farther from the top is seen.</summary>
    public float HorizonRadius =>
        Radius
        * (
            MathF.Acos(Math.Min(1, Radius / _eyeDistance))
            + MathF.Acos(Math.Clamp(-_directionToEye.Z, -1, 1))
        );

    /// <summary>Whether the ball itself hides this place of the plane.</summary>
    public bool IsBeyondHorizon(Vector3 worldPosition) =>
        Radius > 0
        && Vector3.Dot(GetSurfaceNormal(worldPosition.XY()), _directionToEye)
            < GetHorizonCosine(Radius - worldPosition.Z);

    /// <summary>Where a place of the plane is seen.</summary>
    public Vector3 PlaneToGlobe(Vector3 planePosition)
    {
        if (Radius == 0)
            return planePosition;
        var up = GetSurfaceNormal(planePosition.XY());
        var (near, height) = (Vector3.Dot(up, _directionToEye), Radius - planePosition.Z);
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
    public Vector3 RayToPlane(Vector3 direction, float z)
    {
        var (along, height) = (Vector3.Dot(_centre - _eye, direction), Radius - z);
        var beside = Vector3.DistanceSquared(_centre, _eye) - along * along;
        var depth = MathF.Sqrt(Math.Max(0, height * height - beside));
        var up = Vector3.Normalize(_eye + direction * (along - depth) - _centre);
        var aside = up.XY();
        var angle = MathF.Atan2(aside.Length(), -up.Z);
        return (TangentPoint + aside.NormalizedOrZero() * angle * Radius).WithZ(z);
    }

    Vector3 GetSurfaceNormal(Vector2 position)
    {
        var away = position - TangentPoint;
        var angle = Math.Min(away.Length() / Radius, MathF.PI);
        return (away.NormalizedOrZero() * MathF.Sin(angle)).WithZ(-MathF.Cos(angle));
    }

    /// <summary>The least cosine of the angle towards the eye at which something so high is seen.</summary>
    float GetHorizonCosine(float height) => Math.Min(1, height / _eyeDistance);
}
