namespace Tolva2.Shop;

static class ShopServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceTypes =
        {
            [ServiceControllerIds.SceneUI] =
            [
                typeof(CardsDealsController),
                typeof(SkipitsIntroController),
                typeof(ShopNavigationController),
                typeof(SpecialOfferController),
                typeof(DynamicSpecialOfferController),
            ],
        },
    };
}
