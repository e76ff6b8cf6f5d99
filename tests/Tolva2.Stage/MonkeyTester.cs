using Tolva2.BattleRoyale;
using Tolva2.Events;
using Tolva2.Screens;
using Tolva2.TeamBattle;
using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>Presses whatever stands open, drawn by the seed, and lets the autopilot play the matches.</summary>
static class MonkeyTester
{
    /// <summary>Nobody waits longer than this on one screen while somebody presses all there is.</summary>
    const float MaxSecondsOnView = 120;

    /// <summary>Begins the line of each mode that was played, with how often.</summary>
    public const string ModeLinePrefix = "played ";

    const float SteeringSeconds = 0.5f;

    /// <summary>Time in which a popup shows all of its buttons.</summary>
    const float PopupSeconds = 0.5f;

    const float MaxMatchSeconds = 900;
    const float MinPause = 0.1f;
    const float MaxPause = 1.5f;
    const float EscapeChance = 0.08f;

    /// <summary>Who opens the settings all the time never ends a match.</summary>
    const float InterruptMatchChance = 0.02f;
    const float PadChance = 0.3f;

    /// <summary>Who looks for one mode goes to its menu so often when at home.</summary>
    const float PreferredModeChance = 0.3f;

    static readonly Key[] Arrows = [Key.Left, Key.Right, Key.Up, Key.Down];

    /// <summary>What would end the run, or leave the game.</summary>
    public static readonly string[] IgnoredButtons = ["Quit", "QuitGame", "Help", "Community"];

    public static Task PlayFor(float seconds)
    {
        var end = Clock.UnscaledTime + seconds;
        return PlayUntil(() => Clock.UnscaledTime >= end);
    }

    /// <summary>Plays so many matches to their end, comes home, and tells which they were.</summary>
    /// <param name="countedMode">Only these count, though others are played, too.</param>
    public static async Task PlayMatches(int matchCount, GameMode? countedMode = null)
    {
        var played = new List<GameMode>();
        var end = Clock.UnscaledTime + matchCount * MaxMatchSeconds;
        EventBus.GameFinishedAllModes += played.Add;
        await PlayUntil(
            () =>
                Clock.UnscaledTime > end
                    ? throw new StageException(
                        $"{matchCount} matches last more than {matchCount * MaxMatchSeconds} s"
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
        Autopilot.Set(isOn: true);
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
                    $"{view} stands for {MaxSecondsOnView} s with {string.Join(", ", GetButtonsToPress().Select(control => control.Object.Name))}"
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

    /// <summary>Goes somewhere and presses what is chosen there. Whoever has only a pad must always see where he is.</summary>
    static async Task MoveFocusAndPress()
    {
        await Steps.PressPadButton(Dice.Effects.Pick(Arrows));
        if (MenuFocus.FocusedElement is null)
        {
            // Just after a match the pad still steers.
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
            // A popup shows its free button last, and until then nothing has the focus.
            await Wait.Seconds(PopupSeconds, TimeSource.Unscaled);
            if (IsFocusMissing)
                throw new StageException($"In {GetOpenViewNames()} the pad has nothing to press");
        }
    }

    /// <summary>Nothing is chosen, though a mouse would find something to press.</summary>
    static bool IsFocusMissing =>
        MenuFocus.IsEnabled
        && MenuFocus.FocusedElement is null
        && TextField.EditedField is null
        && GetButtonsToPress().Exists(button => button.IsFocusable);

    public static bool IsOnHomeScreen =>
        ServiceController.TryGet<UIController>()
            is { CurrentScreen: HomeScreenView, CurrentPopup: null };

    /// <summary>In a match of any mode, with nothing to answer.</summary>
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
