using Tolva2.Characters;
using Tolva2.Missions;
using Tolva2.WeeklyMissions;

namespace Tolva2.SeasonPass;

/// <summary>How long missions wait. The numbers are part of the saved state.</summary>
public enum SeasonMissionPeriodicity
{
    Daily = 0,
    Weekly = 1,

    /// <summary>Half a season.</summary>
    Season = 2,
}

/// <summary>What the missions of a season can ask for: a row of their table.</summary>
public sealed class SeasonMissionKind
{
    public static readonly IReadOnlyList<SeasonMissionKind> All = Array.FindAll(
        DataFiles.Load<SeasonMissionKind[]>("season-missions.json"),
        kind => MissionModel.Exists(kind.Model)
    );

    /// <summary>The configuration knows it by this.</summary>
    public required string Id { get; init; }

    /// <summary>The saved state knows it by this.</summary>
    public required string Name { get; init; }

    /// <summary>How it is counted, and with which words.</summary>
    public required string Model { get; init; }

    /// <summary>It counts only for a character whom chance names.</summary>
    public bool NamesCharacter { get; init; }

    /// <summary>Only cards of these characters count.</summary>
    public CharacterRarityType? Rarity { get; init; }

    /// <summary>It is not for those who play characters with powers.</summary>
    public bool IsClassic { get; init; }

    internal MissionModel Mission => field ??= MissionModel.Find(Model)!;

    internal bool CountsGainedCards => Mission.Metric == MissionMetrics.Cards;

    public int NumericId => int.Parse(Id.AsSpan(1), provider: null);

    /// <summary>Whether the player could do it now.</summary>
    public bool IsAchievableNow(int goal)
    {
        var hasPowers = ServiceController.TryGet<CharactersManager>() is { CanShowPowers: true };
        return Mission.Requirements.All(requirement => requirement.IsMet(goal))
            && (
                !(NamesCharacter || CountsGainedCards)
                || (hasPowers && GetEligibleCharacters().Any())
            )
            && !(IsClassic && FeatureManager.Configuration.CharacterPowers.IsEnabled);
    }

    /// <summary>Those who can still grow. Once all are complete, anybody will do, but nobody needs cards.</summary>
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
