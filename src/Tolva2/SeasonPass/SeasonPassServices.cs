namespace Tolva2.SeasonPass;

static class SeasonPassServices
{
    /// <summary>These services must start after those for characters and countries, on which new missions depend.</summary>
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
