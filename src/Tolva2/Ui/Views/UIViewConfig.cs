namespace Tolva2.Ui;

/// <summary>Where a view lies; the first are the lowest.</summary>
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

/// <summary>One view of the game.</summary>
/// <param name="Address">Where its template is found among the assets.</param>
/// <param name="IsCached">It is kept when it closes. Others are destroyed then and made anew at their next opening.</param>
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
        where T : UIView, new()
    {
        var template = new Template(() =>
        {
            var view = Element.New<T>(typeof(T).Name);
            view.Fill(view.Build(new UiKit()));
            return view.Object;
        });
        return new(typeof(T), $"Views/{typeof(T).Name}", template, layer, transition, isCached);
    }
}
