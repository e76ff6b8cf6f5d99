namespace Tolva2.Presentation;

static class PresentationServices
{
    public static readonly RoomServices All = new()
    {
        Placed =
        {
            [ServiceControllerIds.SceneGameplay] = () =>
                [new SceneObject("Decorations").Add(new GameplayDecorationsView())],
        },
    };
}
