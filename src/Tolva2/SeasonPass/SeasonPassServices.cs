namespace Tolva2.SeasonPass;

static class SeasonPassServices
{
    /// <summary>They start with the last ones: new missions ask which characters and countries there are.</summary>
    public static readonly RoomServices All = new()
    {
        Placed =
        {
            [ServiceControllerIds.ProjectMain] = () =>
                [new SceneObject("Season Clock").Add(new SeasonClock())],
        },
        Plain =
        {
            [ServiceControllerIds.ProjectMain] =
            [
                typeof(SeasonPassManager),
                typeof(DailyBonusManager),
                typeof(SeasonMissionsController),
                typeof(SeasonPassHome),
                typeof(SeasonPassDebugger),
            ],
        },
    };
}
