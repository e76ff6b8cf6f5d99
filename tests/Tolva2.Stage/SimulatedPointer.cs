namespace Tolva2.Stage;

/// <summary>Clicks and drags elements like a person with a mouse, who can reach only what is visible.</summary>
static class SimulatedPointer
{
    const int DragFrames = 12;
    const float MaxWaitSeconds = 10;

    public static async Task Tap(string name) => await PressAt(await Find(name));

    public static List<Button> GetClickableButtons() =>
        Scenes
            .FindComponents<Button>()
            .FindAll(button =>
                button.IsActiveAndEnabled
                && PointerRouter.IsInteractiveInHierarchy(button)
                && UserInterface.IsReachableByPointer(button)
            );

    public static async Task PressAt(Vector2 canvasPosition)
    {
        Input.FeedPointer(canvasPosition, isDown: false);
        await Wait.NextFrame;
        Input.FeedPointer(canvasPosition, isDown: true);
        await Wait.NextFrame;
        await Wait.NextFrame;
        Input.FeedPointer(canvasPosition, isDown: false);
        await Wait.NextFrame;
    }

    public static async Task DragElement(string elementName, Vector2 offset)
    {
        var place = await Find(elementName);
        for (var i = 0; i <= DragFrames; i++)
        {
            Input.FeedPointer(place + offset * i / DragFrames, isDown: true);
            await Wait.NextFrame;
        }
        Input.FeedPointer(place + offset, isDown: false);
        await Wait.NextFrame;
    }

    /// <summary>Waits until the element can be clicked, and returns its position. Scrolls the list that contains it.</summary>
    static async Task<Vector2> Find(string name)
    {
        var end = Clock.UnscaledTime + MaxWaitSeconds;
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
                list.ScrollIntoView(element);
            if (Clock.UnscaledTime > end)
                throw new StageException(
                    element is null
                        ? $"There is no element '{name}'"
                        : $"'{name}' cannot be clicked. The pointer hits {PointerRouter.HitTest(element.CanvasCentre)?.Name ?? "nothing"}"
                );
            await Wait.NextFrame;
        }
    }
}
