namespace Tolva2.Engagement;

static class EngagementServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceFactories =
        {
            [ServiceControllerIds.ProjectMain] = () =>
                [new SceneObject("Playtime").Add(new PlaytimeController())],
            [ServiceControllerIds.SceneMain] = () =>
                [new SceneObject("FirstDays").Add(new MarketingEventsHandler())],
        },
        ServiceTypes =
        {
            [ServiceControllerIds.ProjectMain] =
            [
                typeof(UserQualityController),
                typeof(FacebookValueOptimizationCampaignManager),
            ],
        },
    };
}
