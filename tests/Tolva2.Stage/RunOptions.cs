using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Tolva2.Stage;

/// <summary>Command-line options of Stage.</summary>
public sealed class RunOptions
{
    public const string Help = """
        Plays the game without a person, the same way each time.

          --save DIR         folder of the saved state (default: a new one, deleted at the end)
          --config FILE      remote configuration laid over the shipped one
          --seed N or N..M   source of chance; a range plays one run each (default 1)
          --clock ISO        date and time at the start (default 2026-05-04T12:00:00Z)
          --fps N            frames a second of game time (default 60)
          --expect TEXT      an error that must be logged; any other fails the run
          --window [WxH]     draw in a real window (default 720x1280)
          --scene NAME       start this scene instead of the game
          --do "step; step"  what to do
          --script FILE      the same, one step a line
          --hitches MS       tell of every frame that lasts longer than that what happened in it
          --by-hand          then read steps from the keyboard; the game stands still meanwhile
          --state FILE       the state at the end, as JSON
          --log FILE         every log line, analytics event and sound, one JSON line each
          --trial NAME:N     one of our long trials instead: accounts (N times three machines
                             with one account), chests, damage, days (like weeks, but
                             without the matches), edges (N times every view and a match of
                             each mode in a wide window, which must cut nothing), extremes
                             (of the configuration, N seconds each), kills, land, lives (players, killed N times), matches,
                             memory, nights, powers (all at once, N matches), prizes, respect
                             (N players, with
                             and without powers), screens (N matches on each of some slow and
                             fast ones), shop, switches (of the configuration, N matches
                             with each), treats (chest room and ladder), weeks
                             (the pace of a player who comes every day), year (N days by
                             the month, briefly, and what never came up)
          --not-followed     list the configurations that change nothing, and why
          --print-config [FILE]
                             list every configuration value and every amount of the economy,
                             with FILE laid over the shipped configuration
          --sounds DIR       write every sound and loop as a wave file
          --icon FILE.ico    draw the game's icon anew for its program for Windows
          --sheet FILE.png [LANGUAGE…]
                             photograph every screen and popup in a tall and in a wide window,
                             in these languages (default English), side by side in one picture

        Steps: wait S, until NAME [S], buttons, tap NAME, drag NAME DX DY, key KEY, type TEXT,
        pad BUTTON, steer X Y, home, autopilot on|off, invincible, kill, die, powerup KIND,
        character NAME, power NAME [LEVEL], pickup KIND, pump, own PERCENT, finish PERCENT,
        country CODE, fill PERCENT (of it), choose [CODE], chest KIND, chests (opens all),
        odds CHESTS, collect WEEKS, seasons MATCHES (a day), comebacks N, referee,
        edges (errors for what is cut beside the canvas), shot FILE.png,
        fast (draws only what shots show),
        album DIR, tour DIR [VIEWS] (photographs all views), look [VIEWS] (only goes there),
        walk [VIEWS] (over all that arrows reach there), quest (begins its match), state FILE.json, clock +HOURS, games N (played before), fidget S, books,
        matches N [MODE], keys N, pads N (N matches with keys or a pad alone; "hasty" presses Enter or
        A all the time, and must buy nothing), teams N, lava N,
        day N [breaks] [brief], begin (a match), conquer N, server (a game server, for accounts),
        fortune FILE (notes all that is earned), weigh, cover OVERLAY, reload, restart, quit

        powerful gives everybody two powers by chance; effects tells what each changes;
        powers DIR photographs each power at its best moment in "--scene Match", with NAMES these in several pictures each

        test PAGE FIELD [VALUE] uses the testers' menu, which F1 shows: "test Currencies AddCoins 500"
        """;

    public string? Save { get; private set; }
    public string? Config { get; private set; }
    public (int First, int Last) SeedRange { get; private set; } = (1, 1);
    public DateTime Start { get; private set; } = new(2026, 5, 4, 12, 0, 0, DateTimeKind.Utc);
    public int FramesPerSecond { get; private set; } = 60;
    public List<string> ExpectedErrors { get; } = [];
    public (int Width, int Height)? WindowSize { get; private set; }
    public string? Scene { get; private set; }
    public List<string> Steps { get; } = [];
    public double? HitchThresholdMilliseconds { get; private set; }
    public bool ReadsStepsFromConsole { get; private set; }
    public string? FinalStateFile { get; private set; }
    public string? LogFile { get; private set; }

    /// <summary>How many steps earlier processes have done. The step "restart" continues a run in a new process.</summary>
    public int StepsDone { get; private set; }

    public static bool TryParse(
        string[] args,
        out RunOptions options,
        [NotNullWhen(false)] out string? complaint
    )
    {
        options = new();
        var left = new Queue<string>(args);
        try
        {
            while (left.TryDequeue(out var name))
                options.ParseOption(name, left);
        }
        catch (Exception e) when (e is FormatException or InvalidOperationException or IOException)
        {
            complaint = e.Message;
            return false;
        }
        complaint = null;
        return true;
    }

    void ParseOption(string name, Queue<string> remainingArgs)
    {
        switch (name)
        {
            case "--window":
                WindowSize =
                    remainingArgs.TryPeek(out var size) && !size.StartsWith("--")
                        ? ParseSize(remainingArgs.Dequeue())
                        : (720, 1280);
                break;
            case "--save":
                Save = Value();
                break;
            case "--config":
                Config = Value();
                break;
            case "--seed":
                var ends = Value().Split("..");
                SeedRange = (ParseInt(ends[0]), ParseInt(ends[^1]));
                break;
            case "--clock":
                Start = DateTime.Parse(
                    Value(),
                    CultureInfo.InvariantCulture,
                    DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal
                );
                break;
            case "--fps":
                FramesPerSecond = ParseInt(Value());
                break;
            case "--expect":
                ExpectedErrors.Add(Value());
                break;
            case "--scene":
                Scene = Value();
                break;
            case "--do":
                Steps.AddRange(Script.SplitSteps(Value()));
                break;
            case "--script":
                Steps.AddRange(
                    File.ReadLines(Value())
                        .Select(line => line.Trim())
                        .Where(line => line is not ("" or ['#', ..]))
                );
                break;
            case "--hitches":
                HitchThresholdMilliseconds = ParseInt(Value());
                break;
            case "--by-hand":
                ReadsStepsFromConsole = true;
                break;
            case "--state":
                FinalStateFile = Value();
                break;
            case "--log":
                LogFile = Value();
                break;
            case "--steps-done":
                StepsDone = ParseInt(Value());
                break;
            default:
                throw new FormatException($"There is no option {name}");
        }

        string Value() =>
            remainingArgs.TryDequeue(out var value)
                ? value
                : throw new FormatException($"{name} needs a value");
    }

    static (int, int) ParseSize(string text) =>
        text.Split('x') is [var width, var height]
            ? (ParseInt(width), ParseInt(height))
            : throw new FormatException($"'{text}' is no size");

    static int ParseInt(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}
