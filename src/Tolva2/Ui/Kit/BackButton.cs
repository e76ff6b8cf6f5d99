namespace Tolva2.Ui;

/// <summary>
/// Button that leaves a screen. It is in the upper right corner, or at the bottom of some screens in a tall window.
/// </summary>
public sealed class BackButton : FullWidthElement
{
    const float ButtonSize = 120;

    static readonly Vector2 CornerOffset = new(-40, -50);

    Vector2? _bottomOffset;

    /// <summary>The button itself. The BackButton around it is as wide as the window.</summary>
    public RaisedButton Button { get; private set; } = null!;

    internal static BackButton Make(UiKit kit, Action click, Vector2? bottomOffset)
    {
        var backButton = New<BackButton>("Way out");
        backButton._bottomOffset = bottomOffset;
        backButton.Add(
            backButton.Button = kit.IconButton(
                "Home",
                Icons.Back,
                Palette.PlayerBlue,
                click,
                ButtonSize
            )
        );
        backButton.OnResized();
        return backButton;
    }

    protected override void OnResized()
    {
        if (Button is null)
            return;
        if (_bottomOffset is { } offset && !SplitView.FitsSideBySide(Width))
            Button.At(ElementLayout.Bottom, offset.X, offset.Y);
        else
            Button.At(ElementLayout.TopRight, CornerOffset.X, CornerOffset.Y);
    }
}
