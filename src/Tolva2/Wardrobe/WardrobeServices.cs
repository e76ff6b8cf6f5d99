namespace Tolva2.Wardrobe;

static class WardrobeServices
{
    public static readonly RoomServices All = new()
    {
        Plain = { [ServiceControllerIds.SceneMain] = [typeof(SkinShopController)] },
    };
}
