using Tolva2.Characters;
using Tolva2.Missions;
using Tolva2.WeeklyMissions;

namespace Tolva2.SeasonPass;

/// <summary>How long the player has for a mission. Saves contain the numbers, so they must not change.</summary>
public enum SeasonMissionPeriodicity
{
    Daily = 0,
    Weekly = 1,

    /// <summary>The mission lasts for half a season.</summary>
    Season = 2,
}

/// <summary>A kind of mission that can occur in a season, read from data/season-missions.json.</summary>
public sealed class SeasonMissionKind
{
    public static readonly IReadOnlyList<SeasonMissionKind> All = Array.FindAll(
        DataFiles.Load<SeasonMissionKind[]>("season-missions.json"),
        kind => MissionModel.Exists(kind.Model)
    );

    /// <summary>Id such as "m01", for the goals in <see cref="SeasonPassConfig.MissionsRequirements"/>.</summary>
    public required string Id { get; init; }

    /// <summary>Name under which the progress is saved, so it must not change.</summary>
    public required string Name { get; init; }

    /// <summary>Id of the <see cref="MissionModel"/> that says what is counted and how the mission is described.</summary>
    public required string Model { get; init; }

    /// <summary>Whether the mission is about one character, which is picked at random. Only its progress counts.</summary>
    public bool NamesCharacter { get; init; }

    /// <summary>Rarity of the characters whose cards count, or null if the mission is not about cards of one rarity.</summary>
    public CharacterRarityType? Rarity { get; init; }

    /// <summary>Whether the mission can only occur while character powers are disabled.</summary>
    public bool IsClassic { get; init; }

    internal MissionModel Mission => field ??= MissionModel.Find(Model)!;

    internal bool CountsGainedCards => Mission.Metric == MissionMetrics.Cards;

    public int NumericId => int.Parse(Id.AsSpan(1), provider: null);

    /// <summary>Whether the player could complete the mission now, for example because they have a suitable character.</summary>
    public bool IsAchievableNow(int goal)
    {
        var hasPowers = ServiceController.Get<CharactersManager>().CanShowPowers;
        return Mission.Requirements.All(requirement => requirement.IsMet(goal))
            && (
                !(NamesCharacter || CountsGainedCards)
                || (hasPowers && GetEligibleCharacters().Any())
            )
            && !(IsClassic && FeatureManager.Configuration.CharacterPowers.IsEnabled);
    }

    /// <summary>
    /// Returns the unlocked characters that the mission can be about: those that still need cards. If there are none, returns all
    /// unlocked ones, or nothing if the mission is about cards.
    /// </summary>
    public IEnumerable<CharacterModel> GetEligibleCharacters()
    {
        var owned = ServiceController
            .Get<CharactersManager>()
            .GetAllCharacters()
            .Where(character =>
                character.IsUnlocked && (Rarity ?? character.Rarity) == character.Rarity
            )
            .ToArray();
        var growing = Array.FindAll(owned, character => character.CardsUntilMaxLevel > 0);
        return CountsGainedCards || growing.Length > 0 ? growing : owned;
    }
}
