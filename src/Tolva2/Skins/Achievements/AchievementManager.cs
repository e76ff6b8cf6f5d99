namespace Tolva2.Skins;

/// <summary>Counts what the player does, and gives the skins that are earned by it.</summary>
public sealed class AchievementManager : IService
{
    readonly CachedService<SkinController> _skins = new();
    readonly SkinAchievement[] _achievements = DataFiles.Load<SkinAchievement[]>(
        "achievements.json"
    );

    /// <summary>What counts only until the game ends.</summary>
    readonly Dictionary<AchievementKeys, int> _temporary = [];

    /// <summary>Says what earns a skin where challenges have taken the place of achievements. Whoever keeps them sets this.</summary>
    public Func<SkinModel, SkinUnlockRequirement?>? UnlockRequirementProvider { get; set; }

    /// <summary>Without challenges, deeds are the only way to the rare skins.</summary>
    public static bool EnableAchievements =>
        !FeatureManager.Configuration.WeeklyMissions.Config.IsEnabled;

    public void OnServiceInitialize()
    {
        if (EnableAchievements)
            RecategoriseSkinsOfDisabledAchievements();
    }

    /// <summary>Nothing for a skin that is had in another way, or not at all for now.</summary>
    public SkinUnlockRequirement? GetUnlockRequirement(SkinModel skin)
    {
        if (!EnableAchievements)
            return UnlockRequirementProvider?.Invoke(skin);
        return GetAchievementForSkin(skin.Id) is { IsDisabled: false } achievement
            ? achievement.MakeUnlockRequirement(GetData(achievement.Key))
            : null;
    }

    public SkinAchievement? GetAchievementForSkin(string skinId) =>
        Array.Find(_achievements, achievement => achievement.SkinId == skinId);

    public int GetData(AchievementKeys key) =>
        _temporary.TryGetValue(key, out var value) ? value : TolvaStorage.GetInt($"{key}");

    public void SetTemporaryData(AchievementKeys key, int newData)
    {
        if (!EnableAchievements)
            return;
        _temporary[key] = newData;
        CheckValidation(key);
    }

    /// <param name="best">A smaller number does not replace a larger one.</param>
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
                Reward(achievement, count);
    }

    void Reward(SkinAchievement achievement, int count)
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

    /// <summary>Skins whose deed is switched off stand among the epic and the common ones in turn.</summary>
    void RecategoriseSkinsOfDisabledAchievements()
    {
        var shelf = SkinShopCategories.Epic;
        foreach (var achievement in _achievements)
            if (achievement.IsDisabled)
            {
                _skins.Get().GetSkinById(achievement.SkinId).WardrobeCategory = shelf;
                shelf =
                    shelf == SkinShopCategories.Epic
                        ? SkinShopCategories.Common
                        : SkinShopCategories.Epic;
            }
    }
}
