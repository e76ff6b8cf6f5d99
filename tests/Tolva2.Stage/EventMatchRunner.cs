using Tolva2.BattleRoyale;
using Tolva2.TeamBattle;
using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>Plays matches of an event one after another, and checks that each of them ends exactly once.</summary>
static class EventMatchRunner
{
    const float MaxMatchSeconds = 600;

    /// <summary>How long players who have died can watch the others. Sometimes this lasts until the end of the match.</summary>
    const float MaxSpectateSeconds = 90;

    public static Task PlayTeamBattle(int matchCount)
    {
        if (TeamBattleController.Team == 0)
            TeamBattleController.JoinTeam(TeamBattleController.Red);
        return PlayMatches(GameMode.TeamBattle, matchCount, PlayTeamBattle);
    }

    /// <summary>Plays battle royale matches, each from the event's menu until the player is back on the home screen.</summary>
    public static Task PlayBattleRoyale(int matchCount) =>
        PlayMatches(GameMode.BattleRoyale, matchCount, PlayBattleRoyale);

    static async Task PlayMatches(
        GameMode eventMode,
        int count,
        Func<Task<(string End, float Seconds)>> playOne
    )
    {
        var ends = new Dictionary<string, int>();
        var lengths = new List<float>();
        var finished = 0;
        // On the way back to the home screen, the player may have to choose a country, which starts a match of the normal mode.
        EventBus.GameFinishedAllModes += mode => finished += mode == eventMode ? 1 : 0;
        Autopilot.SetEnabled(true);
        for (var i = 1; i <= count; i++)
        {
            var (end, seconds) = await playOne();
            ends[end] = ends.GetValueOrDefault(end) + 1;
            lengths.Add(seconds);
            await Wait.Until(() => finished >= i);
            await Wait.Seconds(1, TimeSource.Unscaled);
            if (finished != i)
                throw new StageException($"Match {i} ended {finished - i + 1} times");
        }
        lengths.Sort();
        Console.WriteLine(
            $"{count} matches of {lengths[0]:0} to {lengths[^1]:0} s, median {lengths[count / 2]:0} s: "
                + string.Join(
                    ", ",
                    ends.OrderBy(end => end.Key).Select(end => $"{end.Key} {end.Value}")
                )
        );
    }

    static async Task<(string, float)> PlayTeamBattle()
    {
        TeamBattleController.Play();
        var match = await WaitForMatch<TeamBattleGameplay>(match => !match.IsEnded);
        await WaitUntil(() => match.IsEnded, "end");
        return (match.IsWin ? "won" : "lost", match.MatchDurationInSeconds);
    }

    static async Task<(string, float)> PlayBattleRoyale()
    {
        ServiceController.Get<BattleRoyaleMainMenuController>().Open();
        await SimulatedPointer.Tap("Play");
        var match = await WaitForMatch<BattleRoyaleController>(match =>
            match.MainPlayer is not null
        );
        await WaitUntil(IsOpen<BattleRoyaleResultScreenView>, "end");
        await Wait.Seconds(Dice.Effects.Between(0, MaxSpectateSeconds), TimeSource.Unscaled);
        var places = match.Results.Select(result => result.Position).ToArray();
        var first = FeatureManager.Configuration.BattleRoyale.Config.BotCount + 1;
        if (!places.SequenceEqual(Enumerable.Range(first - places.Length + 1, places.Length)))
            throw new StageException($"The results have wrong places: {string.Join(", ", places)}");
        var place = match.Results.First(result => result.IsLocalPlayer).Position;
        var seconds = match.MatchDurationInSeconds;
        await SimulatedPointer.Tap("LetsGo");
        await ScreenNavigator.ReturnToHomeScreen();
        return (
            place == 1 ? "won" : $"place {Math.Max(2, place / 10 * 10)} to {place / 10 * 10 + 9}",
            seconds
        );
    }

    static async Task<T> WaitForMatch<T>(Predicate<T> isReady)
        where T : class, IService
    {
        T? match = null;
        await WaitUntil(
            () => (match = ServiceController.TryGet<T>()) is not null && isReady(match),
            "begin"
        );
        return match!;
    }

    static async Task WaitUntil(Func<bool> condition, string verb)
    {
        var end = Clock.UnscaledTime + MaxMatchSeconds;
        while (!condition())
        {
            if (Clock.UnscaledTime > end)
                throw new StageException($"The match did not {verb} within {MaxMatchSeconds} s");
            await Wait.NextFrame;
        }
    }

    static bool IsOpen<T>()
        where T : UIScreenView =>
        ServiceController.TryGet<UIController>() is { CurrentScreen: T { IsOpen: true } };
}
