namespace Tolva2.Engine;

/// <summary>Helper methods for numbers, vectors and angles.</summary>
public static class Maths
{
    public const float DegreesPerRadian = 180f / MathF.PI;

    public static float Lerp(float from, float to, float amount) =>
        from + (to - from) * Math.Clamp(amount, 0, 1);

    /// <summary>
    /// Converts a factor for <see cref="Lerp"/>, meant for each frame at 60 frames per second, into one for this many seconds.
    /// </summary>
    public static float GetLerpFactor(float seconds, float factorAt60Fps) =>
        1 - MathF.Pow(1 - Math.Clamp(factorAt60Fps, 0, 1), seconds * 60);

    public static float InverseLerp(float from, float to, float value) =>
        from == to ? 0 : Math.Clamp((value - from) / (to - from), 0, 1);

    public static float MoveTowards(this float from, float to, float maxDelta) =>
        MathF.Abs(to - from) <= maxDelta ? to : from + MathF.Sign(to - from) * maxDelta;

    public static Vector2 MoveTowards(this Vector2 from, Vector2 to, float maxDelta)
    {
        var offset = to - from;
        var length = offset.Length();
        return length <= maxDelta ? to : from + offset * (maxDelta / length);
    }

    public static Vector3 MoveTowards(this Vector3 from, Vector3 to, float maxDelta)
    {
        var offset = to - from;
        var length = offset.Length();
        return length <= maxDelta ? to : from + offset * (maxDelta / length);
    }

    /// <summary>Rounds to the nearest whole number, and halves to the even one: both 1.5 and 2.5 become 2.</summary>
    public static int Round(float value) => (int)MathF.Round(value, MidpointRounding.ToEven);

    public static Vector2 XY(this Vector3 v) => new(v.X, v.Y);

    public static Vector3 WithX(this Vector3 v, float x) => v with { X = x };

    public static Vector3 WithZ(this Vector3 v, float z) => v with { Z = z };

    public static Vector3 WithZ(this Vector2 v, float z) => new(v, z);

    public static Vector2 WithX(this Vector2 v, float x) => v with { X = x };

    public static Vector2 WithY(this Vector2 v, float y) => v with { Y = y };

    public static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    /// <summary>Returns the vector rotated counter-clockwise around the origin.</summary>
    public static Vector2 Rotated(this Vector2 v, float degrees)
    {
        var (sin, cos) = MathF.SinCos(degrees / DegreesPerRadian);
        return new(v.X * cos - v.Y * sin, v.X * sin + v.Y * cos);
    }

    /// <summary>The direction of the vector in degrees, from -180 to 180; right is 0, up is 90.</summary>
    public static float AngleInDegrees(this Vector2 v) => MathF.Atan2(v.Y, v.X) * DegreesPerRadian;

    /// <summary>Returns the angle between two directions in degrees, from -180 to 180. Counter-clockwise is positive.</summary>
    public static float SignedAngleInDegrees(Vector2 from, Vector2 to) =>
        MathF.Atan2(Cross(from, to), Vector2.Dot(from, to)) * DegreesPerRadian;

    public static Vector2 Direction(float degrees)
    {
        var (sin, cos) = MathF.SinCos(degrees / DegreesPerRadian);
        return new(cos, sin);
    }

    public static Quaternion RotationAboutZ(float degrees) =>
        Quaternion.CreateFromAxisAngle(Vector3.UnitZ, degrees / DegreesPerRadian);

    public static float GetDegreesAboutZ(Quaternion q) =>
        MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.Y * q.Y + q.Z * q.Z))
        * DegreesPerRadian;

    /// <summary>Returns a rotation by these angles, applied in the order z, x, y.</summary>
    public static Quaternion EulerRotation(float xDegrees, float yDegrees, float zDegrees) =>
        Quaternion.CreateFromYawPitchRoll(
            yDegrees / DegreesPerRadian,
            xDegrees / DegreesPerRadian,
            zDegrees / DegreesPerRadian
        );

    public static Vector2 NormalizedOrZero(this Vector2 v) =>
        v.LengthSquared() < 1e-12f ? Vector2.Zero : Vector2.Normalize(v);
}
