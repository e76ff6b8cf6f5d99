using Tolva2.Scenery;

namespace Tolva2.Stage;

/// <summary>Finds elements that the edge of the canvas cuts off, although a wide window has room for them.</summary>
static class CutOffElementChecker
{
    static readonly HashSet<string> LoggedPaths = [];

    /// <summary>Logs an error for each element that is cut off from now on.</summary>
    public static void StartWatching() => Painter.OnElementCutOff = LogCutOffElement;

    static void LogCutOffElement(Element element)
    {
        // The sea also draws the area beside the canvas, so nothing is missing there.
        if (element is SeaBackground)
            return;
        var path = GetHierarchyPath(element.Object);
        if (LoggedPaths.Add(path))
            Log.Error($"The edge of the canvas cuts off {path} at {element.CanvasArea}");
    }

    static string GetHierarchyPath(SceneObject sceneObject) =>
        sceneObject.Parent is { } parent
            ? $"{GetHierarchyPath(parent)}/{sceneObject.Name}"
            : sceneObject.Name;
}
