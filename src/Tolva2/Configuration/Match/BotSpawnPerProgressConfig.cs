namespace Tolva2.Configuration;

/// <summary>
/// Adds bots more quickly the more of the arena the player owns. Each value is set for three shares of the arena (start, mid and
/// end) and interpolated between them.
/// </summary>
public sealed class BotSpawnPerProgressConfig() : OptionalFeatureConfig(isEnabled: false)
{
    /// <summary>Player's share of the arena at which <see cref="BotSpawnRateStartValue"/> applies, in percent.</summary>
    [Limits(0, 100)]
    public float BotSpawnRateStartPercent = 0;

    /// <summary>Chance that an attempt to add a bot succeeds, from 0 to 1.</summary>
    [Limits(0, 1)]
    public float BotSpawnRateStartValue = 0.3f;

    [Limits(0, 100)]
    public float BotSpawnRateMidPercent = 50;

    [Limits(0, 1)]
    public float BotSpawnRateMidValue = 0.5f;

    [Limits(0, 100)]
    public float BotSpawnRateEndPercent = 100;

    [Limits(0, 1)]
    public float BotSpawnRateEndValue = 0.7f;

    /// <summary>Player's share of the arena at which <see cref="BotSpawnIntervalStartValue"/> applies, in percent.</summary>
    [Limits(0, 100)]
    public float BotSpawnIntervalStartPercent = 0;

    /// <summary>Seconds between two attempts to add a bot.</summary>
    public float BotSpawnIntervalStartValue = 5;

    [Limits(0, 100)]
    public float BotSpawnIntervalMidPercent = 50;
    public float BotSpawnIntervalMidValue = 3;

    [Limits(0, 100)]
    public float BotSpawnIntervalEndPercent = 100;
    public float BotSpawnIntervalEndValue = 1;

    /// <summary>Returns whether the percentages are in ascending order. If not, logs an error.</summary>
    public bool CheckPercentValues() =>
        CheckAscending(
            "BotSpawnRate",
            BotSpawnRateStartPercent,
            BotSpawnRateMidPercent,
            BotSpawnRateEndPercent
        )
        & CheckAscending(
            "BotSpawnInterval",
            BotSpawnIntervalStartPercent,
            BotSpawnIntervalMidPercent,
            BotSpawnIntervalEndPercent
        );

    public float GetBotSpawnRate(float percent) =>
        LerpValue(
            percent,
            (BotSpawnRateStartPercent, BotSpawnRateStartValue),
            (BotSpawnRateMidPercent, BotSpawnRateMidValue),
            (BotSpawnRateEndPercent, BotSpawnRateEndValue)
        );

    public float GetBotSpawnInterval(float percent) =>
        LerpValue(
            percent,
            (BotSpawnIntervalStartPercent, BotSpawnIntervalStartValue),
            (BotSpawnIntervalMidPercent, BotSpawnIntervalMidValue),
            (BotSpawnIntervalEndPercent, BotSpawnIntervalEndValue)
        );

    static float LerpValue(
        float percent,
        (float Percent, float Value) start,
        (float Percent, float Value) mid,
        (float Percent, float Value) end
    )
    {
        var (from, to) = percent <= mid.Percent ? (start, mid) : (mid, end);
        return Maths.Lerp(
            from.Value,
            to.Value,
            Maths.InverseLerp(from.Percent, to.Percent, percent)
        );
    }

    static bool CheckAscending(string settingName, float start, float mid, float end)
    {
        if (start < mid && mid < end)
            return true;
        Log.Error(
            $"{settingName} percent values are incorrect: StartPercent (minimum 0%) should be less than MidPercent and MidPercent should be less than EndPercent (maximum 100%)."
        );
        return false;
    }
}
