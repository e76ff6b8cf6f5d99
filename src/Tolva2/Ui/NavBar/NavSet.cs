namespace Tolva2.Ui;

/// <summary>Describes a tab of the nav bar: its title and icon, the screen that it opens, and what unlocks it.</summary>
/// <param name="Name">Translation key of the title, and the name by which the game finds the tab.</param>
/// <param name="Open">Opens the screen. If the argument is null, the screen does not slide in.</param>
public sealed record NavSet(
    string Name,
    Type ScreenType,
    Picture Icon,
    Action<UISlideTransitionParams?> Open
)
{
    /// <summary>Describes a tab that opens the screen of type <typeparamref name="T"/>, and does nothing else.</summary>
    public static NavSet Make<T>(string name, Picture icon)
        where T : UIScreenView =>
        new(name, typeof(T), icon, transition =>
            ServiceController.Get<UIController>().OpenScreenSync<T>(transitionParams: transition)
        );

    /// <summary>Returns whether the game has this tab at all. Called once, when the game starts.</summary>
    public Func<bool> IsShown { get; init; } = static () => true;

    public NavLock Lock { get; init; } = new(static () => true, static () => { });

    /// <summary>Whether the tab pulses and says "New" after a match has unlocked it, until the player opens it.</summary>
    public bool IsMarkedNewWhenUnlocked { get; init; }
}

/// <summary>The condition that unlocks a tab of the nav bar. It is checked after each match, for example.</summary>
/// <param name="ShowUnlockHint">Tells the player how to unlock the tab. Called when the player clicks the locked tab.</param>
public sealed record NavLock(Func<bool> IsOpen, Action ShowUnlockHint);
