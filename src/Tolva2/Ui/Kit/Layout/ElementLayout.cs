namespace Tolva2.Ui;

/// <summary>Helper methods that position elements relative to their parent, instead of in a row or column.</summary>
public static class ElementLayout
{
    public static readonly Vector2 Top = new(0.5f, 1);
    public static readonly Vector2 TopLeft = new(0, 1);
    public static readonly Vector2 TopRight = new(1, 1);
    public static readonly Vector2 Middle = new(0.5f, 0.5f);
    public static readonly Vector2 Bottom = new(0.5f, 0);
    public static readonly Vector2 BottomRight = new(1, 0);

    /// <summary>Smallest font size that is easy to read. In a window of 1280 x 720, such text is 12 pixels high.</summary>
    const float MinLegibleFontSize = 32;

    /// <summary>Aligns a corner or edge of the element with the same corner or edge of its parent, plus an offset.</summary>
    public static T At<T>(this T element, Vector2 corner, float x = 0, float y = 0)
        where T : Element
    {
        element.AnchorToParent(corner, new(x, y));
        return element;
    }

    /// <summary>Places the element's pivot, which is its centre by default, on a point of the parent, plus an offset.</summary>
    public static T On<T>(this T element, Vector2 point, float x = 0, float y = 0)
        where T : Element
    {
        element.Anchors = (point, point);
        element.AnchoredPosition = new(x, y);
        return element;
    }

    /// <summary>Mirrors the row while the language of the game is written from right to left.</summary>
    public static T FollowTextDirection<T>(this T row)
        where T : Element
    {
        if (row is StackPanel stack)
            stack.FollowsTextDirection = true;
        else
            row.Object.Add(new RightToLeftMirror());
        return row;
    }

    /// <summary>Enlarges the element in a wide window, at most by the given factor.</summary>
    public static T ScaleInWideWindow<T>(this T element, float maxScale)
        where T : Element
    {
        element.Object.Add(new WideWindowScaler { MaxScale = maxScale });
        return element;
    }

    /// <summary>Enlarges an element with text of the given font size in a wide window, until the text is easy to read.</summary>
    public static T ScaleUntilLegible<T>(this T element, float fontSize)
        where T : Element => element.ScaleInWideWindow(MinLegibleFontSize / fontSize);

    /// <summary>Fills the element with a picture, behind everything that is added later. Returns the image.</summary>
    internal static Image AddBackground(
        this Element element,
        Picture picture,
        Insets margin = default
    )
    {
        var background = new Image("Back") { Picture = picture, IgnoresLayout = true };
        element.Add(background);
        background.FillParent(margin);
        return background;
    }

    /// <summary>Puts elements into one parent without arranging them. Later ones are drawn over earlier ones.</summary>
    public static Element Layers(this UiKit kit, params ReadOnlySpan<Element> children)
    {
        var layers = new Element("Layers");
        foreach (var child in children)
            layers.Add(child);
        return layers;
    }

    /// <summary>Like <see cref="Layers"/>, but as wide as the window, for children that leave the canvas.</summary>
    public static FullWidthElement FullWidthLayers(
        this UiKit kit,
        params ReadOnlySpan<Element> children
    )
    {
        var frame = new FullWidthElement("Frame");
        foreach (var child in children)
            frame.Add(child);
        return frame;
    }

    /// <summary>Like <see cref="Layers"/>, but enlarged around a fixed point in a wide window, at most by maxScale.</summary>
    public static UnclippedCanvasElement ScalingLayers(
        this UiKit kit,
        float maxScale,
        Vector2 fixedPoint,
        params ReadOnlySpan<Element> children
    )
    {
        var canvas = new UnclippedCanvasElement("Growing")
            .At(fixedPoint)
            .ScaleInWideWindow(maxScale);
        foreach (var child in children)
            canvas.Add(child);
        return canvas;
    }

    /// <summary>Fills the screen with a sky behind the elements. A click calls onTap unless it hits a button.</summary>
    /// <param name="buttonName">Name of the invisible button that receives these clicks. Tests find it by this name.</param>
    public static SkyScreen SkyScreen(
        this UiKit kit,
        string buttonName,
        Action onTap,
        params ReadOnlySpan<Element> children
    ) => new(buttonName, onTap, children);
}
