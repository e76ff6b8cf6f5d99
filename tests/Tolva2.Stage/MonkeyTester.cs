using Tolva2.BattleRoyale;
using Tolva2.Events;
using Tolva2.Screens;
using Tolva2.TeamBattle;
using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>Clicks random buttons to find errors, and lets the <see cref="Autopilot"/> play the matches.</summary>
static class MonkeyTester
{
    /// <summary>The run fails if random clicks do not leave a view within this time.</summary>
    const float MaxSecondsOnView = 120;

    /// <summary>Start of the output lines that say how often each game mode was played.</summary>
    public const string ModeLinePrefix = "played ";

    const float SteeringSeconds = 0.5f;

    /// <summary>How long a popup takes to show all of its buttons.</summary>
    const float PopupSeconds = 0.5f;

    const float MaxMatchSeconds = 900;
    const float MinPause = 0.1f;
    const float MaxPause = 1.5f;
    const float EscapeChance = 0.08f;

    /// <summary>
    /// Chance of pressing something during a match instead of steering. If it were higher, the settings would be open all the
    /// time and no match would end.
    /// </summary>
    const float InterruptMatchChance = 0.02f;
    const float PadChance = 0.3f;

    /// <summary>Chance of opening the menu of the preferred game mode when the player is on the home screen.</summary>
    const float PreferredModeChance = 0.3f;

    static readonly Key[] Arrows = [Key.Left, Key.Right, Key.Up, Key.Down];

    /// <summary>Buttons that would quit the game or open a web browser.</summary>
    public static readonly string[] IgnoredButtons = ["Quit", "QuitGame", "Help", "Community"];

    public static Task PlayFor(float seconds)
    {
        var end = Clock.UnscaledTime + seconds;
        return PlayUntil(() => Clock.UnscaledTime >= end);
    }

    /// <summary>Plays this many matches with random clicks in between, and prints how often each mode was played.</summary>
    /// <param name="countedMode">
    /// The only game mode whose matches count, or null if all count. Other modes may be played, too.
    /// </param>
    public static async Task PlayMatches(int matchCount, GameMode? countedMode = null)
    {
        var played = new List<GameMode>();
        var end = Clock.UnscaledTime + matchCount * MaxMatchSeconds;
        EventBus.GameFinishedAllModes += played.Add;
        await PlayUntil(
            () =>
                Clock.UnscaledTime > end
                    ? throw new StageException(
                        $"{matchCount} matches did not end within {matchCount * MaxMatchSeconds} s"
                    )
                    : played.Count(mode => mode == (countedMode ?? mode)) >= matchCount
                        && IsOnHomeScreen,
            countedMode
        );
        EventBus.GameFinishedAllModes -= played.Add;
        foreach (var mode in played.CountBy(mode => mode))
            Console.WriteLine($"{ModeLinePrefix}{mode.Key} {mode.Value}");
    }

    static async Task PlayUntil(Func<bool> condition, GameMode? preferredMode = null)
    {
        Autopilot.SetEnabled(isOn: true);
        var (view, since) = ("", Clock.UnscaledTime);
        while (!condition())
        {
            await Wait.Seconds(Dice.Effects.Between(MinPause, MaxPause), TimeSource.Unscaled);
            if (IsSteeringCharacter && !Dice.Effects.Chance(InterruptMatchChance))
            {
                since = Clock.UnscaledTime;
                continue;
            }
            if (
                IsOnHomeScreen
                && GetEventController(preferredMode) is { } menu
                && Dice.Effects.Chance(PreferredModeChance)
            )
                menu.Open();
            else if (Dice.Effects.Chance(EscapeChance))
                await Steps.PressKey(Key.Escape);
            else if (Dice.Effects.Chance(PadChance) && !IsSteeringCharacter)
                await MoveFocusAndPress();
            else if (
                CountryChooser.ChoosableCountries is { Count: > 0 } countries
                && Dice.Effects.Chance(0.5f)
            )
                await CountryChooser.PressCountry(Dice.Effects.Pick(countries));
            else if (GetButtonsToPress() is { Count: > 0 } controls)
                await SimulatedPointer.PressAt(Dice.Effects.Pick(controls).CanvasCentre);
            if (IsSteeringCharacter || GetOpenViewNames() != view)
                (view, since) = (GetOpenViewNames(), Clock.UnscaledTime);
            else if (Clock.UnscaledTime - since > MaxSecondsOnView)
                throw new StageException(
                    $"Stuck on {view} for {MaxSecondsOnView} s. Buttons: {string.Join(", ", GetButtonsToPress().Select(control => control.Object.Name))}"
                );
        }
    }

    static HomeScreenEventController? GetEventController(GameMode? mode) =>
        mode switch
        {
            GameMode.BattleRoyale => ServiceController.TryGet<BattleRoyaleMainMenuController>(),
            GameMode.TeamBattle => ServiceController.TryGet<TeamBattleController>(),
            _ => null,
        };

    /// <summary>
    /// Moves the focus with the gamepad and presses the focused element. Throws if no element has the focus although there are
    /// buttons.
    /// </summary>
    static async Task MoveFocusAndPress()
    {
        await Steps.PressPadButton(Dice.Effects.Pick(Arrows));
        if (MenuFocus.FocusedElement is null)
        {
            // For a moment after a match, the gamepad still steers the character.
            await Wait.Seconds(SteeringSeconds, TimeSource.Unscaled);
            await Steps.PressPadButton(Dice.Effects.Pick(Arrows));
        }
        if (MenuFocus.FocusedElement is { } chosen)
        {
            if (!IgnoredButtons.Contains(chosen.Name))
                await Steps.PressPadButton(Key.PadA);
        }
        else if (IsFocusMissing)
        {
            // In a popup, nothing has the focus until its last button has appeared.
            await Wait.Seconds(PopupSeconds, TimeSource.Unscaled);
            if (IsFocusMissing)
                throw new StageException(
                    $"{GetOpenViewNames()}: no element gets the focus by gamepad"
                );
        }
    }

    /// <summary>Whether no element has the focus, although there are buttons to click.</summary>
    static bool IsFocusMissing =>
        MenuFocus.IsEnabled
        && MenuFocus.FocusedElement is null
        && TextField.EditedField is null
        && GetButtonsToPress().Exists(button => button.IsFocusable);

    public static bool IsOnHomeScreen =>
        ServiceController.TryGet<UIController>()
            is { CurrentScreen: HomeScreenView, CurrentPopup: null };

    /// <summary>Whether the player is in a match without an open popup. Keys and gamepad then steer the character.</summary>
    static bool IsSteeringCharacter => !MenuFocus.IsEnabled;

    static List<Button> GetButtonsToPress() =>
        SimulatedPointer
            .GetClickableButtons()
            .FindAll(button => !IgnoredButtons.Contains(button.Object.Name));

    public static string GetOpenViewNames() =>
        string.Join(
            " below ",
            Scenes
                .FindComponents<UIView>()
                .Where(view => view.IsOpen)
                .Select(view => view.GetType().Name)
        );
}
