using Tolva2.Skins;

namespace Tolva2.Outfits;

/// <summary>The outfit that is cheaper for a while.</summary>
/// <param name="EndDate">By the player's clock.</param>
public sealed record OutfitOfferData(
    SkinModel SkinModel,
    SkinOutfitData SkinOutfitData,
    CurrencyAmount Price,
    CurrencyAmount OriginalPrice,
    int DiscountPercentage,
    DateTime EndDate
)
{
    public string DiscountText => $"-{DiscountPercentage}%";
}
