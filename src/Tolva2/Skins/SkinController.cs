using Tolva2.Characters;
using Tolva2.Match;
using Tolva2.Missions;
using Tolva2.Profiles;
using Tolva2.Sdk;

namespace Tolva2.Skins;

/// <summary>Knows every skin, which ones the player has, and which one the player wears.</summary>
public sealed class SkinController : IService
{
    public const string CurrentSkin = "CURRENT_SKIN";
    public const string CubeSkin = "CUBE";

    /// <summary>Ids that stand for no skin and are no mistake either.</summary>
    static readonly string[] IdsWithoutSkin = ["", "DRAWN_SKIN", "Tuvek"];

    readonly SkinModel[] _skins = DataFiles.Load<SkinModel[]>("skins.json");

    public event Action<SkinModel>? OnSkinSelected;
    public event Action<SkinModel>? OnSkinUnlocked;

    public IReadOnlyList<SkinModel> AllSkinsIncludingNonPurchasable => _skins;

    public bool HasAnyUnlockedSkin =>
        Array.Exists(_skins, skin =>
            skin is { IsLocked: false, IsUsableInSkinShop: true, IsCube: false }
        );

    /// <summary>For lists of players: who has no picture of the own is known by the skin.</summary>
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

    /// <summary>The plain cube where there is no such skin.</summary>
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

    /// <summary>Gives a skin to the player. One that the player has already changes nothing.</summary>
    /// <param name="source">Who gives it.</param>
    /// <param name="setAsCurrent">The player wears it at once, unless a match is running.</param>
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
                .TryGet<SkinNotificationController>()
                ?.NotifySkinUnlocked(skin, forceShowNotification);
        if (setAsCurrent && !IsInMatch && !NewSkinsRequireManualEquip)
            SetCurrentSkin(skin);
        Safely.Raise(OnSkinUnlocked, skin);
        return skin;
    }

    /// <summary>A skin of the shop, of the kind that this token stands for; nothing where the player has them all.</summary>
    /// <param name="excludedSkinIds">Ids of those that are promised elsewhere.</param>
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

    /// <summary>What a prize of this kind will be: the same until the player has it. Nothing where none is left.</summary>
    public SkinModel? GetFirstLockedSkinByToken(Currency token) =>
        GetCategoryForToken(token) is { } category
            ? GetShopSkinsByCategory(category).Find(skin => skin.IsLocked)
            : null;

    public bool IsSkinAvailable(Currency token) => GetFirstLockedSkinByToken(token) is not null;

    /// <summary>One of those that chance may draw and that fit.</summary>
    public SkinModel? GetRandomSkin(Predicate<SkinModel> fits)
    {
        var candidates = Array.FindAll(_skins, skin => skin.IsUsableByOpponents && fits(skin));
        return candidates.Length > 0 ? Dice.Game.Pick(candidates) : null;
    }

    /// <summary>
    /// A skin for a bot: never like the player's, and unlike the others as long as there are any. Beside characters it is a plain cube
    /// or the prize of a challenge, without them mostly a cube.
    /// </summary>
    /// <param name="wornByOthers">Nobody else shall look like these.</param>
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
                .MaxBy(skin => worn.Min(skin.GetColourDistance))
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

    /// <summary>Those of the shop, and the secret ones that the player has found.</summary>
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

    /// <summary>How many of a kind the player has, besides the cube that everybody has. Prices may grow with it.</summary>
    public int UnlockedSkinCount(SkinShopCategories category) =>
        GetShopSkinsByCategory(category).Count(skin => !skin.IsLocked && skin.Id != CubeSkin);

    /// <summary>Whoever knows powers may not like to lose the chosen one to a new skin.</summary>
    public static bool NewSkinsRequireManualEquip =>
        ServiceController.TryGet<CharactersManager>() is { CanShowPowers: true }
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

    /// <summary>Tells the statistics and the missions of a new skin.</summary>
    void TrackSkinUnlock(
        SkinModel skin,
        string source,
        IReadOnlyDictionary<string, object>? details
    )
    {
        var all = new Dictionary<string, object>(details ?? new Dictionary<string, object>());
        all.TryAdd("total_unlocked_count", _skins.Count(known => !known.IsLocked));
        TrackingHelper.TrackNewItem(skin.Id, "skin", source, all);
        var missions = ServiceController.TryGet<MissionProgressController>();
        missions?.RegisterProgress(MissionMetrics.Skins, 1);
        missions?.RegisterProgress(
            skin.Category switch
            {
                SkinShopCategories.Rare => MissionMetrics.RareSkins,
                SkinShopCategories.Epic => MissionMetrics.EpicSkins,
                SkinShopCategories.Special => MissionMetrics.SpecialSkins,
                _ => MissionMetrics.CommonSkins,
            },
            1
        );
        ZandorHalvex.LogCrashReportingMessage(
            $"Unlock skin: {skin.Id}, isCurrentlyInGame: {IsInMatch}"
        );
    }
}
