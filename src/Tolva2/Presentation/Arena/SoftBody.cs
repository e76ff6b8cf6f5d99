namespace Tolva2.Presentation;

/// <summary>A body of jelly: it lags behind the turns of its character, and swings on a little after each.</summary>
sealed class SoftBody
{
    const float Stiffness = 150;
    const float Damping = 8;

    /// <summary>A longer frame would throw it off its feet.</summary>
    const float MaxTimeStep = 1 / 30f;

    Vector2 _laggingHeading;
    Vector2 _speed;

    /// <summary>How far its head is behind its feet.</summary>
    public Vector2 Follow(Vector2 heading)
    {
        var step = MathF.Min(Clock.Delta, MaxTimeStep);
        _speed += ((heading - _laggingHeading) * Stiffness - _speed * Damping) * step;
        _laggingHeading += _speed * step;
        return _laggingHeading - heading;
    }
}
