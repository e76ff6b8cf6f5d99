namespace Tolva2.Ui;

/// <summary>Layers in which views lie, from the lowest to the highest.</summary>
public enum UIViewLayerType : byte
{
    None = 0,
    MainScreens = 1,
    Screens = 2,
    EventScreens = 3,
    ScreensOverlay = 4,
    Popups = 5,
    Overlay = 6,
}

/// <summary>Settings of one screen or popup.</summary>
/// <param name="Address">Name under which the template is registered in <see cref="Assets"/>.</param>
/// <param name="IsCached">Whether the view is kept when it closes. If not, it is created again each time.</param>
public sealed record UIViewConfig(
    Type Type,
    string Address,
    Template Template,
    UIViewLayerType Layer,
    UITransition? Transition,
    bool IsCached
)
{
    public static UIViewConfig Make<T>(
        UIViewLayerType layer,
        UITransition? transition = null,
        bool isCached = false
    )
        where T : UIView, new() =>
        new(
            typeof(T),
            $"Views/{typeof(T).Name}",
            new Template(static () => new T().Object),
            layer,
            transition,
            isCached
        );
}
