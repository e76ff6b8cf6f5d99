namespace Tolva2.EconomyUi;

static class EconomyUiServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceTypes =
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
