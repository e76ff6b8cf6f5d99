namespace Tolva2.Wardrobe;

static class WardrobeServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceTypes = { [ServiceControllerIds.SceneMain] = [typeof(SkinShopController)] },
    };
}
