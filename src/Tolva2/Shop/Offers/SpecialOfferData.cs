using Tolva2.Characters;
using Tolva2.Economy;
using Tolva2.Skins;

namespace Tolva2.Shop;

/// <summary>What an offer holds, and until when it stands.</summary>
/// <param name="Character">Somebody new, in whose skin he is shown.</param>
/// <param name="Skin">Nothing where the player has all that could be offered.</param>
/// <param name="Discount">1 for the whole price.</param>
public sealed record SpecialOfferData(
    CharacterModel? Character,
    SkinModel? Skin,
    IReadOnlyList<CurrencyAmount> Content,
    float Discount,
    DateTime End
)
{
    public string DiscountText => string.Create(Texts.Numbers, $"−{Discount * 100:0.#}%");
}
