using Tolva2.BattleRoyale;
using Tolva2.Events;
using Tolva2.Screens;
using Tolva2.TeamBattle;
using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>Presses whatever stands open, drawn by the seed, and lets the autopilot play the matches.</summary>
static class RestlessHand
{
    /// <summary>Nobody waits longer than this on one screen while somebody presses all there is.</summary>
    const float LongestStand = 120;

    /// <summary>Begins the line of each mode that was played, with how often.</summary>
    public const string ModeMark = "played ";

    const float SteeringSeconds = 0.5f;

    /// <summary>Time in which a popup shows all of its buttons.</summary>
    const float PopupSeconds = 0.5f;

    const float LongestMatch = 900;
    const float ShortestPause = 0.1f;
    const float LongestPause = 1.5f;
    const float EscapeChance = 0.08f;

    /// <summary>Who opens the settings all the time never ends a match.</summary>
    const float MeddlingChance = 0.02f;
    const float PadChance = 0.3f;

    /// <summary>Who looks for one mode goes to its menu so often when at home.</summary>
    const float LongingChance = 0.3f;

    static readonly Key[] Arrows = [Key.Left, Key.Right, Key.Up, Key.Down];

    /// <summary>What would end the run, or leave the game.</summary>
    public static readonly string[] Spared = ["Quit", "QuitGame", "Help", "Community"];

    public static Task PlayFor(float seconds)
    {
        var end = Clock.UnscaledTime + seconds;
        return PlayUntil(() => Clock.UnscaledTime >= end);
    }

    /// <summary>Plays so many matches to their end, comes home, and tells which they were.</summary>
    /// <param name="wanted">Only these count, though others are played, too.</param>
    public static async Task PlayMatches(int matches, GameMode? wanted = null)
    {
        var played = new List<GameMode>();
        var end = Clock.UnscaledTime + matches * LongestMatch;
        EventBus.GameFinishedAllModes += played.Add;
        await PlayUntil(
            () =>
                Clock.UnscaledTime > end
                    ? throw new StageException(
                        $"{matches} matches last more than {matches * LongestMatch} s"
                    )
                    : played.Count(mode => mode == (wanted ?? mode)) >= matches && IsAtHome,
            wanted
        );
        EventBus.GameFinishedAllModes -= played.Add;
        foreach (var mode in played.CountBy(mode => mode))
            Console.WriteLine($"{ModeMark}{mode.Key} {mode.Value}");
    }

    static async Task PlayUntil(Func<bool> isOver, GameMode? wanted = null)
    {
        Autopilot.Set(isOn: true);
        var (view, since) = ("", Clock.UnscaledTime);
        while (!isOver())
        {
            await Wait.Seconds(
                Dice.Effects.Between(ShortestPause, LongestPause),
                TimeSource.Unscaled
            );
            if (IsSteering && !Dice.Effects.Chance(MeddlingChance))
            {
                since = Clock.UnscaledTime;
                continue;
            }
            if (IsAtHome && MenuOf(wanted) is { } menu && Dice.Effects.Chance(LongingChance))
                menu.Open();
            else if (Dice.Effects.Chance(EscapeChance))
                await Steps.Press(Key.Escape);
            else if (Dice.Effects.Chance(PadChance) && !IsSteering)
                await PressPad();
            else if (Traveller.Choices is { Count: > 0 } countries && Dice.Effects.Chance(0.5f))
                await Traveller.Press(Dice.Effects.Pick(countries));
            else if (Controls() is { Count: > 0 } controls)
                await Pointer.Press(Dice.Effects.Pick(controls).CanvasCentre);
            if (IsSteering || CurrentView() != view)
                (view, since) = (CurrentView(), Clock.UnscaledTime);
            else if (Clock.UnscaledTime - since > LongestStand)
                throw new StageException(
                    $"{view} stands for {LongestStand} s with {string.Join(", ", Controls().Select(control => control.Object.Name))}"
                );
        }
    }

    static HomeEventController? MenuOf(GameMode? mode) =>
        mode switch
        {
            GameMode.BattleRoyale => ServiceController.TryGet<BattleRoyaleMainMenuController>(),
            GameMode.TeamBattle => ServiceController.TryGet<TeamBattleController>(),
            _ => null,
        };

    /// <summary>Goes somewhere and presses what is chosen there. Whoever has only a pad must always see where he is.</summary>
    static async Task PressPad()
    {
        await Steps.PressPad(Dice.Effects.Pick(Arrows));
        if (MenuFocus.FocusedElement is null)
        {
            // Just after a match the pad still steers.
            await Wait.Seconds(SteeringSeconds, TimeSource.Unscaled);
            await Steps.PressPad(Dice.Effects.Pick(Arrows));
        }
        if (MenuFocus.FocusedElement is { } chosen)
        {
            if (!Spared.Contains(chosen.Name))
                await Steps.PressPad(Key.PadA);
        }
        else if (IsPadLost)
        {
            // A popup shows its free button last, and until then nothing has the focus.
            await Wait.Seconds(PopupSeconds, TimeSource.Unscaled);
            if (IsPadLost)
                throw new StageException($"In {CurrentView()} the pad has nothing to press");
        }
    }

    /// <summary>Nothing is chosen, though a mouse would find something to press.</summary>
    static bool IsPadLost =>
        MenuFocus.IsEnabled
        && MenuFocus.FocusedElement is null
        && TextField.EditedField is null
        && Controls().Exists(button => button.IsFocusable);

    public static bool IsAtHome =>
        ServiceController.TryGet<UIController>()
            is { CurrentScreen: HomeScreenView, CurrentPopup: null };

    /// <summary>In a match of any mode, with nothing to answer.</summary>
    static bool IsSteering => !MenuFocus.IsEnabled;

    static List<Button> Controls() =>
        Pointer.Reachable().FindAll(button => !Spared.Contains(button.Object.Name));

    public static string CurrentView() =>
        string.Join(
            " below ",
            Scenes
                .FindComponents<UIView>()
                .Where(view => view.IsOpen)
                .Select(view => view.GetType().Name)
        );
}
