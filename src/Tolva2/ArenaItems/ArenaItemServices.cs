namespace Tolva2.ArenaItems;

static class ArenaItemServices
{
    public static readonly RoomServices All = new()
    {
        Placed =
        {
            [ServiceControllerIds.ProjectMain] = () =>
                [new SceneObject("Power-Ups").Add(new BonusManager())],
        },
        Plain =
        {
            [ServiceControllerIds.ProjectMain] =
            [
                typeof(PowerupController),
                typeof(PowerUpSaveStates),
            ],
            [ServiceControllerIds.SceneMain] = [typeof(RevivePopupController)],
        },
    };
}
