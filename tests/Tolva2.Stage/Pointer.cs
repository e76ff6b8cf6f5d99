namespace Tolva2.Stage;

/// <summary>Presses and drags as a hand would, on what stands on top.</summary>
static class Pointer
{
    const int DragFrames = 12;
    const float Patience = 10;

    public static async Task Tap(string name) => await Press(await Find(name));

    public static List<Button> Reachable() =>
        Scenes
            .FindComponents<Button>()
            .FindAll(button =>
                button.IsActiveAndEnabled
                && PointerRouter.IsInteractiveInHierarchy(button)
                && UserInterface.IsReachableByPointer(button)
            );

    public static async Task Press(Vector2 place)
    {
        Input.FeedPointer(place, isDown: false);
        await Wait.NextFrame;
        Input.FeedPointer(place, isDown: true);
        await Wait.NextFrame;
        await Wait.NextFrame;
        Input.FeedPointer(place, isDown: false);
        await Wait.NextFrame;
    }

    public static async Task Drag(string name, Vector2 way)
    {
        var place = await Find(name);
        for (var i = 0; i <= DragFrames; i++)
        {
            Input.FeedPointer(place + way * i / DragFrames, isDown: true);
            await Wait.NextFrame;
        }
        Input.FeedPointer(place + way, isDown: false);
        await Wait.NextFrame;
    }

    /// <summary>A hand waits until the control answers and nothing lies over it, and moves the list in which that stands.</summary>
    static async Task<Vector2> Find(string name)
    {
        var end = Clock.UnscaledTime + Patience;
        while (true)
        {
            var element = UserInterface.Find(name);
            if (
                element is not null
                && PointerRouter.IsInteractiveInHierarchy(element)
                && UserInterface.IsReachableByPointer(element)
            )
                return element.CanvasCentre;
            if (
                element is not null
                && ScrollView.FindContaining(element) is { IsScrolling: false } list
            )
                list.Show(element);
            if (Clock.UnscaledTime > end)
                throw new StageException(
                    element is null
                        ? $"There is no '{name}' to press"
                        : $"{PointerRouter.HitTest(element.CanvasCentre)} keeps the pointer from '{name}'"
                );
            await Wait.NextFrame;
        }
    }
}
