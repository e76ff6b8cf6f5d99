using Tolva2.Journey;
using Tolva2.Match;
using Tolva2.Ui;
using Tolva2.World;
using static Tolva2.Stage.ScreenNavigator;

namespace Tolva2.Stage;

/// <summary>Somebody who plays some matches every day, takes what there is, and buys what can be paid.</summary>
static class ScriptedPlayer
{
    /// <summary>Plays so many matches, and tells in one line what they brought.</summary>
    /// <param name="simulatesMatches">The matches are over at once, and end as they usually do.</param>
    public static async Task PlayDay(
        int matchCount,
        bool takesRewardedBreaks,
        bool simulatesMatches
    )
    {
        TakesRewardedBreaks = takesRewardedBreaks;
        var player = new SceneObject("Regular");
        player.Add<Component>(
            simulatesMatches ? new MatchFinisher(takesRewardedBreaks) : new HumanLikePlayer()
        );
        Scenes.MakePersistent(player);
        var day = DaySummary.StartCounting();
        await Wait.Until(() =>
            ServiceController.TryGet<UIController>() is { CurrentScreen: not null }
        );
        day.RecordStartupDurations();
        while (day.Matches < matchCount)
        {
            foreach (var errand in HomeScreenActions.All)
            {
                await ReturnToHomeScreen();
                await errand();
            }
            await TapButtonsUntil(() => Match is { IsInGame: true });
            await TapButtonsUntil(() => Match is { IsInGame: false });
        }
        await ReturnToHomeScreen();
        player.Destroy();
        day.Print();
    }

    /// <summary>Answers whatever stands between the player and the next match.</summary>
    public static Task StartMatch() => TapButtonsUntil(() => Match is { IsInGame: true });

    /// <summary>Wins every match at once, until the player owns so many countries or the whole world.</summary>
    public static async Task ConquerCountries(int countryCount)
    {
        const int matchesForCountry = 5;
        for (var i = 0; CountOwnedCountries() < countryCount && !HasCompletedWorld; i++)
        {
            if (i == matchesForCountry * countryCount)
                throw new StageException(
                    $"Opponents win back all but {CountOwnedCountries()} countries"
                );
            await TapButtonsUntil(() => Match is { IsInGame: true, MainPlayer.IsDead: false });
            Match!.FinishGame(100, win: false, Match.MainPlayer);
            await TapButtonsUntil(() => Match is { IsInGame: false });
        }
        Console.WriteLine(
            $"{CountOwnedCountries()} countries, {World?.TotalCountriesConqueredCount} conquered"
        );
    }

    static bool HasCompletedWorld =>
        WorldController.IsInWorldCompletedMode
        || ServiceController.TryGet<JourneyController>() is { DataModel.IsInWorldLeague: true };

    static int CountOwnedCountries() => World?.OwnedCountryCount ?? 0;

    static WorldJourneyAdapter? World => ServiceController.TryGet<WorldJourneyAdapter>();

    static GameplayController? Match => ServiceController.TryGet<GameplayController>();
}
