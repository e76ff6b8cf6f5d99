namespace Tolva2.Ui;

/// <summary>A tab of the nav bar: how it looks, which screen it stands for, when it opens, and what it says until then.</summary>
/// <param name="Name">The term of its title, by which the game finds the way to the screen.</param>
public sealed record NavSet(
    string Name,
    Type ScreenType,
    Picture Icon,
    Action<UISlideTransitionParams> Open
)
{
    /// <summary>A tab that simply opens its screen.</summary>
    public static NavSet Make<T>(string name, Picture icon)
        where T : UIScreenView =>
        new(name, typeof(T), icon, way =>
            ServiceController.Get<UIController>().OpenScreenSync<T>(transitionParams: way)
        );

    /// <summary>The icon on the ground of the chosen tab.</summary>
    public Picture ActiveIcon { get; init; } = Icon;

    /// <summary>Whether the tab is there at all; asked once, at the start.</summary>
    public Func<bool> IsShown { get; init; } = static () => true;

    public NavLock Lock { get; init; } = new(static () => true, static () => { });

    /// <summary>It stands in the middle of the bar, however many others there are on each side.</summary>
    public bool IsMiddleTab { get; init; }

    /// <summary>It moves and is marked as new from the match that opened it until the player was there.</summary>
    public bool IsMarkedNewWhenUnlocked { get; init; }
}

/// <summary>Keeps a tab closed. It is asked after every match.</summary>
/// <param name="ShowUnlockHint">Says what is missing when the player presses the closed tab.</param>
public sealed record NavLock(Func<bool> IsOpen, Action ShowUnlockHint);
