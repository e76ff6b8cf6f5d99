using Tolva2.Characters;
using Tolva2.Match;
using Tolva2.Missions;
using Tolva2.Profiles;
using Tolva2.Scenery;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Skins;

/// <summary>Manages all skins: which ones the player has, and which one they wear.</summary>
public sealed class SkinController : IService
{
    public const string CurrentSkin = "CURRENT_SKIN";
    public const string CubeSkin = "CUBE";

    /// <summary>
    /// How much lightness counts when the colours of two lands are compared, from 0 to 1. Hue counts fully, because players call
    /// lilac and dark purple by the same name.
    /// </summary>
    const float LightnessWeight = 0.5f;

    /// <summary>Lands whose colours differ by this much are easy to tell apart, like red and orange.</summary>
    const float DistinctColourDistance = 0.1f;

    /// <summary>Smallest such distance in a crowded arena.</summary>
    const float CrowdDistance = 0.09f;

    /// <summary>How many of the nearest characters, with the player, always count as neighbours of a new bot.</summary>
    const int MinNeighbours = 5;

    /// <summary>If more colours than this are taken, a new bot may resemble distant ones. The player's colour counts twice.</summary>
    const int MaxDistinctColours = 9;

    /// <summary>Smallest such distance from other characters if no skin has <see cref="CrowdDistance"/> from all.</summary>
    const float FarApartDistance = 0.045f;

    /// <summary>Land whose colour differs by this much in OKLab is visible on the ground.</summary>
    const float VisibleOnGroundDistance = 0.14f;

    /// <summary>Land whose colour differs by this much in OKLab does not look like water.</summary>
    const float VisibleInWaterDistance = 0.12f;

    /// <summary>Bots get a random skin whose difference from others is at least this fraction of the largest one.</summary>
    const float GoodEnoughFraction = 0.95f;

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
    /// Returns a skin for a bot. It is never the player's skin, and its land differs clearly from all other land if possible. If
    /// heroes are enabled, bots prefer plain cubes and rare skins. Otherwise, most bots are plain cubes.
    /// </summary>
    /// <param name="wornByOthers">
    /// Skins of the other characters in the match, the nearest first. If the arena is crowded, the bot's land may resemble that of
    /// the last ones.
    /// </param>
    /// <param name="ground">Colour of the ground, from which the bot's land must stand out. Null if skins do not colour land.</param>
    public SkinModel? GetRandomSkin(IEnumerable<SkinModel> wornByOthers, Colour? ground = null)
    {
        var shop = FeatureManager.Configuration.SkinShop;
        var own = GetCurrentSkin();
        SkinModel[] worn = [own, .. wornByOthers];
        var hasCharacters = FeatureManager.Configuration.CharacterPowers.Config.IsEnabled;
        var wantsCube = Dice.Game.Between(0, 99) > shop.Config.BotCustomSkinChance;
        var available = Array.FindAll(_skins, IsAvailableForBot);
        var clear = Array.FindAll(available, skin =>
            (ground is not { } top || skin.StandsOutFromGround(top)) && !RepeatsColour(skin, worn)
        );
        Colour[] taken = [.. worn.Select(skin => skin.Colour)];
        var neighbourPattern = worn.ElementAtOrDefault(1)?.Pattern;
        var visible = Array.FindAll(available, skin =>
            GetDistance(skin, ground ?? Palette.Ground) > VisibleOnGroundDistance
            && GetDistance(skin, Palette.WaterBottom) > VisibleInWaterDistance
        );
        var unlikeGround = Array.FindAll(visible, skin =>
            !skin.IsShadeOfGround(ground ?? Palette.Ground)
        );
        var unlikeNeighbours = Array.FindAll(unlikeGround, skin =>
            !SharesColourNameWithNeighbour(skin, worn)
        );
        // Distant land may have the same colour, but then another pattern.
        var withoutLookalike = Array.FindAll(unlikeNeighbours, skin =>
            !Array.Exists(worn, other =>
                other.Pattern == skin.Pattern && skin.Colour.HasSameNameAs(other.Colour)
            )
        );
        // In a crowded arena, dark green land on a green meadow is clearer than pink land beside pink land. Orange on sand comes
        // later.
        return PickDistinctSkin(clear.Where(IsPreferredForBot), taken, neighbourPattern)
            ?? PickDistinctSkin(clear, taken, neighbourPattern)
            ?? PickSkinDistinctFromNeighbours(withoutLookalike, taken, neighbourPattern)
            ?? PickSkinDistinctFromNeighbours(unlikeNeighbours, taken, neighbourPattern)
            ?? PickSkinDistinctFromNeighbours(unlikeGround, taken, neighbourPattern)
            ?? PickSkinDistinctFromNeighbours(visible, taken, neighbourPattern)
            ?? PickDistinctSkin(visible, taken, neighbourPattern, minDistance: 0)
            ?? GetRandomSkin(skin => skin != own);

        bool IsPreferredForBot(SkinModel skin) =>
            hasCharacters
                ? skin.IsCube || skin.Category == SkinShopCategories.Rare
                : skin.IsCube == wantsCube;

        static float GetDistance(SkinModel skin, Colour colour) =>
            Vector3.Distance(skin.Colour.ToOklab(), colour.ToOklab());

        bool IsAvailableForBot(SkinModel skin) =>
            skin.IsUsableByOpponents
            && !worn.Contains(skin)
            && !skin.ColourLooksSimilarTo(own)
            && (ground is null || skin.TrailMatchesLandColour)
            && !(shop.IsEnabled && skin.Category == SkinShopCategories.Epic);
    }

