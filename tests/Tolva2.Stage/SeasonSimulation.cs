using Tolva2.Characters;
using Tolva2.Missions;
using Tolva2.SeasonPass;

namespace Tolva2.Stage;

/// <summary>
/// Simulates how far a number of matches a day leads along the season road, for all seasons of a year. The matches themselves are
/// not played.
/// </summary>
static class SeasonSimulation
{
    /// <summary>Average progress in season missions. A simulated match brings between nothing and twice as much.</summary>
    static readonly Dictionary<MissionMetrics, float> AverageProgressPerMatch = new()
    {
        [MissionMetrics.PaintCollect] = 18,
        [MissionMetrics.PaintSteal] = 14,
        [MissionMetrics.Kills] = 3,
        [MissionMetrics.KillKing] = 0.15f,
        [MissionMetrics.Powers] = 4,
        [MissionMetrics.CharacterChests] = 0.6f,
        [MissionMetrics.Cards] = 15,
        [MissionMetrics.CountryCompletes] = 0.15f,
        [MissionMetrics.Towers] = 0.3f,

        // The longest stay in a match, in seconds.
        [MissionMetrics.OutsidePlayerZone] = 7,
        [MissionMetrics.InsideOpponentZone] = 3,
    };

    static SeasonPassManager SeasonPass => ServiceController.Get<SeasonPassManager>();

    static SeasonMissionsController Missions => ServiceController.Get<SeasonMissionsController>();

    static MissionProgressController Progress => ServiceController.Get<MissionProgressController>();

    public static void Play(int matchesPerDay)
    {
        UnlockFirstCharacter();
        SeasonPass.MarkFtueValidated();
        foreach (var multiplier in (int[])[1, 2])
        {
            var seasons = Enumerable
                .Range(0, Season.Count)
                .Select(_ => SimulateSeason(matchesPerDay, multiplier))
                .ToArray();
            Console.WriteLine(
                $"{matchesPerDay} matches a day, mission rewards x{multiplier}: the road is complete on day "
                    + string.Join(", ", seasons.Select(season => season.End).Order())
                    + $"; the player is at milestone {seasons.Average(season => season.AfterDay):0} after the first day"
                    + $", and at {seasons.Average(season => season.AfterWeek):0} after 7 days"
            );
        }
    }

    /// <summary>Gives the player a hero if they have none. Some missions need one.</summary>
    static void UnlockFirstCharacter()
    {
        var characters = ServiceController.Get<CharactersManager>();
        if (!characters.IsEnabled || characters.GetAllCharacters().Any(c => c.IsUnlocked))
            return;
        characters.GetAllCharacters()[0].AddLevels(1);
        characters.MarkPowersDiscovered();
    }

    /// <summary>
    /// Returns the day on which the road was completed, and the milestones reached after a day and after a week. If the road was
    /// not completed, the day is the one after the end of the season.
    /// </summary>
    static (int End, int AfterDay, int AfterWeek) SimulateSeason(
        int matchesPerDay,
        int rewardMultiplier
    )
    {
        Clock.SetUtc(SeasonPass.Season.End.AddHours(18).ToUniversalTime());
        SeasonPass.MarkSeasonEnded();
        var (season, end, afterDay, afterWeek) = (SeasonPass.Season, 0, 0, 0);
        for (var day = 1; SeasonPass.Season == season && !SeasonPass.PendingSeasonEnding; day++)
        {
            Missions.Refresh();
            for (var i = 0; i < matchesPerDay; i++)
            {
                SimulateMatch();
                ClaimMissionRewards(rewardMultiplier);
            }
            if (day == 1)
                afterDay = SeasonPass.NextMilestone - 1;
            if (day == 7)
                afterWeek = SeasonPass.NextMilestone - 1;
            if (!SeasonPass.IsRoadComplete)
                end = day + 1;
            Clock.SetUtc(Clock.UtcNow.AddDays(1));
        }
        return (end, afterDay, afterWeek);
    }

    static void SimulateMatch()
    {
        var character = PickMissionCharacter();
        Progress.ClearScope(MissionScopes.Game);
        Progress.RegisterProgress(MissionMetrics.Plays, 1, character: character);
        foreach (var (metric, average) in AverageProgressPerMatch)
        {
            var amount = Dice.Effects.Between(0, 2 * average);
            if (
                metric
                is MissionMetrics.PaintCollect
                    or MissionMetrics.PaintSteal
                    or MissionMetrics.OutsidePlayerZone
                    or MissionMetrics.InsideOpponentZone
            )
                Progress.RegisterProgress(metric, amount, character: character);
            else
                Progress.RegisterProgress(
                    metric,
                    (int)(amount + Dice.Effects.Next()),
                    character: character
                );
        }
        Progress.ClearScope(MissionScopes.Loop);
        Progress.ClearScope(MissionScopes.OpponentZone);
    }

    /// <summary>Returns a hero with whom a mission must be done, or the selected hero if there is no such mission.</summary>
    static CharacterModel? PickMissionCharacter()
    {
        var named = Missions
            .Sections.SelectMany(section => section.Missions)
            .Where(mission => mission is { IsCompleted: false, CharacterFilter: not null })
            .Select(mission => mission.CharacterFilter)
            .ToArray();
        return named.Length > 0 ? Dice.Effects.Pick(named) : CharactersManager.SelectedHero;
    }

    static void ClaimMissionRewards(int rewardMultiplier)
    {
        foreach (var mission in Missions.Sections.SelectMany(section => section.Missions).ToArray())
            Missions.ClaimCompletedMission(mission, rewardMultiplier);
        Missions.LookForDailyMissionsRoundUp();
    }
}
