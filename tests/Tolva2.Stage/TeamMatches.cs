using Tolva2.TeamBattle;

namespace Tolva2.Stage;

/// <summary>Plays team matches one after the other, each to its one end.</summary>
static class TeamMatches
{
    const float LongestMatch = 600;

    public static async Task Play(int count)
    {
        var ends = new Dictionary<string, int>();
        var seconds = new List<float>();
        var finished = 0;
        EventBus.GameFinishedAllModes += _ => finished++;
        if (TeamBattleController.Team == 0)
            TeamBattleController.Join(TeamBattleController.Red);
        Autopilot.Set(true);
        for (var i = 1; i <= count; i++)
        {
            TeamBattleController.Play();
            var match = await Appear();
            while (!match.IsEnded && match.MatchDurationInSeconds < LongestMatch)
                await Wait.NextFrame;
            if (!match.IsEnded)
                throw new StageException($"Match {i} has no end");
            ends[match.EndReason] = ends.GetValueOrDefault(match.EndReason) + 1;
            seconds.Add(match.MatchDurationInSeconds);
            while (finished < i)
                await Wait.NextFrame;
            await Wait.Seconds(1, Pace.Unscaled);
            if (finished != i)
                throw new StageException($"Match {i} ended {finished - i + 1} times");
        }
        seconds.Sort();
        Console.WriteLine(
            $"{count} team matches of {seconds[0]:0} to {seconds[^1]:0} s, half of them shorter than {seconds[count / 2]:0} s: "
                + string.Join(", ", ends.Select(end => $"{end.Key} {end.Value}"))
        );
    }

    static async Task<TeamBattleGameplay> Appear()
    {
        TeamBattleGameplay? match = null;
        await Wait.Until(() =>
            (match = ServiceController.TryGet<TeamBattleGameplay>()) is { IsEnded: false }
        );
        return match!;
    }
}