    /// <summary>
    /// Returns whether players would call the land by the same colour as other land in the match, such as purple. Even lime and
    /// turquoise count as the same colour, because many matches would be full of green otherwise.
    /// </summary>
    public static bool RepeatsColour(SkinModel skin, IEnumerable<SkinModel> others) =>
        others.Any(other =>
            skin.Colour.HasSameNameAs(other.Colour)
            || (skin.Colour.IsGreen() && other.Colour.IsGreen())
        );

    /// <summary>Returns whether players would call the land by the same colour as that of one of the first characters.</summary>
    /// <param name="others">Skins of the player and then of the other characters, the nearest first.</param>
    static bool SharesColourNameWithNeighbour(SkinModel skin, IEnumerable<SkinModel> others) =>
        others.Take(MinNeighbours).Any(other => skin.Colour.HasSameNameAs(other.Colour));

    /// <summary>Returns one of the skins whose land differs most from all given colours, or null if none differs enough.</summary>
    /// <param name="neighbourPattern">
    /// Pattern of the nearest character's land, or null. The skin has another pattern if possible.
    /// </param>
    /// <param name="minDistance">How much the land must differ from each colour, as OKLab with less lightness.</param>
    public static SkinModel? PickDistinctSkin(
        IEnumerable<SkinModel> skins,
        IEnumerable<Colour> colours,
        LandPattern? neighbourPattern,
        float minDistance = DistinctColourDistance
    )
    {
        Vector3[] taken = [.. colours.Select(GetTone)];
        var rated = skins
            .Select(skin => (Skin: skin, Distance: GetSmallestDistance(GetTone(skin.Colour))))
            .Where(rating => rating.Distance >= minDistance)
            .ToArray();
        if (rated.Length == 0)
            return null;
        if (Array.Exists(rated, HasOtherPattern))
            rated = Array.FindAll(rated, HasOtherPattern);
        var enough = rated.Max(rating => rating.Distance) * GoodEnoughFraction;
        return Dice.Game.Pick(Array.FindAll(rated, rating => rating.Distance >= enough)).Skin;

        float GetSmallestDistance(Vector3 land) =>
            taken.Min(colour => Vector3.Distance(colour, land));

        bool HasOtherPattern((SkinModel Skin, float Distance) rating) =>
            rating.Skin.Pattern != neighbourPattern;
    }

    static Vector3 GetTone(Colour colour) => colour.ToOklab() * new Vector3(LightnessWeight, 1, 1);

    /// <summary>
    /// Returns a skin for a crowded arena, in which no skin differs clearly from all colours: one that differs from as many as
    /// possible, counted from the first. Null if none differs from the first <see cref="MinNeighbours"/>, or from all if there are
    /// at most <see cref="MaxDistinctColours"/>.
    /// </summary>
    static SkinModel? PickSkinDistinctFromNeighbours(
        SkinModel[] skins,
        Colour[] colours,
        LandPattern? neighbourPattern
    )
    {
        var unlike = Array.FindAll(skins, skin =>
            Array.TrueForAll(colours, colour =>
                Vector3.Distance(GetTone(colour), GetTone(skin.Colour)) >= FarApartDistance
            )
        );
        var minCount = colours.Length > MaxDistinctColours ? MinNeighbours : colours.Length;
        for (var count = colours.Length; count >= minCount; count--)
        {
            var nearest = colours.Take(count);
            if (PickDistinctSkin(unlike, nearest, neighbourPattern, CrowdDistance) is { } skin)
                return skin;
        }
        return null;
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

    /// <summary>Reports a new skin to analytics and to missions that count skins.</summary>
    void TrackSkinUnlock(
        SkinModel skin,
        string source,
        IReadOnlyDictionary<string, object>? details
    )
    {
        var all = new Dictionary<string, object>(details ?? new Dictionary<string, object>());
        all.TryAdd("total_unlocked_count", _skins.Count(known => !known.IsLocked));
        TrackingHelper.TrackNewItem(skin.Id, "skin", source, all);
        var missions = ServiceController.Get<MissionProgressController>();
        missions.RegisterProgress(MissionMetrics.Skins, 1);
        missions.RegisterProgress(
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
