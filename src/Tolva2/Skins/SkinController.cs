using Tolva2.Characters;
using Tolva2.Profiles;
using Tolva2.Sdk;

namespace Tolva2.Skins;

/// <summary>Manages all skins: which ones the player has, and which one they wear.</summary>
public sealed class SkinController : IService
{
    public const string CurrentSkin = "CURRENT_SKIN";
    public const string CubeSkin = "CUBE";

    /// <summary>Ids that no skin has, but that are not an error. The cube skin is used for them.</summary>
    static readonly string[] IdsWithoutSkin = ["", "DRAWN_SKIN", "Tuvek"];

    readonly SkinModel[] _skins = DataFiles.Load<SkinModel[]>("skins.json");

    public event Action<SkinModel>? OnSkinSelected;
    public event Action<SkinModel>? OnSkinUnlocked;

    public IReadOnlyList<SkinModel> AllSkinsIncludingNonPurchasable => _skins;

    public bool HasAnyUnlockedSkin =>
        Array.Exists(_skins, skin =>
            skin is { IsLocked: false, IsUsableInSkinShop: true, IsCube: false }
        );

    /// <summary>The player's picture in leaderboards. Shows their skin if they have not chosen a profile picture.</summary>
    public Picture PlayerProfilePicture =>
        ProfileController.HasUserProfilePicture()
            ? ServiceController.Get<ProfileController>().GetUserProfilePicture()
            : GetCurrentSkin().Pictures.Portrait;

    public SkinController()
    {
        var outfits = DataFiles.Load<Dictionary<string, SkinOutfitData[]>>("outfits.json");
        foreach (var skin in _skins)
            skin.Initialize(outfits.GetValueOrDefault(skin.Id) ?? []);
    }

    public void OnServiceInitialize()
    {
        if (
            GetCurrentSkin().IsCharacterPowerSkin
            && !FeatureManager.Configuration.CharacterPowers.Config.IsEnabled
        )
            SetCurrentSkin(GetSkinById(CubeSkin));
        SkinPictures.PreloadMeshes([GetCurrentSkin()]);
        ZandorHalvex.SetCrashReportingCustomData("CurrentSkinId", GetCurrentSkin().Id);
    }

    /// <summary>Returns the skin with this id or former id, or the plain cube if there is none.</summary>
    public SkinModel GetSkinById(string? id)
    {
        if (
            Array.Find(_skins, skin =>
                skin.Id == id || (skin.ObsoleteId != "" && skin.ObsoleteId == id)
            ) is
            { } found
        )
            return found;
        if (!IdsWithoutSkin.Contains(id ?? ""))
            Log.Error($"Skin with id {id} not found. Fallback to cube skin");
        return Array.Find(_skins, skin => skin.Id == CubeSkin)!;
    }

    public SkinModel GetCurrentSkin()
    {
        var id = TolvaStorage.GetString(CurrentSkin);
        var skin = GetSkinById(id);
        if (id != "" && id == skin.ObsoleteId)
            TolvaStorage.SetString(CurrentSkin, skin.Id);
        return skin;
    }

    public void SetCurrentSkin(SkinModel? skin)
    {
        if (skin is null)
        {
            Log.Error("Current skin is null");
            return;
        }
        TolvaStorage.SetString(CurrentSkin, skin.Id);
        TrackingHelper.TrackClick(skin.Id);
        ZandorHalvex.SetCrashReportingCustomData("CurrentSkinId", skin.Id);
        Safely.Raise(OnSkinSelected, skin);
    }

    public bool IsSkinUnlocked(string id) => !GetSkinById(id).IsLocked;

    /// <summary>Unlocks a skin for the player. Does nothing if they already have it.</summary>
    /// <param name="source">How the player got the skin, for analytics.</param>
    /// <param name="setAsCurrent">
    /// Whether the player wears the skin at once. Ignored during a match and if <see cref="NewSkinsRequireManualEquip"/> is true.
    /// </param>
    public SkinModel UnlockSkinById(
        string id,
        string source,
        bool ignoreNotification = false,
        bool setAsCurrent = false,
        bool forceShowNotification = false,
        IReadOnlyDictionary<string, object>? additionalTrackingData = null
    )
    {
        var skin = GetSkinById(id);
        if (!skin.IsLocked)
            return skin;
        skin.SetLocked(false);
        TrackSkinUnlock(skin, source, additionalTrackingData);
        if (!ignoreNotification)
            ServiceController
                .Get<SkinNotificationController>()
                .NotifySkinUnlocked(skin, forceShowNotification);
        if (setAsCurrent && !IsInMatch && !NewSkinsRequireManualEquip)
            SetCurrentSkin(skin);
        Safely.Raise(OnSkinUnlocked, skin);
        return skin;
    }

    /// <summary>
    /// Returns a random skin for a skin token (a prize that stands for any skin of a category), or null if none is left.
    /// </summary>
    /// <param name="excludedSkinIds">Ids of skins that cannot be picked, because they are promised as another prize.</param>
    public SkinModel? GetRandomSkinByToken(
        Currency token,
        bool excludeUnlockedSkins = true,
        IReadOnlyCollection<string>? excludedSkinIds = null
    )
    {
        var current = GetCurrentSkin();
        return GetCategoryForToken(token) is { } category
            ? GetRandomSkin(skin =>
                skin.Category == category
                && skin.IsUsableInSkinShop
                && skin != current
                && !(excludeUnlockedSkins && !skin.IsLocked)
                && excludedSkinIds?.Contains(skin.Id) is not true
            )
            : null;
    }

