using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Outfits;

/// <summary>Card that shows one outfit, and its price if the player can buy it.</summary>
sealed class OutfitsCardView : Element
{
    public static readonly Vector2 CardSize = new(230, 320);

    const float PictureSize = 122;
    const float PriceSize = 46;

    readonly CachedService<CharacterOutfitsController> _outfits = new();

    ItemCard _frame = null!;
    CurrencyLabel _price = null!;
    Image _wornCheckMark = null!;
    DiscountBadge _discountBadge = null!;

    public SkinOutfitData Outfit { get; private set; } = null!;

    /// <summary>The offer that lowers the price of this outfit, or null if there is none.</summary>
    public OutfitOfferData? Offer { get; private set; }

    public static OutfitsCardView Make(UiKit kit, Action<OutfitsCardView> onClick)
    {
        var card = New<OutfitsCardView>("Outfit");
        card.SetSize(CardSize);
        card._frame = kit.ItemCard(
            "",
            Icons.Lock,
            Palette.PlayerBlue,
            "",
            () => onClick(card),
            CardSize
        );
        card._frame.Item.SetSize(new(PictureSize));
        card._frame.Item.AnchoredPosition = new(0, -14);
        card.Add(card._frame);
        card.Add(card._price = kit.CurrencyLabel(PriceSize).On(Bottom, y: 60));
        // The dark outline makes the price readable on a card of any colour.
        card._price.Label.Style = TextStyles.On(Palette.Ink, PriceSize);
        card.Add(card._wornCheckMark = kit.Icon(Icons.CheckMark, 84).On(TopRight, -38, -24));
        card.Add(card._discountBadge = DiscountBadge.Make(kit, 112).On(TopRight, -50, -26));
        return card;
    }

    public void Show(SkinOutfitData outfit, bool isWorn, OutfitOfferData? offer)
    {
        (Outfit, Offer) = (outfit, offer);
        _frame.Object.Name = outfit.Id;
        _frame.Colour = outfit.Background;
        _frame.Item.Picture = outfit.Pictures.FullBody;
        _frame.Label.Text = outfit.IsUnlocked ? outfit.Name : "";
        _price.Object.IsActive = outfit.IsForSale;
        if (outfit.IsForSale)
            _price.ShowPrice(offer?.Price ?? _outfits.Get().GetPrice(outfit));
        _wornCheckMark.Object.IsActive = isWorn;
        _discountBadge.Show(offer);
    }
}
