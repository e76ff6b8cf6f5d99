namespace Tolva2.Engine;

/// <summary>
/// Each picture is seen equally long, though the game notices that sometimes sooner and sometimes later. So such frames count as
/// equally long, and what that leaves over is paid back little by little.
/// </summary>
sealed class FrameTimeSmoother
{
    /// <summary>A frame that differs by more was seen longer, or shorter.</summary>
    const double MaxJitterFraction = 0.4;

    /// <summary>Shares in each frame.</summary>
    const double CorrectionRate = 0.1;
    const double AdaptionRate = 0.05;
    const double MaxAdaptionRate = 0.02;

    double _typicalSeconds = 1.0 / 60;
    double _uncorrectedSeconds;

    /// <summary>Answers how long the game takes the frame for, in seconds like its real length.</summary>
    public double Count(double elapsedSeconds)
    {
        var late = elapsedSeconds - _typicalSeconds;
        var counted = elapsedSeconds;
        if (Math.Abs(late) < _typicalSeconds * MaxJitterFraction)
        {
            _uncorrectedSeconds += late;
            counted = _typicalSeconds + _uncorrectedSeconds * CorrectionRate;
            _uncorrectedSeconds *= 1 - CorrectionRate;
        }
        _typicalSeconds += Math.Clamp(
            late * AdaptionRate,
            -_typicalSeconds * MaxAdaptionRate,
            _typicalSeconds * MaxAdaptionRate
        );
        return counted;
    }
}
