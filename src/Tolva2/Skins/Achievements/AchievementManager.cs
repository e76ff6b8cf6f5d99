using Tolva2.WeeklyMissions;

namespace Tolva2.Skins;

/// <summary>Keeps the player's statistics for achievements, and unlocks a skin for each completed achievement.</summary>
public sealed class AchievementManager : IService
{
    readonly CachedService<SkinController> _skins = new();
    readonly SkinAchievement[] _achievements = DataFiles.Load<SkinAchievement[]>(
        "achievements.json"
    );

    /// <summary>Statistics that are not saved. They are lost when the game closes.</summary>
    readonly Dictionary<AchievementKeys, int> _temporary = [];

    /// <summary>Whether achievements unlock skins. If weekly missions are enabled, those unlock the skins instead.</summary>
    public static bool EnableAchievements =>
        !FeatureManager.Configuration.WeeklyMissions.Config.IsEnabled;

    public void OnServiceInitialize()
    {
        if (EnableAchievements)
            RecategoriseSkinsOfDisabledAchievements();
    }

    /// <summary>Returns what the player must do to unlock a skin, or null if no achievement or mission unlocks it.</summary>
    public SkinUnlockRequirement? GetUnlockRequirement(SkinModel skin)
    {
        if (!EnableAchievements)
            return ServiceController
                .TryGet<WeeklyMissionsController>()
                ?.GetChallengeRequirement(skin);
        return GetAchievementForSkin(skin.Id) is { IsDisabled: false } achievement
            ? achievement.MakeUnlockRequirement(GetData(achievement.Key))
            : null;
    }

    public SkinAchievement? GetAchievementForSkin(string skinId) =>
        Array.Find(_achievements, achievement => achievement.SkinId == skinId);

    public int GetData(AchievementKeys key) =>
        _temporary.TryGetValue(key, out var value) ? value : TolvaStorage.GetInt($"{key}");

    /// <summary>Like <see cref="SetPersistentData"/>, but the value is lost when the game closes.</summary>
    public void SetTemporaryData(AchievementKeys key, int newData)
    {
        if (!EnableAchievements)
            return;
        _temporary[key] = newData;
        CheckValidation(key);
    }

    /// <summary>Saves a statistic, and unlocks the skins of achievements that it completes.</summary>
    /// <param name="best">Whether to save the value only if it is higher than the saved one.</param>
    public void SetPersistentData(AchievementKeys key, int newData, bool best)
    {
        if (!EnableAchievements)
            return;
        if (!best || GetData(key) < newData)
            TolvaStorage.SetInt($"{key}", newData);
        CheckValidation(key);
    }

    public void IncrementPersistentData(AchievementKeys key, int increment) =>
        SetPersistentData(key, GetData(key) + increment, best: false);

    void CheckValidation(AchievementKeys key)
    {
        var count = GetData(key);
        foreach (var achievement in _achievements)
            if (
                achievement.Key == key
                && !achievement.IsDisabled
                && count >= achievement.Goal
                && !achievement.IsValidated
            )
                CompleteAchievement(achievement, count);
    }

    void CompleteAchievement(SkinAchievement achievement, int count)
    {
        achievement.Validate();
        _skins
            .Get()
            .UnlockSkinById(
                achievement.SkinId,
                achievement.GetTrackingSource(count),
                setAsCurrent: true
            );
    }

    /// <summary>Puts skins whose achievement is disabled on sale, half of them as epic and half as common skins.</summary>
    void RecategoriseSkinsOfDisabledAchievements()
    {
        var category = SkinShopCategories.Epic;
        foreach (var achievement in _achievements)
            if (achievement.IsDisabled)
            {
                _skins.Get().GetSkinById(achievement.SkinId).WardrobeCategory = category;
                category =
                    category == SkinShopCategories.Epic
                        ? SkinShopCategories.Common
                        : SkinShopCategories.Epic;
            }
    }
}
