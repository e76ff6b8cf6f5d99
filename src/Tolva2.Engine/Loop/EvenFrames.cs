namespace Tolva2.Engine;

/// <summary>
/// Each picture is seen equally long, though the game notices that sometimes sooner and sometimes later. So such frames count as
/// equally long, and what that leaves over is paid back little by little.
/// </summary>
sealed class EvenFrames
{
    /// <summary>A frame that differs by more was seen longer, or shorter.</summary>
    const double MostDifference = 0.4;

    /// <summary>Shares in each frame.</summary>
    const double PaidBack = 0.1;
    const double Learned = 0.05;
    const double MostLearned = 0.02;

    double _usual = 1.0 / 60;
    double _owed;

    /// <summary>Answers how long the game takes the frame for, in seconds like its real length.</summary>
    public double Count(double elapsed)
    {
        var late = elapsed - _usual;
        var counted = elapsed;
        if (Math.Abs(late) < _usual * MostDifference)
        {
            _owed += late;
            counted = _usual + _owed * PaidBack;
            _owed *= 1 - PaidBack;
        }
        _usual += Math.Clamp(late * Learned, -_usual * MostLearned, _usual * MostLearned);
        return counted;
    }
}
