using Tolva2.Scenery;

namespace Tolva2.Stage;

/// <summary>Finds what a wide window would show beside the canvas, but cuts there.</summary>
static class CutOffElementChecker
{
    static readonly HashSet<string> LoggedPaths = [];

    /// <summary>From now on, each such thing is an error.</summary>
    public static void StartWatching() => Painter.OnElementCutOff = LogCutOffElement;

    static void LogCutOffElement(Element element)
    {
        // The sea goes on beside the canvas by itself.
        if (element is SeaBackground)
            return;
        var place = GetHierarchyPath(element.Object);
        if (LoggedPaths.Add(place))
            Log.Error($"{place} is cut at the edge of the canvas: {element.CanvasArea}");
    }

    static string GetHierarchyPath(SceneObject sceneObject) =>
        sceneObject.Parent is { } parent
            ? $"{GetHierarchyPath(parent)}/{sceneObject.Name}"
            : sceneObject.Name;
}
