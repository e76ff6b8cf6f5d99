namespace Tolva2.Skins;

/// <summary>A skin together with one of its outfits.</summary>
public readonly record struct SkinOutfitsPair(SkinModel SkinModel, SkinOutfitData SkinOutfitData);
