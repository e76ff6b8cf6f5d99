namespace Tolva2.Tests.Engine;

/// <summary>A canvas to build on, and a hand that moves the pointer.</summary>
public class InterfaceTest : EngineTest
{
    protected InterfaceTest() => Canvas = UserInterface.AddCanvas("Canvas");

    protected Element Canvas { get; }

    /// <summary>Adds an element whose lower left corner stands at this place of its parent.</summary>
    protected static T AddElement<T>(
        Element parent,
        string name,
        float x,
        float y,
        float width,
        float height
    )
        where T : Element, new()
    {
        var element = Element.New<T>(name);
        element.SetSize(new(width, height));
        parent.Add(element);
        element.AnchorToParent(Vector2.Zero, new(x, y));
        return element;
    }

    /// <summary>Holds the pointer down at the first place, moves it through the others, and lets it go at the last.</summary>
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
