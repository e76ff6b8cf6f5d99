namespace Tolva2.Ui;

/// <summary>
/// Holds what hangs on the sides of the window. A wide one has room there: everything is larger, and the upper corners are free.
/// </summary>
public sealed class WindowEdgeFrame : FullWidthElement
{
    /// <summary>Whoever runs reads it at a glance.</summary>
    const float MaxScaleInMatch = 1.6f;
    public const float MaxScaleInMenu = 1.25f;

    float _maxWideWindowScale = 1;
    float _topBarHeight;

    /// <param name="topBarHeight">How much lower the parts hang for something that takes the upper edge of a tall window.</param>
    public static WindowEdgeFrame MakeForMatch(
        float topBarHeight,
        params ReadOnlySpan<Element> children
    ) => Make(MaxScaleInMatch, topBarHeight, children);

    /// <inheritdoc cref="MakeForMatch"/>
    public static WindowEdgeFrame MakeForMenu(
        float topBarHeight,
        params ReadOnlySpan<Element> children
    ) => Make(MaxScaleInMenu, topBarHeight, children);

    protected override void OnExtraWidthChanged(float extraPerSide)
    {
        var growth = GetWideWindowScale(_maxWideWindowScale);
        Object.LocalScale = new(growth);
        if (growth == 1)
        {
            Pivot = ElementLayout.Middle;
            base.OnExtraWidthChanged(extraPerSide);
            return;
        }
        AnchorToParent(ElementLayout.Bottom);
        SetSize(
            new Vector2(WindowWidth, Camera.CanvasSize.Y) / growth + new Vector2(0, _topBarHeight)
        );
    }

    static WindowEdgeFrame Make(float maxScale, float topBarHeight, ReadOnlySpan<Element> children)
    {
        var frame = New<WindowEdgeFrame>("Side Frame");
        (frame._maxWideWindowScale, frame._topBarHeight) = (maxScale, topBarHeight);
        frame.OnExtraWidthChanged((WindowWidth - Camera.CanvasSize.X) / 2);
        foreach (var part in children)
            frame.Add(part);
        return frame;
    }
}
