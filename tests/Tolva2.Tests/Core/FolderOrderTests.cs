using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Tolva2.Tests.Core;

public sealed partial class FolderOrderTests
{
    /// <summary>Each folder of the game may use those before it.</summary>
    static readonly string[] Order = (
        "Core Configuration Sdk Cloud Characters Geometry Ui Debugging Calendar Missions Journey Engagement Breaks "
        + "Skins Match Presentation World Chests Economy Ladder Friends Reminders ArenaItems Screens Powers Outfits CharacterUi "
        + "LevelEnd WeeklyMissions SeasonPass WorldUi XPRoad Events JourneyUi Wardrobe Shop TeamBattle BattleRoyale Standard Boot DevTools"
    ).Split(' ');

    /// <summary>What still breaks the order. Take out what you mend, and add nothing.</summary>
    const string Exceptions = """
        Core: Boot Characters Match Sdk
        Configuration: Journey
        Sdk: ArenaItems Breaks Characters Economy Journey LevelEnd Match Ui
        Characters: Economy Skins
        Ui: Boot Chests Economy Presentation Screens
        Journey: World
        Breaks: ArenaItems Economy Presentation
        Skins: Boot Chests Economy Match Presentation
        Match: ArenaItems Boot Economy Presentation Screens World
        Presentation: ArenaItems Boot Economy Screens World
        Chests: Economy LevelEnd
        Economy: Screens
        ArenaItems: Boot LevelEnd Screens
        Screens: Boot LevelEnd
        """;

    [Fact]
    public void Folders_use_only_those_before_them()
    {
        var ties =
            from file in Directory.EnumerateFiles(Game(), "*.cs", SearchOption.AllDirectories)
            let user = Path.GetRelativePath(Game(), file).Split(Path.DirectorySeparatorChar)[0]
            where user is not ("bin" or "obj")
            from use in Use.Matches(File.ReadAllText(file))
            let used = use.Groups[1].Value
            where Array.IndexOf(Order, used) > Array.IndexOf(Order, user)
            group used by user into uses
            orderby Array.IndexOf(Order, uses.Key)
            select $"{uses.Key}: {string.Join(' ', uses.Distinct().Order())}";

        Assert.Equal(Exceptions.Split('\n'), ties);
    }

    [GeneratedRegex(@"^using (?:static )?Tolva2\.(\w+)", RegexOptions.Multiline)]
    private static partial Regex Use { get; }

    static string Game([CallerFilePath] string here = "") =>
        Path.GetFullPath(Path.Combine(here, "../../../../src/Tolva2"));
}
