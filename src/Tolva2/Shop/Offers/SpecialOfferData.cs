using Tolva2.Characters;
using Tolva2.Skins;

namespace Tolva2.Shop;

/// <summary>What an offer holds, and until when it stands.</summary>
/// <param name="Character">Somebody new, in whose skin he is shown.</param>
/// <param name="Skin">Nothing where the player has all that could be offered.</param>
public sealed record SpecialOfferData(
    CharacterModel? Character,
    SkinModel? Skin,
    IReadOnlyList<CurrencyAmount> Content,
    DateTime End
)
{
    /// <summary>The rarest of its content, which is shown where nobody comes with it.</summary>
    public CurrencyAmount Best =>
        Content.OrderBy(amount => (amount.Currency, amount.Quantity)).LastOrDefault();
}
