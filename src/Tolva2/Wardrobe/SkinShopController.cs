using System.Globalization;
using Tolva2.Economy;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.WeeklyMissions;

namespace Tolva2.Wardrobe;

/// <summary>Sells random skins, and remembers whether the player has new skins that they have not seen yet.</summary>
public sealed class SkinShopController : IService, IDisposable
{
    const string UnlockTimestampKey = "SkinShopV2_unlockTime_";

    readonly CachedService<SkinController> _skins = new();
    readonly CachedService<WeeklyMissionsController> _missions = new();

    bool _wasWardrobeOpened;

    static SkinShopV2Config Config => FeatureManager.Configuration.SkinShop.Config;

    public void OnServiceInitialize() => _skins.TryGet()?.OnSkinUnlocked += MarkSkinUnseen;

    public void Dispose() => _skins.TryGet()?.OnSkinUnlocked -= MarkSkinUnseen;

    /// <summary>
    /// Returns the skins of a category, sorted for the wardrobe. Rare skins are in the order of the challenges that unlock them.
    /// In other categories, unlocked skins come first, in the order in which they were bought.
    /// </summary>
    public SkinModel[] GetSkinModels(SkinShopCategories category)
    {
        var skins = _skins.Get().GetShopSkinsByCategory(category);
        if (category != SkinShopCategories.Rare || !WeeklyMissionsController.IsEnabled)
            return
            [
                .. skins.OrderBy(skin =>
                    skin.IsLocked ? long.MaxValue : GetPurchaseTimestamp(skin)
                ),
            ];
        return [.. _missions.Get().GetMissionSkins().Intersect(skins).Union(skins)];
    }

    /// <summary>Returns the price of a random skin of this category, or null if none is for sale.</summary>
    public CurrencyAmount? GetPrice(SkinShopCategories category)
    {
        var sink = category switch
        {
            SkinShopCategories.Common => Config.CommonSkinSink,
            SkinShopCategories.Epic => Config.EpicSkinSink,
            _ => null,
        };
        return sink is not null && GetLockedSkins(category).Count > 0
            ? ServiceController.Get<EconomyController>().GetSink(sink)
            : null;
    }

    /// <summary>Buys a random locked skin and unlocks it. Returns null if the player cannot pay or no skin is for sale.</summary>
    public SkinModel? Buy(SkinShopCategories category)
    {
        if (
            GetPrice(category) is not { } price
            || !CurrenciesController.SpendCurrency(price, Placement.skin_shop_v2)
        )
            return null;
        var skin = Dice.Game.Pick(GetLockedSkins(category));
        TolvaStorage.SetString(
            UnlockTimestampKey + skin.Id,
            new DateTimeOffset(Clock.UtcNow)
                .ToUnixTimeSeconds()
                .ToString(CultureInfo.InvariantCulture)
        );
        return _skins
            .Get()
            .UnlockSkinById(skin.Id, "SkinShop", ignoreNotification: true, setAsCurrent: true);
    }

    /// <summary>Call this when the player opens the wardrobe. Skins that they get later are not marked as new.</summary>
    public void OnWardrobeOpened() => _wasWardrobeOpened = true;

    public static bool HasUnseenSkins(SkinShopCategories category) =>
        TolvaStorage.GetInt(GetUnseenSkinsStorageKey(category)) == 1;

    public static void MarkSkinsSeen(SkinShopCategories category)
    {
        if (HasUnseenSkins(category))
            TolvaStorage.SetInt(GetUnseenSkinsStorageKey(category), 0);
    }

    void MarkSkinUnseen(SkinModel skin)
    {
        if (
            !_wasWardrobeOpened
            && skin.Category is SkinShopCategories.Common or SkinShopCategories.Rare
        )
            TolvaStorage.SetInt(GetUnseenSkinsStorageKey(skin.Category), 1);
    }

    List<SkinModel> GetLockedSkins(SkinShopCategories category) =>
        _skins.Get().GetShopSkinsByCategory(category).FindAll(skin => skin.IsLocked);

    static long GetPurchaseTimestamp(SkinModel skin) =>
        TolvaStorage.GetLong(UnlockTimestampKey + skin.Id);

    static string GetUnseenSkinsStorageKey(SkinShopCategories category) => $"Unseen{category}Skins";
}
