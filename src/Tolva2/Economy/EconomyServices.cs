using Tolva2.EconomyUi;
using Tolva2.World;

namespace Tolva2.Economy;

static class EconomyServices
{
    public static readonly RoomServices All = new()
    {
        Plain =
        {
            [ServiceControllerIds.ProjectMain] =
            [
                typeof(EconomyController),
                typeof(CurrencyDebugger),
                typeof(CurrencySaveStateController),
            ],
            [ServiceControllerIds.SceneMain] =
            [
                typeof(ShopController),
                typeof(NotEnoughPopUpController),
                typeof(WorldEconomyController),
            ],
        },
    };
}
