namespace Tolva2.Ui;

/// <summary>
/// Holds elements at the edges of the window. In a wide window, the elements are larger, and those at the top move up into the
/// corners beside the top bar.
/// </summary>
public sealed class WindowEdgeFrame : FullWidthElement
{
    /// <summary>Maximum scale in a match. It is higher than in menus, because the player has time only for a glance.</summary>
    const float MaxScaleInMatch = 1.6f;
    public const float MaxScaleInMenu = 1.5f;

    readonly float _maxWideWindowScale;
    readonly float _topBarHeight;

    WindowEdgeFrame(float maxScale, float topBarHeight, ReadOnlySpan<Element> children)
        : base("Side Frame")
    {
        (_maxWideWindowScale, _topBarHeight) = (maxScale, topBarHeight);
        OnExtraWidthChanged((WindowWidth - Camera.CanvasSize.X) / 2);
        foreach (var child in children)
            Add(child);
    }

    /// <summary>Creates a frame for the HUD of a match.</summary>
    /// <param name="topBarHeight">Height of the top bar. Elements lie below it, or beside it in a wide window.</param>
    public static WindowEdgeFrame MakeForMatch(
        float topBarHeight,
        params ReadOnlySpan<Element> children
    ) => new(MaxScaleInMatch, topBarHeight, children);

    /// <summary>Creates a frame for a menu. Its elements grow less than those in a match.</summary>
    /// <param name="topBarHeight">Height of the top bar. Elements lie below it, or beside it in a wide window.</param>
    public static WindowEdgeFrame MakeForMenu(
        float topBarHeight,
        params ReadOnlySpan<Element> children
    ) => new(MaxScaleInMenu, topBarHeight, children);

    protected override void OnExtraWidthChanged(float extraPerSide)
    {
        var scale = GetWideWindowScale(_maxWideWindowScale);
        Object.LocalScale = new(scale);
        if (scale == 1)
        {
            Pivot = ElementLayout.Middle;
            base.OnExtraWidthChanged(extraPerSide);
            return;
        }
        AnchorToParent(ElementLayout.Bottom);
        SetSize(
            new Vector2(WindowWidth, Camera.CanvasSize.Y) / scale + new Vector2(0, _topBarHeight)
        );
    }
}
