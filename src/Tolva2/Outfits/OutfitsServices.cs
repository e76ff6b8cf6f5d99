namespace Tolva2.Outfits;

static class OutfitsServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceTypes =
        {
            [ServiceControllerIds.SceneMain] =
            [
                typeof(CharacterOutfitsController),
                typeof(OutfitsDebugger),
            ],
        },
    };
}
