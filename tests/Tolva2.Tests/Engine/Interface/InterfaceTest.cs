namespace Tolva2.Tests.Engine;

/// <summary>Base class for tests of the user interface, with a canvas and a simulated pointer.</summary>
public class InterfaceTest : EngineTest
{
    protected InterfaceTest() => Canvas = UserInterface.AddCanvas("Canvas");

    protected Element Canvas { get; }

    /// <summary>Adds an element. x and y are the distance of its lower left corner from that of its parent.</summary>
    protected static T AddElement<T>(
        Element parent,
        T element,
        float x,
        float y,
        float width,
        float height
    )
        where T : Element
    {
        element.SetSize(new(width, height));
        parent.Add(element);
        element.AnchorToParent(Vector2.Zero, new(x, y));
        return element;
    }

    /// <summary>
    /// Presses the pointer at the first position, moves it through the others, and releases it at the last one.
    /// </summary>
    protected void TapOrDrag(params ReadOnlySpan<Vector2> positions)
    {
        foreach (var place in positions)
            MovePointer(place, isDown: true);
        MovePointer(positions[^1], isDown: false);
    }

    protected void MovePointer(Vector2 position, bool isDown)
    {
        Input.FeedPointer(position, isDown);
        RunFrames();
    }
}
