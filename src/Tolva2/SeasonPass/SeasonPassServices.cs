namespace Tolva2.SeasonPass;

static class SeasonPassServices
{
    /// <summary>They start with the last ones: new missions ask which characters and countries there are.</summary>
    public static readonly ServiceRegistrations All = new()
    {
        ServiceFactories =
        {
            [ServiceControllerIds.ProjectMain] = () =>
                [new SceneObject("Season Clock").Add(new SeasonDayMonitor())],
        },
        ServiceTypes =
        {
            [ServiceControllerIds.ProjectMain] =
            [
                typeof(SeasonPassManager),
                typeof(DailyBonusManager),
                typeof(SeasonMissionsController),
                typeof(SeasonPassHomeController),
                typeof(SeasonPassDebugger),
            ],
        },
    };
}
