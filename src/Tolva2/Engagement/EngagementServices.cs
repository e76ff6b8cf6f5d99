namespace Tolva2.Engagement;

static class EngagementServices
{
    public static readonly RoomServices All = new()
    {
        Placed =
        {
            [ServiceControllerIds.ProjectMain] = () =>
                [new SceneObject("Playtime").Add(new PlaytimeController())],
            [ServiceControllerIds.SceneMain] = () =>
                [new SceneObject("FirstDays").Add(new MarketingEventsHandler())],
        },
        Plain =
        {
            [ServiceControllerIds.ProjectMain] =
            [
                typeof(UserQualityController),
                typeof(FacebookValueOptimizationCampaignManager),
            ],
        },
    };
}
