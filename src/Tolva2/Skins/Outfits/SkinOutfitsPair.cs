namespace Tolva2.Skins;

/// <summary>Somebody in one of his outfits.</summary>
public readonly record struct SkinOutfitsPair(SkinModel SkinModel, SkinOutfitData SkinOutfitData);
