namespace Tolva2.Engine;

/// <summary>
/// Converts between the flat world and the globe around which a <see cref="Camera"/> shows it. Distances from the point where the
/// globe touches the plane stay the same. Everything beyond the horizon is moved to the horizon, so that surfaces end there
/// cleanly.
/// </summary>
readonly struct Globe
{
    readonly Vector3 _centre;
    readonly Vector3 _eye;

    /// <summary>Direction from the centre of the globe to the camera, with length 1.</summary>
    readonly Vector3 _directionToEye;
    readonly float _eyeDistance;

    public Globe(Vector2 tangentPoint, float radius, Vector3 eye)
    {
        TangentPoint = tangentPoint;
        Radius = radius;
        _centre = tangentPoint.WithZ(radius);
        _eye = eye;
        _eyeDistance = Vector3.Distance(_centre, eye);
        _directionToEye = (eye - _centre) / _eyeDistance;
    }

    public Vector2 TangentPoint { get; }

    /// <summary>Radius of the surface that shows the plane at z = 0, or 0 if the camera shows a flat world.</summary>
    public float Radius { get; }

    /// <summary>Values for the vertex shader, which bends the world in the same way as this class.</summary>
    public Vector4 ShaderValues => new(TangentPoint, Radius, _eyeDistance);

    public Vector3 DirectionToEye => _directionToEye;

    /// <summary>How far from the <see cref="TangentPoint"/> the surface is visible at most.</summary>
    public float HorizonRadius =>
        Radius
        * (
            MathF.Acos(Math.Min(1, Radius / _eyeDistance))
            + MathF.Acos(Math.Clamp(-_directionToEye.Z, -1, 1))
        );

    /// <summary>Whether the globe hides this position, because it is on the far side.</summary>
    public bool IsBeyondHorizon(Vector3 worldPosition) =>
        Radius > 0
        && Vector3.Dot(GetSurfaceNormal(worldPosition.XY()), _directionToEye)
            < GetHorizonCosine(Radius - worldPosition.Z);

    /// <summary>Converts a position in the flat world to the position at which the globe shows it.</summary>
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

    /// <summary>
    /// Returns the position in the flat world, at height z, that the camera sees in this direction. If the direction misses the
    /// globe, returns the nearest position on the horizon.
    /// </summary>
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

    /// <summary>
    /// Returns the cosine of the angle between the camera and the horizon, as seen from the centre of the globe, for points at
    /// this distance from the centre.
    /// </summary>
    float GetHorizonCosine(float height) => Math.Min(1, height / _eyeDistance);
}
