namespace Tolva2.Configuration;

/// <summary>Bots come the faster, the more of the arena the player has. Between the three points, the values glide.</summary>
public sealed class BotSpawnPerProgressConfig() : OptionalFeatureConfig(isEnabled: false)
{
    [Limits(0, 100)]
    public float BotSpawnRateStartPercent = 0;

    /// <summary>The chance that an attempt brings a bot.</summary>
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

    [Limits(0, 100)]
    public float BotSpawnIntervalStartPercent = 0;

    /// <summary>Seconds between two attempts.</summary>
    public float BotSpawnIntervalStartValue = 5;

    [Limits(0, 100)]
    public float BotSpawnIntervalMidPercent = 50;
    public float BotSpawnIntervalMidValue = 3;

    [Limits(0, 100)]
    public float BotSpawnIntervalEndPercent = 100;
    public float BotSpawnIntervalEndValue = 1;

    /// <summary>Otherwise the feature stays off.</summary>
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
