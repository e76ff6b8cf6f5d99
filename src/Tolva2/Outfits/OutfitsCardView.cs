using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Outfits;

/// <summary>Card that shows one outfit, and its price if the player can buy it.</summary>
sealed class OutfitsCardView : Element
{
    public static readonly Vector2 CardSize = new(230, 320);

    const float PictureSize = 146;
    const float PriceSize = 46;

    readonly CachedService<CharacterOutfitsController> _outfits = new();

    readonly ItemCard _frame;
    readonly CurrencyLabel _price;
    readonly Image _wornCheckMark;
    readonly DiscountBadge _discountBadge;

    public OutfitsCardView(UiKit kit, Action<OutfitsCardView> onClick)
        : base("Outfit")
    {
        SetSize(CardSize);
        _frame = kit.ItemCard(
            "",
            Icons.Lock,
            Palette.PlayerBlue,
            "",
            () => onClick(this),
            CardSize
        );
        _frame.Item.SetSize(new(PictureSize));
        _frame.Item.AnchoredPosition = new(0, -14);
        Add(_frame);
        Add(_price = kit.CurrencyLabel(PriceSize).On(Bottom, y: 60));
        // The dark outline makes the price readable on a card of any colour.
        _price.Label.Style = TextStyles.On(Palette.Ink, PriceSize);
        Add(_wornCheckMark = kit.Icon(Icons.CheckBadge, 84).On(TopRight, -26, -26));
        Add(_discountBadge = new DiscountBadge(kit, 112).On(TopRight, -50, -26));
    }

    public SkinOutfitData Outfit { get; private set; } = null!;

    /// <summary>The offer that lowers the price of this outfit, or null if there is none.</summary>
    public OutfitOfferData? Offer { get; private set; }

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
