namespace Tolva2.Engine;

/// <summary>The frame around the element that has the focus. It glides from element to element, and pulses.</summary>
public static class FocusFrame
{
    const float GlidePerSecond = 25;

    /// <summary>How far the frame moves away from the focused element and back, in canvas units.</summary>
    const float PulseSize = 5;
    const float PulsesPerSecond = 0.9f;

    /// <summary>Least distance of the focused area from the edge of the window, where the frame would be cut off.</summary>
    const float WindowMargin = 24;

    static Vector2 _lowerLeft;
    static Vector2 _upperRight;

    /// <summary>
    /// The picture that frames the element that has the focus. It is stretched to the element's size, and its overhang surrounds
    /// the element.
    /// </summary>
    public static Picture Picture
    {
        get =>
            field ??= Engine.Picture.GetOrMake(
                "Focus",
                100,
                100,
                drawing =>
                {
                    drawing.Stroke(
                        Shape.Box(-6, -6, 112, 112, 46),
                        Colour.Black.WithAlpha(0.35f),
                        12
                    );
                    drawing.Stroke(Shape.Box(-6, -6, 112, 112, 46), Colour.White, 7);
                },
                sliceBorder: 47,
                overhang: 12
            );
        set;
    }

    internal static void Draw(Painter painter, DrawList list)
    {
        if (
            MenuFocus.FocusedElement is not { } focused
            || FocusSearch.FillsCanvas(focused)
            || !UserInterface.IsVisible(focused)
            || ScrollView.FindContaining(focused)?.Contains(focused.CanvasCentre) == false
        )
            return;
        var pulse = (1 - MathF.Cos((float)(Clock.RealTime * PulsesPerSecond % 1) * MathF.Tau)) / 2;
        var size = _upperRight - _lowerLeft;
        painter.AddPictureToCanvas(
            list,
            Picture,
            new Rect(_lowerLeft.X, _lowerLeft.Y, size.X, size.Y).Shrunk(-pulse * PulseSize)
        );
        DrawLabelsOverFrame(painter, list, focused.Object);
    }

    /// <summary>Draws the children that cover the frame a second time, because the frame was drawn over them.</summary>
    static void DrawLabelsOverFrame(Painter painter, DrawList list, SceneObject parent)
    {
        foreach (var child in parent.ChildList)
            if (child.Element is { CoversFocusFrame: true } label)
                painter.PaintLayer(label, list);
            else
                DrawLabelsOverFrame(painter, list, child);
    }

    /// <summary>Shows the frame around an element at once, because no other element had the focus before.</summary>
    internal static void PlaceAround(Element element) =>
        (_lowerLeft, _upperRight) = GetCorners(element);

    internal static void GlideTo(Element element)
    {
        var (lowerLeft, upperRight) = GetCorners(element);
        var glide = 1 - MathF.Exp(-GlidePerSecond * Clock.UnscaledDelta);
        _lowerLeft = Vector2.Lerp(_lowerLeft, lowerLeft, glide);
        _upperRight = Vector2.Lerp(_upperRight, upperRight, glide);
    }

    static (Vector2 LowerLeft, Vector2 UpperRight) GetCorners(Element element)
    {
        var area = element.FocusFrameArea;
        var margin = new Vector2(WindowMargin);
        var beyond = new Vector2((FullWidthElement.WindowWidth - Camera.CanvasSize.X) / 2, 0);
        return (
            Vector2.Max(new(area.X, area.Y), margin - beyond),
            Vector2.Min(new(area.Right, area.Top), Camera.CanvasSize + beyond - margin)
        );
    }
}
