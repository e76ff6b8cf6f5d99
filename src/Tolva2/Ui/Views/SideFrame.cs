namespace Tolva2.Ui;

/// <summary>
/// Holds what hangs on the sides of the window. A wide one has room there: everything is larger, and the upper corners are free.
/// </summary>
public sealed class SideFrame : FullWidthElement
{
    /// <summary>Whoever runs reads it at a glance.</summary>
    const float MostGrowthBesideMatch = 1.6f;
    public const float MostGrowthInMenu = 1.25f;

    float _mostGrowth = 1;
    float _bar;

    /// <param name="bar">How much lower the parts hang for something that takes the upper edge of a tall window.</param>
    public static SideFrame OverMatch(float bar, params ReadOnlySpan<Element> parts) =>
        Make(MostGrowthBesideMatch, bar, parts);

    /// <inheritdoc cref="OverMatch"/>
    public static SideFrame InMenu(float bar, params ReadOnlySpan<Element> parts) =>
        Make(MostGrowthInMenu, bar, parts);

    protected override void OnSideWidthChanged(float extraPerSide)
    {
        var growth = GetWideWindowScale(_mostGrowth);
        Object.LocalScale = new(growth);
        if (growth == 1)
        {
            Pivot = Placing.Middle;
            base.OnSideWidthChanged(extraPerSide);
            return;
        }
        AnchorToParent(Placing.Bottom);
        SetSize(new Vector2(WindowWidth, Camera.Canvas.Y) / growth + new Vector2(0, _bar));
    }

    static SideFrame Make(float mostGrowth, float bar, ReadOnlySpan<Element> parts)
    {
        var frame = New<SideFrame>("Side Frame");
        (frame._mostGrowth, frame._bar) = (mostGrowth, bar);
        frame.OnSideWidthChanged((WindowWidth - Camera.Canvas.X) / 2);
        foreach (var part in parts)
            frame.Add(part);
        return frame;
    }
}
