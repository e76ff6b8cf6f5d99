namespace Tolva2.Engine;

/// <summary>
/// Says when pictures are handed over, so that each is seen equally long: for one refresh of the player's screen, or for two or
/// three. Where the machine cannot keep up even with that, none waits for the screen any more.
/// </summary>
/// <param name="refresh">Seconds from one refresh to the next.</param>
/// <param name="most">So many pictures a second are enough.</param>
sealed class Cadence(double refresh, int most, double now)
{
    /// <summary>Whoever waits for the screen shows no fewer pictures a second.</summary>
    const double FewestInStep = 48;

    /// <summary>A machine that is slower than the screen shows as many as it can, up to this.</summary>
    const double MostOutOfStep = 60;

    /// <summary>Should the system not wait, pictures follow each other a little sooner than the screen would let them.</summary>
    const double ShareWithoutScreen = 0.85;

    /// <summary>Seconds that late pictures may take; those in time make up for a part of them.</summary>
    const double MostLate = 0.5;
    const double Forgiven = 0.25;

    int _refreshes = (int)Math.Ceiling(1 / refresh / most - 0.01);
    double _shown = now;
    double _late;

    public bool AwaitsScreen { get; private set; } = true;

    /// <summary>Seconds for which a picture is seen.</summary>
    public double Length => AwaitsScreen ? _refreshes * refresh : 1 / MostOutOfStep;

    /// <summary>Just before the refresh that shall show the picture. Whoever has none to leave out hands over at once.</summary>
    public double HandOverAt =>
        AwaitsScreen && _refreshes > 1 ? _shown + (_refreshes - 0.5) * refresh : _shown;

    /// <summary>After the picture was handed over, for which that waits where the system lets it.</summary>
    public double NextFrameAt => _shown + Length * (AwaitsScreen ? ShareWithoutScreen : 1);

    /// <summary>A picture was handed over, and the next frame begins.</summary>
    public void Go(double now)
    {
        var isLate = now - _shown > Length + refresh / 2;
        _shown = now;
        _late = Math.Max(0, _late + Length * (isLate ? 2 : -Forgiven));
        if (!AwaitsScreen || _late < MostLate)
            return;
        _late = 0;
        if ((_refreshes + 1) * refresh * FewestInStep <= 1)
            _refreshes++;
        else
            AwaitsScreen = false;
    }
}
