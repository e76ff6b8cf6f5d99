using Tolva2.Characters;
using Tolva2.Skins;
using Tolva2.Wardrobe;

namespace Tolva2.Shop;

/// <summary>Content of a special offer, and the local time at which it ends.</summary>
/// <param name="Character">Character that the player does not own yet, or null if the offer contains none.</param>
/// <param name="Skin">Skin of the character, or a skin alone. Null if the player owns everything that can be offered.</param>
public sealed record SpecialOfferData(
    CharacterModel? Character,
    SkinModel? Skin,
    IReadOnlyList<CurrencyAmount> Content,
    DateTime End
)
{
    /// <summary>The amounts in the offer, the most valuable one first.</summary>
    public IReadOnlyList<CurrencyAmount> ContentByValue { get; } =
    [.. Content.OrderByDescending(amount => (amount.Currency, amount.Quantity))];

    /// <summary>Colour of the character's rarity or of the skin's category. Without both, it is that of epic skins.</summary>
    public Colour Colour =>
        Character?.Rarity.Colour
        ?? WardrobeCategoryColours.GetColour(Skin?.WardrobeCategory ?? SkinShopCategories.Epic);
}
