namespace Tolva2.EconomyUi;

static class EconomyUiServices
{
    public static readonly RoomServices All = new()
    {
        Plain =
        {
            [ServiceControllerIds.ProjectMain] =
            [
                typeof(CurrencyDebugger),
                typeof(EconomyDebugger),
                typeof(CurrencySaveStateController),
            ],
            [ServiceControllerIds.SceneMain] =
            [
                typeof(ShopController),
                typeof(NotEnoughPopUpController),
            ],
        },
    };
}
