using System.Globalization;
using Tolva2.Sdk;

namespace Tolva2.Skins;

/// <summary>A deed that earns a skin: a row of the table of achievements.</summary>
public sealed class SkinAchievement
{
    const int DisabledObjective = -1;
    const int HundredthsOfPercent = 100;

    public required string Id { get; init; }

    public required AchievementKeys Key { get; init; }

    /// <summary>What it earns.</summary>
    public required string SkinId { get; init; }

    public int Objective =>
        FeatureManager.Configuration.Objectives.Config.Objectives.GetValueOrDefault(
            Id,
            DisabledObjective
        );

    public bool IsDisabled => Objective == DisabledObjective;

    /// <summary>The count at which it is done.</summary>
    public int Goal => Objective * ProgressPerObjectiveUnit;

    public bool IsValidated => TolvaStorage.HasKey(ValidationStorageKey);

    /// <summary>What counts as one, where finer parts are counted.</summary>
    int ProgressPerObjectiveUnit =>
        Key is AchievementKeys.GameScore or AchievementKeys.PacificScore ? HundredthsOfPercent : 1;

    string ValidationStorageKey => $"{Id}_v";

    /// <param name="progress">What the player has done so far.</param>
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

    /// <summary>It is done once and for all.</summary>
    public void Validate() =>
        TolvaStorage.SetString(
            ValidationStorageKey,
            Clock.UtcNow.ToString("d", CultureInfo.InvariantCulture)
        );

    /// <summary>Under this name the new skin is told to the statistics.</summary>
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
