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
          --interactive        then reads more steps from the keyboard; the game stands still meanwhile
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
          --slow-frames MS     prints each frame that takes longer than this, and what happened in it

        Other output, without a run
          --sheet FILE.png [LANGUAGE…]
                               one picture with screenshots of all screens and popups, in a tall and a wide
                               window and in these languages (default English)
          --sounds DIR         all sounds and music loops as wave files
          --icon FILE.ico      the icon of the Windows program
          --print-config [FILE]
                               all values of the configuration, and all prices and prizes; FILE replaces some
          --unused-settings    settings of the configuration that change nothing, and why
          --help               this text

        Steps: input
          wait S               waits S seconds
          until NAME [S]       waits until a button, screen or popup is there, for S seconds at most (default 30)
          tap NAME             clicks a button
          print-buttons        prints the names of all buttons that can be clicked now
          drag NAME DX DY      drags an element
          key KEY              presses a key
          type TEXT            types a text
          pad BUTTON           presses a button of the gamepad
          steer X Y            holds the stick of the gamepad in this direction
          debug PAGE FIELD [VALUE]
                               uses the testers' menu, which F1 shows: "debug Currencies AddCoins 500"

        Steps: match
          start-match          clicks through all screens and popups until a match begins
          start-quest          begins the match of a new quest
          autopilot on|off     lets a bot steer the player
          return-to-land       steers the player straight back to their own land
          own PERCENT          gives the player this much of the arena
          finish PERCENT       ends the match as if the player had died with this much land
          invincible           makes the player invincible
          kill                 lets the player kill the nearest bot
          die                  lets a bot kill the player
          accept-revives N     accepts the next N offers to revive
          powerup KIND         starts a power-up
          pickup KIND          puts a pickup in front of the player
          pump                 puts a colour pump, which paints land, in front of the player
          hero NAME            selects a hero
          power NAME [LEVEL]   gives the player this power, ready to use
          give-random-powers   gives every character two random powers from now on

        Steps: progress
          country CODE         sets the country of the next match
          fill PERCENT         sets how much of that country the player has filled
          choose-country [CODE]
                               chooses a country on the map
          conquer N            wins matches until the player owns N countries
          match-count N        pretends that the player has played N matches
          clock +HOURS         moves the clock
          open-chest KIND      gives the player a chest, which then opens
          tap-chests           taps until all chests are open

        Steps: automatic play
          matches N [MODE]     plays N matches, with random clicks in between
          random-clicks S      clicks at random for S seconds
          day N [waits] [brief]
                               plays N matches like a regular player, who also claims and buys things;
                               "waits" accepts all waits of a few seconds that bring a reward,
                               "brief" ends each match at once
          keyboard N [one-key] plays N matches with the keyboard only;
                               "one-key" presses nothing but Enter, and fails if that buys anything
          gamepad N [one-key]  the same with a gamepad, on which "one-key" presses A
          team-battles N       plays N team battles
          battle-royale N      plays N matches of battle royale

        Steps: checks, which fail the run if they find a problem
          check-rules          checks the rules in each match from now on, and prints a summary
          check-earnings       checks what the player earns in each match from now on
          check-cut-off-elements
                               from now on, finds elements that the edge of the canvas cuts off
          check-arrow-keys [VIEW…]
                               checks that arrow keys reach every button in these views, or in all
          open-views [VIEW…]   opens these views, or all, so that other checks see them

        Steps: output
          screenshot FILE.png  takes a screenshot, which needs --window
          screenshot-views DIR [VIEW…]
                               takes screenshots of these views, or of all
          screenshot-new-views DIR
                               takes a screenshot of each view that opens for the first time from now on
          screenshot-powers DIR [NAME…]
                               takes a screenshot of each power in "--scene Match", or several of each NAME
          draw-only-screenshots
                               from now on, draws only the frames of screenshots, which is faster
          state FILE.json      writes the state of the game
          record-earnings FILE records everything that the player earns from now on
          print-memory         prints how much memory the game uses
          print-power-effects  prints what each power changes in "--scene Match"
          print-chest-odds N   prints what N chests of each rarity contain
          simulate-heroes W    prints how many heroes players collect in W weeks
          simulate-seasons N   prints how far players get on the season road with N matches a day

        Steps: program
          server               starts a fake game server for accounts
          loading-overlay NAME shows a loading overlay
          reload               loads the game again
          restart              continues in a new process with the same saved state
          quit                 quits the game

        Scenes
          Match                the game, which goes straight into a match
          HomeScreen           the game of a player with some coins, gems and land
          HomeScreenWithFullCountry
                               the same, with a country that was just filled
          NotEnoughCoins       the same, with the popup for missing coins
          EventButtons, ManyEventButtons
                               the home screen with the buttons of some events, or of all
          StillMatch           a still moment of a match
          Grounds              the grounds of all countries while nobody owns them
          LandStyles           the buildings and trees on the land of all countries
          LandCaptures         six trails that win land
          Empty                one object that reacts to keys, to try steps
          MapClose, MapMid, MapFar, MapWorld
                               the world map from four heights
          MapChoice            the world map, on which the player chooses a country
          MapConquest, MapContinent
                               the world map with a conquered country, or with a new continent
          Globe, GlobeFar      the globe of the journey
          GlobeOnHomeScreen    the part of the globe that is visible on the home screen
          Countries1 to Countries3, WildCountries1 to WildCountries3
                               all countries after a match, conquered or without paint
          UiKit                all elements of the interface
          Seasons              the pictures of all seasons
          Skins, CommonSkins, RareSkins, EpicSkins, SpecialSkins, CharacterSkins, Outfits
                               skins and outfits as pictures
          SkinsInArena, CharacterSkinsInArena, OutfitsInArena
                               skins and outfits as small as in a match
          SkinsOnOwnLand       the player in each skin on its own land, for a window of 1920x1200
          SkinSides1 to SkinSides6, OutfitSides1, OutfitSides2
                               skins and outfits from eight sides

        Trials: long tests, which replace a run
          --trial NAME:N       runs one of these:

          Matches
          matches              plays N matches
          land-overlap         plays N matches in which land often changes hands; lands must not overlap
          random-powers        plays N matches in which every character has random powers
          frame-rates          plays N matches at each of several frame rates
          random-play          plays N matches with random clicks and random configurations
          config-switches      flips each switch of the configuration, and plays N matches with it
          extreme-settings     plays a match of N seconds with each extreme value of each setting
          memory               measures in N runs whether later matches use more memory
          cut-off-elements     opens all views N times in a wide window, which must not cut off anything

          Saved progress
          account-sync         uses one account on three computers, N times
          damaged-saves        starts the game with N damaged saves
          crash-while-saving   kills the game N times while it saves
          crash-while-playing  kills the game N times while somebody plays
          crash-after-match    kills the game N times after a match
          crash-while-opening-chest
                               kills the game N times while a chest opens
          crash-while-buying   kills the game N times during a purchase
          crash-while-taking-prizes
                               kills the game N times in the chest room and on the ladder of rewards

          Speed of progress
          progress-over-weeks  plays every day for N weeks, and prints what players earn and spend
          progress-over-days   the same for N days, with typical results instead of real matches
          progress-over-year   the same for N days, month by month, with a list of what never appeared
          power-balance        compares N players without powers, with a classic skin, and with a new hero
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
            case "--slow-frames":
                HitchThresholdMilliseconds = ParseInt(Value());
                break;
            case "--interactive":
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
