using Tolva2.Skins;

namespace Tolva2.Outfits;

/// <summary>An outfit that is cheaper until a certain date.</summary>
/// <param name="EndDate">End of the offer in the player's local time.</param>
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
