namespace Tolva2.SeasonPass;

static class SeasonPassServices
{
    public static readonly RoomServices All = new()
    {
        Placed =
        {
            [ServiceControllerIds.SceneMain] = () =>
                [
                    new SeasonPassManager(),
                    new DailyBonusManager(),
                    new SeasonMissionsController(),
                    new SceneObject("Season Clock").Add(new SeasonClock()),
                    new SeasonPassHome(),
                    new SeasonPassDebugger(),
                ],
        },
    };
}
