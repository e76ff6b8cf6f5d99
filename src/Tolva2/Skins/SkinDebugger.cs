using Tolva2.Debugging;

namespace Tolva2.Skins;

/// <summary>Debug menu in which testers lock and unlock skins.</summary>
public sealed class SkinDebugger : IService, IDebuggable, ISaveStateDelegate
{
    const int SkinsPerPage = 5;

    readonly CachedService<SkinController> _skins = new();

    public void OnServiceInitialize()
    {
        ServiceController.Get<TolvaDebugger>().Add(this, "Skins");
        ServiceController.Get<SaveStateController>().AddDelegate(nameof(SkinController), this);
    }

    public void DrawDebuggerMenu(FieldGroup group)
    {
        foreach (var category in Enum.GetValues<SkinShopCategories>())
        {
            var skins = _skins
                .Get()
                .AllSkinsIncludingNonPurchasable.Where(skin => skin.Category == category)
                .ToArray();
            if (skins.Length > 0)
                group.ListField(
                    $"{category} Skins",
                    () => Array.ConvertAll(skins, MakeListItem),
                    SkinsPerPage,
                    ToggleSkinLock
                );
        }
    }

    public void ApplySaveState(SaveStateIds id)
    {
        var skins = _skins.Get();
        WearCubeSkin();
        foreach (var category in Enum.GetValues<SkinShopCategories>())
        {
            var left = GetPresetUnlockedSkinCount(category, id);
            foreach (var skin in skins.GetShopSkinsByCategory(category))
                if (skin.Id != SkinController.CubeSkin)
                    skin.SetLocked(left-- <= 0);
        }
    }

    public IEnumerable<KeyValuePair<string, object>> BuildCurrentSaveState() =>
        from skin in _skins.Get().GetAllShopSkins()
        where !skin.IsLocked
        select KeyValuePair.Create<string, object>(skin.Id, 0);

    public void ResetToValue(IReadOnlyDictionary<string, object> state)
    {
        WearCubeSkin();
        foreach (var skin in _skins.Get().GetAllShopSkins())
            skin.SetLocked(!state.ContainsKey(skin.Id));
    }

    static ListFieldItem MakeListItem(SkinModel skin) =>
        new(skin.Title + (skin.IsLocked ? " (✗)" : " (✓)"), skin.Id, () => skin.Icon, skin.Id);

    void ToggleSkinLock(string skinId)
    {
        var skin = _skins.Get().GetSkinById(skinId);
        skin.SetLocked(!skin.IsLocked);
    }

    /// <summary>Puts on the cube, because the skin that the player wears may be locked next.</summary>
    void WearCubeSkin()
    {
        var skins = _skins.Get();
        skins.SetCurrentSkin(skins.GetSkinById(SkinController.CubeSkin));
    }

    /// <summary>Returns how many skins of a category a save state for testers unlocks, besides the cube.</summary>
    static int GetPresetUnlockedSkinCount(SkinShopCategories category, SaveStateIds saveStateId)
    {
        var (common, rare, epic, special) = saveStateId switch
        {
            SaveStateIds.Onboarded => (4, 0, 0, 0),
            SaveStateIds.MediumProgression => (7, 4, 0, 0),
            SaveStateIds.AdvancedProgression => (21, 20, 3, 1),
            SaveStateIds.CompletedProgression => (21, 24, 5, 2),
            SaveStateIds.CompletedWithGoldenShield => (21, 24, 7, 4),
            _ => (0, 0, 0, 0),
        };
        return category switch
        {
            SkinShopCategories.Common => common,
            SkinShopCategories.Rare => rare,
            SkinShopCategories.Epic => epic,
            SkinShopCategories.Special => special,
            _ => 0,
        };
    }
}
