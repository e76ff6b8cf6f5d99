namespace Tolva2.Shop;

static class ShopServices
{
    public static readonly RoomServices All = new()
    {
        Plain =
        {
            [ServiceControllerIds.SceneUI] =
            [
                typeof(CardsDealsController),
                typeof(SkipitsIntroController),
                typeof(ShopDoor),
                typeof(SpecialOfferController),
                typeof(DynamicSpecialOfferController),
            ],
        },
    };
}
