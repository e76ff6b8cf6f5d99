namespace Tolva2.Powers;

static class PowerServices
{
    public static readonly RoomServices All = new()
    {
        Plain =
        {
            [ServiceControllerIds.ProjectMain] = [typeof(PowersConfiguration), typeof(MatchPowers)],
        },
    };
}
