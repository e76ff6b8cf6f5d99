using System.Globalization;
using Tolva2.Sdk;

namespace Tolva2.Skins;

/// <summary>An achievement that unlocks a skin. Loaded from achievements.json.</summary>
public sealed class SkinAchievement
{
    const int DisabledObjective = -1;
    const int HundredthsOfPercent = 100;

    public required string Id { get; init; }

    public required AchievementKeys Key { get; init; }

    public required string SkinId { get; init; }

    public int Objective =>
        FeatureManager.Configuration.Objectives.Config.Objectives.GetValueOrDefault(
            Id,
            DisabledObjective
        );

    public bool IsDisabled => Objective == DisabledObjective;

    /// <summary>
    /// The <see cref="Objective"/> in the unit of the saved statistic. Land is saved in hundredths of a percent.
    /// </summary>
    public int Goal => Objective * ProgressPerObjectiveUnit;

    public bool IsValidated => TolvaStorage.HasKey(ValidationStorageKey);

    /// <summary>How much the saved statistic grows for each 1 of the <see cref="Objective"/>.</summary>
    int ProgressPerObjectiveUnit =>
        Key is AchievementKeys.GameScore or AchievementKeys.PacificScore ? HundredthsOfPercent : 1;

    string ValidationStorageKey => $"{Id}_v";

    /// <summary>Returns the achievement's description and progress, to show them to the player.</summary>
    /// <param name="progress">Current value of the saved statistic.</param>
    public SkinUnlockRequirement MakeUnlockRequirement(int progress) =>
        new(GetDescription(), Math.Min(progress / ProgressPerObjectiveUnit, Objective), Objective);

    string GetDescription()
    {
        LocalizationParametersController.SetParameter(
            "ACHIEVEMENT_GOAL",
            Objective.ToString("N0", Localization.NumberFormat)
        );
        return LocalizationManager.GetTranslation($"Achievement/{Key}");
    }

    /// <summary>Marks the achievement as completed, so that it unlocks its skin only once.</summary>
    public void Validate() =>
        TolvaStorage.SetString(
            ValidationStorageKey,
            Clock.UtcNow.ToString("d", CultureInfo.InvariantCulture)
        );

    /// <summary>Returns the name that analytics gives to this way to get the skin. It contains the statistic's value.</summary>
    public string GetTrackingSource(int progress) =>
        Key switch
        {
            AchievementKeys.GameScore => $"MapXpc{progress}",
            AchievementKeys.PacificScore => $"PacificMapXpc_{progress}",
            AchievementKeys.ConsecutiveDays => $"ConsecutiveDays_{progress}d",
            AchievementKeys.Kill => $"KillXPlayers_{progress}",
            AchievementKeys.Multikill => $"MultiKill_{progress}",
            AchievementKeys.SecondsOutsideZone => $"TimeOutsideZone_{progress}",
            AchievementKeys.Revive => $"Revive_{progress}",
            _ => $"{Key}{progress}",
        };
}
