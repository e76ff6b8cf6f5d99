using Tolva2.Scenery;

namespace Tolva2.Stage;

/// <summary>Finds what a wide window would show beside the canvas, but cuts there.</summary>
static class CutThings
{
    static readonly HashSet<string> Told = [];

    /// <summary>From now on, each such thing is an error.</summary>
    public static void Watch() => Painter.OnElementCutOff = Tell;

    static void Tell(Element element)
    {
        // The sea goes on beside the canvas by itself.
        if (element is SeaBackground)
            return;
        var place = PathOf(element.Object);
        if (Told.Add(place))
            Log.Error($"{place} is cut at the edge of the canvas: {element.CanvasArea}");
    }

    static string PathOf(SceneObject thing) =>
        thing.Parent is { } parent ? $"{PathOf(parent)}/{thing.Name}" : thing.Name;
}
