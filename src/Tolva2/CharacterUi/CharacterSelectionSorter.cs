using Tolva2.Characters;
using Tolva2.Skins;
using static Tolva2.CharacterUi.CharacterHeaderBackground;

namespace Tolva2.CharacterUi;

/// <summary>How the collection of heroes is grouped. The numbers are saved. The player cannot choose Legacy.</summary>
public enum CharacterSelectionSortingTypes
{
    Rarity = 0,
    Class = 1,
    Upgradeability = 2,
    Level = 3,
    Legacy = 4,
}

/// <summary>A group of heroes in the collection, with a common header.</summary>
public sealed record CharacterSelectionGroup(
    string TitleTranslationKey,
    BackgroundType Background,
    IReadOnlyList<CharacterModel> Characters
)
{
    /// <summary>The rarity of all heroes in this group, or null if they are not grouped by rarity.</summary>
    public CharacterRarityType? Rarity { get; init; }

    /// <summary>The class of all heroes in this group, or None if they are not grouped by class.</summary>
    public CharacterClassType Class { get; init; }

    public bool ShowsUnlockedCharacterCount =>
        Rarity is not null || Class != CharacterClassType.None;

    public int UnlockedCharacterCount
    {
        get
        {
            var count = 0;
            for (var i = 0; i < Characters.Count; i++)
                count += Characters[i].IsUnlocked ? 1 : 0;
            return count;
        }
    }
}

public static class CharacterSelectionSorter
{
    static readonly (
        string TitleTranslationKey,
        BackgroundType Background,
        Func<CharacterModel, bool> IsInGroup
    )[] ReadinessGroups =
    [
        ("CharacterPowers/cp_header_ready", BackgroundType.UpgradeableFilter, IsReady),
        ("CharacterPowers/cp_header_rest", BackgroundType.LevelFilter, static character =>
            !character.IsMaxLevel && !IsReady(character)
        ),
        ("CharacterPowers/cp_ui_power_maxed", BackgroundType.LevelFilter, static character =>
            character.IsMaxLevel
        ),
    ];

    public static List<CharacterSelectionGroup> Sort(
        CharacterSelectionSortingTypes sorting,
        IReadOnlyList<CharacterModel> characters
    ) =>
        sorting switch
        {
            CharacterSelectionSortingTypes.Rarity => GroupByRarity(characters),
            CharacterSelectionSortingTypes.Class => GroupByClass(characters),
            CharacterSelectionSortingTypes.Upgradeability => GroupByUpgradeability(characters),
            CharacterSelectionSortingTypes.Level => SortByLevel(characters),
            _ => throw new ArgumentOutOfRangeException(nameof(sorting), sorting, null),
        };

    /// <summary>Returns a group of the classic skins that the player has or can win now, or null if there are none.</summary>
    /// <param name="includeCubes">Whether to include plain cubes, which differ only in their colour.</param>
    public static CharacterSelectionGroup? MakeLegacyGroup(
        IReadOnlyList<SkinModel> skins,
        bool includeCubes,
        Predicate<SkinModel> canBeWon
    )
    {
        var owned = skins.Where(skin =>
            skin is { IsCharacterPowerSkin: false, IsLocked: false }
            && (includeCubes || !skin.IsCube)
        );
        CharacterModel[] shown =
        [
            .. owned
                .Union(skins.Where(canBeWon.Invoke))
                .Select(CharactersManager.MakeLegacyCharacter),
        ];
        return shown.Length == 0
            ? null
            : new("CharacterPowers/cp_header_legacy", BackgroundType.Legacy, shown);
    }

    static List<CharacterSelectionGroup> GroupByRarity(IEnumerable<CharacterModel> characters) =>
        [
            .. characters
                .GroupBy(character => character.Rarity)
                .Select(group => new CharacterSelectionGroup(
                    group.Key.NameTranslationKey,
                    BackgroundType.CommonGradient,
                    SortUpgradeableFirst(group)
                )
                {
                    Rarity = group.Key,
                }),
        ];

    static List<CharacterSelectionGroup> GroupByClass(IEnumerable<CharacterModel> characters) =>
        [
            .. characters
                .GroupBy(character => character.Config.Class)
                .Select(group => new CharacterSelectionGroup(
                    $"CharacterPowers/cp_ui_class_{$"{group.Key}".ToLowerInvariant()}",
                    group.Key switch
                    {
                        CharacterClassType.Paint => BackgroundType.PaintClass,
                        CharacterClassType.Shield => BackgroundType.ShieldClass,
                        CharacterClassType.Speed => BackgroundType.SpeedClass,
                        CharacterClassType.Vision => BackgroundType.VisionClass,
                        _ => BackgroundType.CommonGradient,
                    },
                    SortUpgradeableFirst(group)
                )
                {
                    Class = group.Key,
                }),
        ];

    static List<CharacterSelectionGroup> GroupByUpgradeability(
        IReadOnlyList<CharacterModel> characters
    ) =>
        [
            .. ReadinessGroups
                .Select(group => new CharacterSelectionGroup(
                    group.TitleTranslationKey,
                    group.Background,
                    SortHighestLevelFirst(characters.Where(group.IsInGroup))
                ))
                .Where(group => group.Characters.Count > 0),
        ];

    static List<CharacterSelectionGroup> SortByLevel(IEnumerable<CharacterModel> characters) =>
        [
            new(
                "CharacterPowers/cp_header_all",
                BackgroundType.LevelFilter,
                SortHighestLevelFirst(characters)
            ),
        ];

    static CharacterModel[] SortUpgradeableFirst(IEnumerable<CharacterModel> characters) =>
        [.. characters.OrderByDescending(IsReady).ThenByDescending(character => character.Level)];

    static CharacterModel[] SortHighestLevelFirst(IEnumerable<CharacterModel> characters) =>
        [.. characters.OrderByDescending(character => character.Level)];

    static bool IsReady(CharacterModel character) =>
        character.CanUpgradeOrEvolve(ignoreCurrencyRequirement: true);
}
