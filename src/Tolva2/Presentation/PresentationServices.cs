namespace Tolva2.Presentation;

static class PresentationServices
{
    public static readonly ServiceRegistrations All = new()
    {
        ServiceFactories =
        {
            [ServiceControllerIds.SceneGameplay] = () =>
                [new SceneObject("Decorations").Add(new GameplayDecorationsView())],
        },
    };
}