    /// <summary>
    /// Returns the skin that the player gets for a skin token (a prize that stands for any skin of a category), or null if they
    /// have all skins of the category. The skin is not random, so that it can be shown before the player wins it.
    /// </summary>
    public SkinModel? GetFirstLockedSkinByToken(Currency token) =>
        GetCategoryForToken(token) is { } category
            ? GetShopSkinsByCategory(category).Find(skin => skin.IsLocked)
            : null;

    public bool IsSkinAvailable(Currency token) => GetFirstLockedSkinByToken(token) is not null;

    /// <summary>
    /// Returns a random skin for which <paramref name="fits"/> is true, or null. Never picks secret skins and skins of heroes.
    /// </summary>
    public SkinModel? GetRandomSkin(Predicate<SkinModel> fits)
    {
        var candidates = Array.FindAll(_skins, skin => skin.IsUsableByOpponents && fits(skin));
        return candidates.Length > 0 ? Dice.Game.Pick(candidates) : null;
    }

    /// <summary>
    /// Returns a skin for a bot. It is never the player's skin, and its colour differs from all worn skins if possible. If heroes
    /// are enabled, bots prefer plain cubes and rare skins. Otherwise, most bots are plain cubes.
    /// </summary>
    /// <param name="wornByOthers">Skins of the other characters in the match.</param>
    public SkinModel? GetRandomSkin(IEnumerable<SkinModel> wornByOthers)
    {
        var shop = FeatureManager.Configuration.SkinShop;
        var own = GetCurrentSkin();
        SkinModel[] worn = [.. wornByOthers, own];
        var hasCharacters = FeatureManager.Configuration.CharacterPowers.Config.IsEnabled;
        var wantsCube = Dice.Game.Between(0, 99) > shop.Config.BotCustomSkinChance;
        return GetRandomSkin(skin => IsPreferredForBot(skin) && IsAvailableWithUnusedColour(skin))
            ?? GetRandomSkin(IsAvailableWithUnusedColour)
            ?? Array
                .FindAll(_skins, IsAvailableForBot)
                .MaxBy(skin => worn.Min(other => skin.Colour.DistanceTo(other.Colour)))
            ?? GetRandomSkin(skin => skin != own);

        bool IsPreferredForBot(SkinModel skin) =>
            hasCharacters
                ? skin.IsCube || skin.Category == SkinShopCategories.Rare
                : skin.IsCube == wantsCube;

        bool IsAvailableForBot(SkinModel skin) =>
            skin.IsUsableByOpponents
            && !worn.Contains(skin)
            && !skin.ColourLooksSimilarTo(own)
            && !(shop.IsEnabled && skin.Category == SkinShopCategories.Epic);

        bool IsAvailableWithUnusedColour(SkinModel skin) =>
            IsAvailableForBot(skin) && !Array.Exists(worn, skin.ColourLooksSameAs);
    }

    public List<SkinModel> GetAllShopSkins() => [.. _skins.Where(skin => skin.IsUsableInSkinShop)];

    /// <summary>Returns the skins that the wardrobe shows in a category. Secret skins appear once the player has them.</summary>
    public List<SkinModel> GetShopSkinsByCategory(SkinShopCategories category) =>
        [
            .. _skins.Where(skin =>
                skin.WardrobeCategory == category
                && (
                    skin.IsUsableInSkinShop
                    || skin is { IsLocked: false, IsCharacterPowerSkin: false }
                )
            ),
        ];

    /// <summary>Returns how many skins of a category the player has, besides the cube. Prices can depend on it.</summary>
    public int UnlockedSkinCount(SkinShopCategories category) =>
        GetShopSkinsByCategory(category).Count(skin => !skin.IsLocked && skin.Id != CubeSkin);

    /// <summary>
    /// Whether the player must put on new skins in the wardrobe. True once they have heroes: a new skin would replace the
    /// selected hero.
    /// </summary>
    public static bool NewSkinsRequireManualEquip =>
        ServiceController.Get<CharactersManager>().CanShowPowers
        && !FeatureManager.Configuration.CharacterPowers.Config.ClassicAutoEquip;

    static bool IsInMatch => IGameModeController.Current is { IsInGame: true };

    static SkinShopCategories? GetCategoryForToken(Currency token) =>
        token switch
        {
            Currency.SKIN_COMMON_TOKEN => SkinShopCategories.Common,
            Currency.SKIN_RARE_TOKEN => SkinShopCategories.Rare,
            Currency.SKIN_EPIC_TOKEN => SkinShopCategories.Epic,
            Currency.SKIN_SPECIAL_TOKEN => SkinShopCategories.Special,
            _ => null,
        };

    /// <summary>Reports a new skin to analytics.</summary>
    void TrackSkinUnlock(
        SkinModel skin,
        string source,
        IReadOnlyDictionary<string, object>? details
    )
    {
        var all = new Dictionary<string, object>(details ?? new Dictionary<string, object>());
        all.TryAdd("total_unlocked_count", _skins.Count(known => !known.IsLocked));
        TrackingHelper.TrackNewItem(skin.Id, "skin", source, all);
        ZandorHalvex.LogCrashReportingMessage(
            $"Unlock skin: {skin.Id}, isCurrentlyInGame: {IsInMatch}"
        );
    }
}
