using System.ComponentModel.DataAnnotations;

namespace Tolva2.Configuration;

/// <summary>Arenas and bots that grow with the countries won.</summary>
public sealed class DynamicDifficultyConfig() : OptionalFeatureConfig(isEnabled: false)
{
    public int BotsCountryFirstTimeAppearance = 0;

    /// <summary>In matches; -1 stands for never, here and for power-ups.</summary>
    [Limits(-1)]
    public int ColorpumpFirstTimeAppearance = -1;
    public int ColorpumpCountryFirstTimeAppearance = 0;

    [Limits(-1)]
    public int PowerupFirstTimeAppearance = -1;
    public int PowerupCountryFirstTimeAppearance = 0;

    /// <summary>Takes the place of the tiers in difficulty.json.</summary>
    [JsonText(typeof(DynamicDifficultySettingsModel))]
    public string Json = "";
}

/// <summary>One tier for each country won; then the looping ones again and again, each time a little harder.</summary>
public sealed class DynamicDifficultySettingsModel
{
    public DynamicDifficultyTierModel[] Onboarding = [];

    [MinLength(1)]
    public DynamicDifficultyTierModel[] Looping = [new()];
    public float MapSizeLoopMultiplier = 1;
    public float MaxBotsLoopAddend = 0;
    public float MapSizeLowerLimit = 0;
    public float MapSizeUpperLimit = float.MaxValue;
    public int MaxBotsLowerLimit = 0;
    public int MaxBotsUpperLimit = int.MaxValue;

    /// <summary>Who comes to a limit stays there: the tiers grow no further.</summary>
    public DynamicDifficultyTierModel GetTier(int conqueredCountryCount)
    {
        if (conqueredCountryCount < Onboarding.Length)
            return Onboarding[conqueredCountryCount];
        var (passes, index) = Math.DivRem(
            conqueredCountryCount - Onboarding.Length,
            Looping.Length
        );
        var tiers = Looping;
        for (var isAtLimit = false; passes > 0 && !isAtLimit; passes--)
        {
            var harder = Array.ConvertAll(tiers, MakeHarder);
            tiers = Array.ConvertAll(harder, ClampToLimits);
            isAtLimit = !tiers.SequenceEqual(harder);
        }
        return tiers[index];
    }

    DynamicDifficultyTierModel MakeHarder(DynamicDifficultyTierModel tier) =>
        new()
        {
            MapSize = tier.MapSize * MapSizeLoopMultiplier,
            MaxBots = tier.MaxBots + MaxBotsLoopAddend,
        };

    DynamicDifficultyTierModel ClampToLimits(DynamicDifficultyTierModel tier) =>
        new()
        {
            MapSize = MathF.Min(MathF.Max(tier.MapSize, MapSizeLowerLimit), MapSizeUpperLimit),
            MaxBots = MathF.Min(MathF.Max(tier.MaxBots, MaxBotsLowerLimit), MaxBotsUpperLimit),
        };
}

public sealed record DynamicDifficultyTierModel
{
    /// <summary>The area of the arena, beside that of the country's outline.</summary>
    public float MapSize = 1;
    public float MaxBots = 0;
}
