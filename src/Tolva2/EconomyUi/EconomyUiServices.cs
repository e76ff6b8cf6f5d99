namespace Tolva2.EconomyUi;

static class EconomyUiServices
{
    public static readonly RoomServices All = new()
    {
        Plain =
        {
            [ServiceControllerIds.ProjectMain] =
            [
                typeof(EconomyDebugger),
                typeof(CurrencyDebugger),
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
