namespace Tolva2.Presentation;

/// <summary>Simulates a soft body: the head lags behind when the character turns, and then swings back like a spring.</summary>
sealed class SoftBody
{
    const float Stiffness = 150;
    const float Damping = 8;

    /// <summary>Longest simulated time step in seconds. After a long frame, the spring would swing much too far.</summary>
    const float MaxTimeStep = 1 / 30f;

    Vector2 _laggingHeading;
    Vector2 _speed;

    /// <summary>Updates the simulation; call this once per frame. Returns how far the head lags behind the heading.</summary>
    public Vector2 Follow(Vector2 heading)
    {
        var step = MathF.Min(Clock.Delta, MaxTimeStep);
        _speed += ((heading - _laggingHeading) * Stiffness - _speed * Damping) * step;
        _laggingHeading += _speed * step;
        return _laggingHeading - heading;
    }
}
