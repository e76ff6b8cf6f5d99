using Tolva2.Scenery;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Skins;

/// <summary>The look of a character, with the colours of its land and trail. Loaded from skins.json.</summary>
[UnusedInGame(
    nameof(OnLockChanged),
    Reason = "the wardrobe reads the state of each skin when it opens"
)]
public sealed class SkinModel
{
    const string UnlockedKey = "UNLOCKED_SKIN_";

    /// <summary>How much lighter the land is on dark ground, from 0 (same colour) to 1 (white).</summary>
    const float LightOnDarkGround = 0.15f;

    SkinShopCategories? _wardrobeCategory;
    SkinOutfitData? _outfit;

    public event Action<bool>? OnLockChanged;

    public required string Id { get; init; }

    /// <summary>Colour of the land. The cube and the trail have it too, unless they have their own colour.</summary>
    public required Colour Colour { get; init; }

    /// <summary>Former id, which old saves may still contain. Empty if the id has never changed.</summary>
    public string ObsoleteId { get; init; } = "";

    public SkinShopCategories Category { get; init; }

    public bool IsUnlockedByDefault { get; init; }

    public bool IsUsableInSkinShop { get; init; } = true;

    /// <summary>Whether the skin can be picked at random, for a bot or as a prize.</summary>
    public bool IsUsableByOpponents { get; init; } = true;

    /// <summary>Whether the skin belongs to a hero (a character with powers). The player gets it only with that hero.</summary>
    public bool IsCharacterPowerSkin { get; init; }

    /// <summary>Colour of the cube, or null if the cube has the colour of the land.</summary>
    public Colour? Body { get; init; }

    /// <summary>Colour of the land on dark ground, or null to use a lighter shade of <see cref="Colour"/>.</summary>
    public Colour? DarkColour { get; init; }

    /// <summary>Colour of the trail, or null if the trail has the colour of the land.</summary>
    public Colour? Trail { get; init; }

    public LandPattern Pattern { get; init; }

    /// <summary>What the cube wears, such as ears or a hat. A colour can follow the name of a part: "Scarf #FF5B6E".</summary>
    public IReadOnlyList<string> Parts { get; init; } = [];

    /// <summary>Particles that the character emits, or null if it emits none.</summary>
    public SkinParticleEffect? Effect { get; init; }

    public bool IsLocked { get; private set; }

    /// <summary>
    /// Category that shows the skin in the wardrobe. Differs from <see cref="Category"/> if the skin's achievement is disabled.
    /// </summary>
    public SkinShopCategories WardrobeCategory
    {
        get => _wardrobeCategory ?? Category;
        internal set => _wardrobeCategory = value;
    }

    public string Title => LocalizationManager.GetTranslation(TitleTranslationKey);

    string TitleTranslationKey => field ??= $"Skins/{(IsCube ? SkinController.CubeSkin : Id)}";

    /// <summary>Whether the skin is a plain cube, without ears, hats or other parts.</summary>
    public bool IsCube => Parts.Count == 0;

    /// <summary>All outfits of the skin. The first is the default outfit, which everybody has.</summary>
    public IReadOnlyList<SkinOutfitData> SkinOutfits
    {
        get => field ??= [MakeDefaultOutfit()];
        private set;
    }

    /// <summary>The outfit that the player has chosen for this skin. It is shown wherever the skin appears.</summary>
    public SkinOutfitData WornOutfit => _outfit ?? SkinOutfits[0];

    public Colour SkinColor => WornOutfit.Body;

    public Colour ZoneColor =>
        GroundColours.Current == GroundColours.Light
            ? Colour
            : DarkColour ?? Colour.Lighter(LightOnDarkGround);

    public Colour TrailColor => Trail ?? ZoneColor;

    public SkinPictures Pictures => WornOutfit.Pictures;

    /// <summary>Picture of the skin for menus. A setting decides whether it shows the worn outfit or the default one.</summary>
    public Picture Icon => PicturesInMenus.FullBody;

    /// <summary>The pictures of the outfit that <see cref="Icon"/> shows.</summary>
    public SkinPictures PicturesInMenus =>
        (
            FeatureManager.Configuration.CharacterOutfits.Config.UseOutfitAsPreview
                ? WornOutfit
                : SkinOutfits[0]
        ).Pictures;

    /// <summary>Returns whether the land of both skins has nearly the same colour.</summary>
    public bool ColourLooksSameAs(SkinModel other) => Colour.IsNearlySameAs(other.Colour);

    /// <summary>Returns whether a player in a hurry could mistake the land or trail of one skin for that of the other.</summary>
    public bool ColourLooksSimilarTo(SkinModel other) =>
        ColourLooksSimilarTo(other.Colour) || ColourLooksSimilarTo(other.Trail ?? other.Colour);

    public bool ColourLooksSimilarTo(Colour colour) =>
        colour.IsSimilarTo(Colour) || colour.IsSimilarTo(Trail ?? Colour);

    /// <summary>
    /// Loads whether the player has the skin and which outfit it wears. Also converts saves with the <see cref="ObsoleteId"/>.
    /// </summary>
    /// <param name="outfits">All outfits of the skin except the default one.</param>
    public void Initialize(IReadOnlyList<SkinOutfitData> outfits)
    {
        if (ObsoleteId != "" && TolvaStorage.HasKey(UnlockedKey + ObsoleteId))
        {
            TolvaStorage.SetInt(UnlockedKey + Id, 1);
            TolvaStorage.DeleteKey(UnlockedKey + ObsoleteId);
        }
        IsLocked = !IsUnlockedByDefault && !TolvaStorage.HasKey(UnlockedKey + Id);
        SkinOutfits = [MakeDefaultOutfit(), .. outfits];
        if (FeatureManager.Configuration.CharacterOutfits.Config.IsEnabled)
            _outfit = GetOutfit(CharacterOutfitPersistentData.GetCurrentOutfit(Id));
    }

    public SkinOutfitData? GetOutfit(string outfitId) =>
        SkinOutfits.FirstOrDefault(outfit => outfit.Id == outfitId);

    /// <summary>Puts on an outfit. Has no effect if the player does not have it.</summary>
    public void WearOutfit(SkinOutfitData outfit)
    {
        CharacterOutfitPersistentData.SetCurrentOutfit(Id, outfit.Id);
        _outfit = GetOutfit(CharacterOutfitPersistentData.GetCurrentOutfit(Id));
    }

    public void SetLocked(bool isLocked)
    {
        if (isLocked == IsLocked)
            return;
        if (isLocked)
            TolvaStorage.DeleteKey(UnlockedKey + Id);
        else
            TolvaStorage.SetInt(UnlockedKey + Id, 1);
        IsLocked = isLocked;
        Safely.Raise(OnLockChanged, isLocked);
    }

    SkinOutfitData MakeDefaultOutfit() =>
        new()
        {
            Id = SkinOutfitData.DefaultId,
            Body = Body ?? Colour,
            Parts = Parts,
            Effect = Effect,
            Background = Colour,
            BackgroundPattern = Pattern,
        };
}
