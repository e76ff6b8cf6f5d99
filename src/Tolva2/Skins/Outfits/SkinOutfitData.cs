using Tolva2.Scenery;
using Tolva2.Sdk;

namespace Tolva2.Skins;

/// <summary>One look of a skin: the colour of its cube, and what that wears. Its land stays the same in all of them.</summary>
public sealed class SkinOutfitData
{
    /// <summary>Names the usual look of every skin.</summary>
    public const string DefaultId = "default";

    public required string Id { get; init; }

    public SkinOutfitType OutfitType { get; init; }

    /// <summary>Of the cube.</summary>
    public required Colour Body { get; init; }

    /// <inheritdoc cref="SkinModel.Parts"/>
    public IReadOnlyList<string> Parts { get; init; } = [];

    /// <inheritdoc cref="SkinModel.Effect"/>
    public SkinParticleEffect? Effect { get; init; }

    /// <summary>On which it is shown where it is sold.</summary>
    public required Colour Background { get; init; }

    public LandPattern BackgroundPattern { get; init; }

    public string Name => LocalizationManager.GetTranslation($"Outfits/{Id}");

    public string Description =>
        Id == DefaultId ? "" : LocalizationManager.GetTranslation($"Outfits/{Id}_text");

    /// <summary>The player has it.</summary>
    public bool IsUnlocked =>
        OutfitType == SkinOutfitType.Default || CharacterOutfitPersistentData.HasUnlockedOutfit(Id);

    /// <summary>It can be bought.</summary>
    public bool IsForSale =>
        !IsUnlocked && OutfitType is SkinOutfitType.Coins or SkinOutfitType.Gems;

    public SkinPictures Pictures => field ??= new(this);
}
