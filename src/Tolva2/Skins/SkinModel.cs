using Tolva2.Scenery;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Skins;

/// <summary>The look of a character, with the colours of its land and trail: a row of the table of skins.</summary>
[UnusedInGame(nameof(OnLockChanged), Reason = "the wardrobe is filled anew when it opens")]
public sealed class SkinModel
{
    const string UnlockedKey = "UNLOCKED_SKIN_";

    /// <summary>On dark ground, colours need a little more light.</summary>
    const float LightOnDarkGround = 0.15f;

    SkinShopCategories? _wardrobeCategory;
    SkinOutfitData? _outfit;

    public event Action<bool>? OnLockChanged;

    public required string Id { get; init; }

    /// <summary>Of its land, and of all that is not said to have another.</summary>
    public required Colour Colour { get; init; }

    /// <summary>Under which it was stored once.</summary>
    public string ObsoleteId { get; init; } = "";

    public SkinShopCategories Category { get; init; }

    public bool IsUnlockedByDefault { get; init; }

    public bool IsUsableInSkinShop { get; init; } = true;

    /// <summary>Chance may draw it, for bots and prizes alike.</summary>
    public bool IsUsableByOpponents { get; init; } = true;

    /// <summary>It belongs to a character with powers, and comes with that alone.</summary>
    public bool IsCharacterPowerSkin { get; init; }

    /// <summary>Of the cube itself, where it is not that of the land.</summary>
    public Colour? Body { get; init; }

    /// <summary>Of land and trail on dark ground, where a little more light is not enough.</summary>
    public Colour? DarkColour { get; init; }

    /// <summary>Of its trail, where that is not the colour of the land.</summary>
    public Colour? Trail { get; init; }

    public LandPattern Pattern { get; init; }

    /// <summary>What the cube wears, each part with a colour where it is not the usual one: "Scarf #FF5B6E".</summary>
    public IReadOnlyList<string> Parts { get; init; } = [];

    /// <summary>The particles that it throws; only the finest skins have some.</summary>
    public SkinParticleEffect? Effect { get; init; }

    public bool IsLocked { get; private set; }

    /// <summary>Among which the wardrobe shows it; one whose deed is switched off is sold with others.</summary>
    public SkinShopCategories WardrobeCategory
    {
        get => _wardrobeCategory ?? Category;
        internal set => _wardrobeCategory = value;
    }

    public string Title => LocalizationManager.GetTranslation(TitleTranslationKey);

    string TitleTranslationKey => field ??= $"Skins/{(IsCube ? SkinController.CubeSkin : Id)}";

    /// <summary>A plain cube, which everybody may wear.</summary>
    public bool IsCube => Parts.Count == 0;

    /// <summary>The usual one, which everybody has, and those that the player can get.</summary>
    public IReadOnlyList<SkinOutfitData> SkinOutfits
    {
        get => field ??= [MakeDefaultOutfit()];
        private set;
    }

    /// <summary>What it wears, wherever it is seen.</summary>
    public SkinOutfitData WornOutfit => _outfit ?? SkinOutfits[0];

    public Colour SkinColor => WornOutfit.Body;

    public Colour ZoneColor =>
        GroundColours.Current == GroundColours.Light
            ? Colour
            : DarkColour ?? Colour.Lighter(LightOnDarkGround);

    public Colour TrailColor => Trail ?? ZoneColor;

    public SkinPictures Pictures => WornOutfit.Pictures;

    /// <summary>Stands for it in menus.</summary>
    public Picture Icon =>
        (
            FeatureManager.Configuration.CharacterOutfits.Config.UseOutfitAsPreview
                ? WornOutfit
                : SkinOutfits[0]
        )
            .Pictures
            .FullBody;

    /// <summary>Their land has nearly the same colour.</summary>
    public bool ColourLooksSameAs(SkinModel other) => Colour.IsNearlySameAs(other.Colour);

    public float GetColourDistance(SkinModel other) => Colour.DistanceTo(other.Colour);

    /// <summary>Whoever wears one of them and runs could take land or trail of the other for the own.</summary>
    public bool ColourLooksSimilarTo(SkinModel other) =>
        ColourLooksSimilarTo(other.Colour) || ColourLooksSimilarTo(other.Trail ?? other.Colour);

    public bool ColourLooksSimilarTo(Colour colour) =>
        colour.IsSimilarTo(Colour) || colour.IsSimilarTo(Trail ?? Colour);

    /// <summary>Reads whether the player has it and what it wears, and takes over what was stored under its former id.</summary>
    /// <param name="outfits">Those that it can wear besides the usual one.</param>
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

    /// <summary>Changes its clothes, if the player has these.</summary>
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
