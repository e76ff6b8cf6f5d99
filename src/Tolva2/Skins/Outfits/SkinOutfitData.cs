using Tolva2.Scenery;
using Tolva2.Sdk;

namespace Tolva2.Skins;

/// <summary>One look of a skin: the colour of the cube, and what the cube wears. An outfit does not change the land.</summary>
public sealed class SkinOutfitData
{
    /// <summary>Id of the default outfit, which every skin has.</summary>
    public const string DefaultId = "default";

    public required string Id { get; init; }

    public SkinOutfitType OutfitType { get; init; }

    /// <summary>Colour of the cube.</summary>
    public required Colour Body { get; init; }

    /// <inheritdoc cref="SkinModel.Parts"/>
    public IReadOnlyList<string> Parts { get; init; } = [];

    /// <inheritdoc cref="SkinModel.Effect"/>
    public SkinParticleEffect? Effect { get; init; }

    /// <summary>Colour behind the outfit on cards and popups that sell it.</summary>
    public required Colour Background { get; init; }

    public LandPattern BackgroundPattern { get; init; }

    public string Name => LocalizationManager.GetTranslation($"Outfits/{Id}");

    public string Description =>
        Id == DefaultId ? "" : LocalizationManager.GetTranslation($"Outfits/{Id}_text");

    public bool IsUnlocked =>
        OutfitType == SkinOutfitType.Default || CharacterOutfitPersistentData.HasUnlockedOutfit(Id);

    /// <summary>Whether the player can still buy the outfit.</summary>
    public bool IsForSale =>
        !IsUnlocked && OutfitType is SkinOutfitType.Coins or SkinOutfitType.Gems;

    public SkinPictures Pictures => field ??= new(this);
}
