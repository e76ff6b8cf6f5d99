namespace Tolva2.Presentation;

/// <summary>A body of jelly: it lags behind the turns of its character, and swings on a little after each.</summary>
sealed class SoftBody
{
    const float Stiffness = 150;
    const float Damping = 8;

    /// <summary>A longer frame would throw it off its feet.</summary>
    const float LongestStep = 1 / 30f;

    Vector2 _follower;
    Vector2 _speed;

    /// <summary>How far its head is behind its feet.</summary>
    public Vector2 Follow(Vector2 heading)
    {
        var step = MathF.Min(Clock.Delta, LongestStep);
        _speed += ((heading - _follower) * Stiffness - _speed * Damping) * step;
        _follower += _speed * step;
        return _follower - heading;
    }
}
