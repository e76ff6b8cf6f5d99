namespace Tolva2.Outfits;

static class OutfitsServices
{
    public static readonly RoomServices All = new()
    {
        Plain =
        {
            [ServiceControllerIds.SceneMain] =
            [
                typeof(CharacterOutfitsController),
                typeof(OutfitsDebugger),
            ],
        },
    };
}
