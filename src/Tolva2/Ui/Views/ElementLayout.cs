namespace Tolva2.Ui;

/// <summary>For parts of a view that hang on its corners instead of standing in a row.</summary>
public static class ElementLayout
{
    public static readonly Vector2 Top = new(0.5f, 1);
    public static readonly Vector2 TopLeft = new(0, 1);
    public static readonly Vector2 TopRight = new(1, 1);
    public static readonly Vector2 Middle = new(0.5f, 0.5f);
    public static readonly Vector2 Bottom = new(0.5f, 0);
    public static readonly Vector2 BottomRight = new(1, 0);

    /// <summary>So large they have 12 pixels in a window of 1280 x 720.</summary>
    const float MinLegibleFontSize = 32;

    /// <summary>Hangs the element on a point of what it will be in, by the same point of its own.</summary>
    public static T At<T>(this T element, Vector2 corner, float x = 0, float y = 0)
        where T : Element
    {
        element.AnchorToParent(corner, new(x, y));
        return element;
    }

    /// <summary>Hangs the element's own pivot, which is the middle unless it was moved, on a point of what it will be in.</summary>
    public static T On<T>(this T element, Vector2 point, float x = 0, float y = 0)
        where T : Element
    {
        element.Anchors = (point, point);
        element.AnchoredPosition = new(x, y);
        return element;
    }

    /// <summary>Lets the parts of a row stand the other way round where lines start on the right.</summary>
    public static T FollowTextDirection<T>(this T row)
        where T : Element
    {
        if (row is StackPanel stack)
            stack.FollowsTextDirection = true;
        else
            row.Object.Add(new RightToLeftMirror());
        return row;
    }

    /// <summary>Lets a part be up to so much larger in a wide window.</summary>
    public static T ScaleInWideWindow<T>(this T element, float maxScale)
        where T : Element
    {
        element.Object.Add(new WideWindowScaler { MaxScale = maxScale });
        return element;
    }

    /// <summary>Lets a part with letters of this size grow in a wide window until they can be read.</summary>
    public static T ScaleUntilLegible<T>(this T element, float fontSize)
        where T : Element => element.ScaleInWideWindow(MinLegibleFontSize / fontSize);

    /// <summary>Lays parts over each other, the first below; each stays where it hangs.</summary>
    public static Element Layers(this UiKit kit, params ReadOnlySpan<Element> children)
    {
        var layers = Element.New<Element>("Layers");
        foreach (var part in children)
            layers.Add(part);
        return layers;
    }

    /// <summary>Layers whose parts are also seen beside the canvas, such as a headline that slides in from there.</summary>
    public static FullWidthElement FullWidthLayers(
        this UiKit kit,
        params ReadOnlySpan<Element> children
    )
    {
        var frame = Element.New<FullWidthElement>("Frame");
        foreach (var part in children)
            frame.Add(part);
        return frame;
    }

    /// <summary>Layers that are up to so much larger in a wide window. Only this point of the canvas stays where it was.</summary>
    public static UnclippedCanvasElement ScalingLayers(
        this UiKit kit,
        float maxScale,
        Vector2 fixedPoint,
        params ReadOnlySpan<Element> children
    )
    {
        var canvas = Element
            .New<UnclippedCanvasElement>("Growing")
            .At(fixedPoint)
            .ScaleInWideWindow(maxScale);
        foreach (var part in children)
            canvas.Add(part);
        return canvas;
    }

    /// <summary>The whole screen for a show: parts before rays of light, and a tap anywhere hurries them or leads on.</summary>
    /// <param name="buttonName">Of the button, which keys and scripts press too.</param>
    public static Element LightRaysScreen(
        this UiKit kit,
        string buttonName,
        Action onTap,
        params ReadOnlySpan<Element> children
    )
    {
        var rays = Element.New<LightRaysBackground>("Rays");
        rays.SetSize(Camera.CanvasSize);
        var anywhere = Element.New<Button>(buttonName);
        anywhere.Click += onTap;
        rays.Add(anywhere);
        anywhere.FillParent();
        var stage = Element.New<UnclippedCanvasElement>("Stage");
        foreach (var part in (ReadOnlySpan<Element>)[rays, .. children])
            stage.Add(part);
        return stage;
    }
}
