using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Tolva2.Stage;

/// <summary>Command-line options of Stage.</summary>
public sealed class RunOptions
{
    public const string Help = """
        Plays the game by script, without a person. The same options always give the same run.

        Run
          --do "STEP; STEP"    steps to run, separated by semicolons
          --script FILE        steps to run, one per line; lines that begin with # are comments
          --by-hand            then reads more steps from the keyboard; the game stands still meanwhile
          --scene NAME         starts a test scene instead of the game
          --window [WxH]       opens a real window (default 720x1280)
          --save DIR           folder of the saved state (default: a new one, deleted at the end)
          --config FILE        configuration that replaces some of the shipped values
          --seed N or N..M     seed for all random numbers (default 1); a range plays one run for each seed
          --clock DATE         date and time at the start (default 2026-05-04T12:00:00Z)
          --fps N              frames per second of game time (default 60)
          --expect TEXT        an error that the game must log; any other error fails the run

        Output of the run
          --state FILE         writes the final state of the game as JSON
          --log FILE           writes log entries, analytics events and sounds, one JSON line each
          --hitches MS         prints each frame that takes longer than this, and what happened in it

        Other output, without a run
          --sheet FILE.png [LANGUAGE…]
                               one picture with screenshots of all screens and popups, in a tall and a wide
                               window and in these languages (default English)
          --sounds DIR         all sounds and music loops as wave files
          --icon FILE.ico      the icon of the Windows program
          --print-config [FILE]
                               all values of the configuration and the economy; FILE replaces some of them
          --not-followed       configurations that change nothing, and why
          --help               this text

        Steps: input
          wait S               waits S seconds
          until NAME [S]       waits until a button, screen or popup is there, for S seconds at most (default 30)
          buttons              prints the names of all buttons that can be clicked
          tap NAME             clicks a button
          drag NAME DX DY      drags an element
          key KEY              presses a key
          type TEXT            types a text
          pad BUTTON           presses a button of the gamepad
          steer X Y            holds the stick of the gamepad
          test PAGE FIELD [VALUE]
                               uses the testers' menu, which F1 shows: "test Currencies AddCoins 500"

        Steps: match
          begin                clicks through everything until a match begins
          quest                begins the match of a quest
          autopilot on|off     lets a bot steer the player
          home                 returns to the player's land
          own PERCENT          gives the player this much of the arena
          finish PERCENT       ends the match with this much land
          invincible           makes the player invincible
          kill                 kills the nearest bot
          die                  kills the player
          comebacks N          accepts the first N offers to revive
          powerup KIND         starts a power-up
          pickup KIND          puts a pickup in front of the player
          pump                 puts a colour pump in front of the player
          character NAME       selects a hero
          power NAME [LEVEL]   gives the player this power, ready to use
          powerful             gives everybody two random powers from now on

        Steps: progress
          country CODE         sets the country of the next match
          fill PERCENT         sets how much of that country is filled
          choose [CODE]        chooses a country on the map
          conquer N            wins matches until the player owns N countries
          games N              sets how many matches the player has played
          clock +HOURS         moves the clock
          chest KIND           opens a chest
          chests               taps until all chests are open

        Steps: automatic play
          matches N [MODE]     plays N matches, with random clicks in between
          fidget S             clicks at random for S seconds
          day N [breaks] [brief]
                               plays N matches like a regular player, who also claims and buys things;
                               "breaks" accepts waiting for rewards, "brief" ends each match at once
          keys N [hasty]       plays N matches with the keyboard only; "hasty" presses nothing but Enter,
                               and must not buy anything
          pads N [hasty]       the same with a gamepad, where "hasty" presses A
          teams N              plays N team battles
          lava N               plays N battle royale matches

        Steps: checks
          referee              checks the rules in each match, and prints a summary
          books                checks what each match pays
          edges                reports elements that are cut off beside the canvas
          walk [VIEW…]         checks that arrow keys reach everything in these views, or in all
          look [VIEW…]         opens these views, or all, for other checks

        Steps: output
          shot FILE.png        takes a screenshot, which needs --window
          fast                 draws only the frames of screenshots
          album DIR            takes a screenshot of each view that opens for the first time
          tour DIR [VIEW…]     takes screenshots of these views, or of all
          powers DIR [NAME…]   takes a screenshot of each power in "--scene Match", or several of each NAME
          effects              prints what each power changes in "--scene Match"
          state FILE.json      writes the state of the game
          fortune FILE         records everything that the player earns
          weigh                prints how much memory the game uses
          odds N               prints what N chests of each rarity contain
          collect WEEKS        simulates how fast players collect heroes
          seasons N            simulates how far N matches a day lead in the seasons

        Steps: program
          server               starts a fake game server for accounts
          cover OVERLAY        shows a loading overlay
          reload               loads the game again
          restart              continues in a new process with the same saved state
          quit                 quits the game

        Scenes
          Match, Menu, FullMenu, Shortage, Events, ManyEvents
                               the game with some progress
          WorldGallery, Captures, Yard
                               a still match, captured land, and an almost empty scene
          MapClose, MapMid, MapFar, MapWorld, MapChoice, MapConquest, MapContinent
                               the world map
          Globe, GlobeFar, GlobeSlab
                               the globe of the journey
          Kit, Seasons         elements of the interface, and the pictures of all seasons
          Skins, CommonSkins, RareSkins, EpicSkins, SpecialSkins, CharacterSkins, Outfits
                               skins and outfits as pictures
          SkinsInArena, CharacterSkinsInArena, OutfitsInArena
                               as small as in a match
          Sides1 to Sides6, OutfitSides1, OutfitSides2
                               from eight sides

        Trials: long tests, which replace a run
          --trial NAME:N       runs one of these:
          matches              N matches
          land                 N matches in which land often changes hands
          powers               N matches in which everybody has random powers
          screens              N matches at each of several frame rates
          nights               N matches with random clicks and random configurations
          memory               N runs that measure how much memory use grows
          edges                N times all views and game modes in a wide window, which must not cut off anything
          switches             each switch of the configuration, with N matches
          extremes             extreme values of the configuration, N seconds each
          accounts             N times three computers with one account
          damage               N damaged saves
          kills                N crashes while saving
          lives                N crashes while playing
          prizes               N crashes after a match
          chests               N crashes while opening a chest
          shop                 N crashes while buying
          treats               N crashes in the chest room and on the ladder of rewards
          weeks                progress of players who come every day for N weeks
          days                 the same for N days, without real matches
          year                 N days by the month, without real matches, and what never appeared
          respect              N players, with and without powers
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
                throw new FormatException($"Unknown option {name}");
        }

        string Value() =>
            remainingArgs.TryDequeue(out var value)
                ? value
                : throw new FormatException($"{name} needs a value");
    }

    static (int, int) ParseSize(string text) =>
        text.Split('x') is [var width, var height]
            ? (ParseInt(width), ParseInt(height))
            : throw new FormatException($"'{text}' is not a window size such as 720x1280");

    static int ParseInt(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}
