namespace Tolva2.Ui;

/// <summary>
/// Button that leaves a screen. It is in the upper right corner, or at the bottom of some screens in a tall window.
/// </summary>
public sealed class BackButton : FullWidthElement
{
    const float ButtonSize = 120;

    static readonly Vector2 CornerOffset = new(-40, -50);

    readonly Vector2? _bottomOffset;

    internal BackButton(UiKit kit, Action click, Vector2? bottomOffset)
        : base("Way out")
    {
        _bottomOffset = bottomOffset;
        Add(Button = kit.IconButton("Home", Icons.Back, Palette.PlayerBlue, click, ButtonSize));
        OnResized();
    }

    /// <summary>The button itself. The BackButton around it is as wide as the window.</summary>
    public RaisedButton Button { get; }

    protected override void OnResized()
    {
        if (_bottomOffset is { } offset && !SplitView.FitsSideBySide(Width))
            Button.At(ElementLayout.Bottom, offset.X, offset.Y);
        else
            Button.At(ElementLayout.TopRight, CornerOffset.X, CornerOffset.Y);
    }
}
