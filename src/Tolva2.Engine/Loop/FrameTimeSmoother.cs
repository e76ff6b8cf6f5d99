namespace Tolva2.Engine;

/// <summary>
/// Evens out the measured frame times. The screen shows frames at regular intervals, but the game measures slightly irregular
/// ones, which would make movement look uneven. The difference is made up for over the next frames.
/// </summary>
sealed class FrameTimeSmoother
{
    /// <summary>
    /// Largest difference from the typical frame time that is evened out, as a fraction of that time. A frame that differs by
    /// more was really shown for a longer or shorter time.
    /// </summary>
    const double MaxJitterFraction = 0.4;

    /// <summary>Fraction of the accumulated difference from the real time that is made up for in each frame.</summary>
    const double CorrectionRate = 0.1;

    /// <summary>How far the typical frame time adapts to the latest one, as a fraction of their difference.</summary>
    const double AdaptionRate = 0.05;

    /// <summary>Largest change of the typical frame time in one frame, as a fraction of that time.</summary>
    const double MaxAdaptionRate = 0.02;

    double _typicalSeconds = 1.0 / 60;
    double _uncorrectedSeconds;

    /// <summary>Takes the measured length of each frame, and returns the smoothed one. Both are in seconds.</summary>
    public double SmoothFrameTime(double elapsedSeconds)
    {
        var difference = elapsedSeconds - _typicalSeconds;
        var counted = elapsedSeconds;
        if (Math.Abs(difference) < _typicalSeconds * MaxJitterFraction)
        {
            _uncorrectedSeconds += difference;
            counted = _typicalSeconds + _uncorrectedSeconds * CorrectionRate;
            _uncorrectedSeconds *= 1 - CorrectionRate;
        }
        _typicalSeconds += Math.Clamp(
            difference * AdaptionRate,
            -_typicalSeconds * MaxAdaptionRate,
            _typicalSeconds * MaxAdaptionRate
        );
        return counted;
    }
}
