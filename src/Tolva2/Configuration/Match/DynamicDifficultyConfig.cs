using System.ComponentModel.DataAnnotations;

namespace Tolva2.Configuration;

/// <summary>Makes arenas larger and adds more bots when the player conquers countries.</summary>
public sealed class DynamicDifficultyConfig() : OptionalFeatureConfig(isEnabled: false)
{
    public int BotsCountryFirstTimeAppearance = 0;

    /// <summary>
    /// Number of matches after which colour pumps appear, even if the player has conquered fewer countries than
    /// <see cref="ColorpumpCountryFirstTimeAppearance"/>. With -1, only the countries count.
    /// </summary>
    [Limits(-1)]
    public int ColorpumpFirstTimeAppearance = -1;
    public int ColorpumpCountryFirstTimeAppearance = 0;

    /// <summary>
    /// Number of matches after which power-ups appear, even if the player has conquered fewer countries than
    /// <see cref="PowerupCountryFirstTimeAppearance"/>. With -1, only the countries count.
    /// </summary>
    [Limits(-1)]
    public int PowerupFirstTimeAppearance = -1;
    public int PowerupCountryFirstTimeAppearance = 0;

    /// <summary>JSON that replaces data/difficulty.json, or an empty string.</summary>
    [JsonText(typeof(DynamicDifficultySettingsModel))]
    public string Json = "";
}

/// <summary>
/// The difficulty tier for each number of conquered countries. The player goes through the tiers in <see cref="Onboarding"/> once
/// and then repeats those in <see cref="Looping"/>, which become harder each time.
/// </summary>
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

    /// <summary>Returns the tier for a number of conquered countries. Once one reaches its limit, none becomes harder.</summary>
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
    /// <summary>Area of the arena, as a multiple of the area of the country's outline.</summary>
    public float MapSize = 1;
    public float MaxBots = 0;
}
