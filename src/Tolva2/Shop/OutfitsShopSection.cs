using Tolva2.CharacterUi;
using Tolva2.Outfits;
using Tolva2.Ui;
using static Tolva2.CharacterUi.CharacterHeaderBackground;

namespace Tolva2.Shop;

/// <summary>Section of the shop with the outfit of the week. It is hidden unless the outfit has a discount.</summary>
public sealed class OutfitsShopSection : ShopSection
{
    readonly CachedService<CharacterOutfitsController> _outfits = new();

    readonly OutfitsDealItemview _tile;

    public OutfitsShopSection(UiKit kit)
        : base(kit, "Outfits", OutfitsButton.ShirtIcon, AnimationType.None)
    {
        Add(_tile = new OutfitsDealItemview(kit));
        _tile.FillParent(SlotMargin);
    }

    public override bool IsEmpty => !_outfits.Get().HasDiscountedOutfit;

    protected override void Fill() => _tile.SetData(_outfits.Get().GetOutfitToOffer());
}
