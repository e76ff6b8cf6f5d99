using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Tolva2.Tests.Core;

public sealed partial class FolderOrderTests
{
    /// <summary>Folders of the game code. Each may use only the folders before it.</summary>
    static readonly string[] Order = (
        "Core Geometry Configuration Sdk Cloud Audio Ui Debugging Engagement Scenery Profiles Skins "
        + "Characters Missions World Journey Economy Calendar Breaks Match Presentation CountryUi EconomyUi Chests ArenaItems "
        + "LevelEnd Ladder Friends Reminders Screens Powers Outfits WeeklyMissions SeasonPass WorldUi XPRoad Events "
        + "JourneyUi CharacterUi Wardrobe Shop TeamBattle BattleRoyale Standard Boot"
    ).Split(' ');

    /// <summary>
    /// Exceptions from the order: a folder, and the later folders that it uses. Remove an entry when it is no longer needed. Add
    /// one only if there is no other simple way. A callback that another class has to connect is not simpler: a direct call is
    /// easier to follow.
    /// </summary>
    const string Exceptions = """
        Core: Characters Match
        Ui: Economy
        Skins: Characters WeeklyMissions
        Characters: Economy
        Economy: Chests
        Match: ArenaItems Powers Screens
        Chests: CharacterUi LevelEnd
        """;

    [Fact]
    public void Each_code_folder_depends_only_on_those_before_it_in_a_fixed_list_except_in_known_cases()
    {
        var ties =
            from file in Directory.EnumerateFiles(Game(), "*.cs", SearchOption.AllDirectories)
            let user = Path.GetRelativePath(Game(), file).Split(Path.DirectorySeparatorChar)[0]
            where user is not ("bin" or "obj")
            from used in GetUsedFolders(File.ReadAllText(file))
            where Array.IndexOf(Order, used) > Array.IndexOf(Order, user)
            group used by user into uses
            orderby Array.IndexOf(Order, uses.Key)
            select $"{uses.Key}: {string.Join(' ', uses.Distinct().Order())}";

        Assert.Equal(Exceptions.Split('\n'), ties);
    }

    /// <summary>Returns the folders whose namespaces appear in a using line or before the name of a type.</summary>
    static IEnumerable<string> GetUsedFolders(string code) =>
        UsingLine
            .Matches(code)
            .Concat(
                QualifiedName
                    .Matches(code)
                    .Where(name => Types.Contains($"Tolva2.{name.Groups[1]}.{name.Groups[2]}"))
            )
            .Select(name => name.Groups[1].Value);

    static readonly HashSet<string?> Types =
    [
        .. typeof(EventBus).Assembly.GetTypes().Select(type => type.FullName),
    ];

    [GeneratedRegex(@"^using (?:static )?Tolva2\.(\w+)", RegexOptions.Multiline)]
    private static partial Regex UsingLine { get; }

    [GeneratedRegex(@"(?<![\w.])(?:Tolva2\.)?(\w+)\.(\w+)")]
    private static partial Regex QualifiedName { get; }

    static string Game([CallerFilePath] string thisFile = "") =>
        Path.GetFullPath(Path.Combine(thisFile, "../../../../src/Tolva2"));
}
