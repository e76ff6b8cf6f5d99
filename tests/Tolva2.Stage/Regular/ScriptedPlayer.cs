using Tolva2.Journey;
using Tolva2.Match;
using Tolva2.Ui;
using Tolva2.World;
using static Tolva2.Stage.ScreenNavigator;

namespace Tolva2.Stage;

/// <summary>Plays some matches a day like a regular player, who claims rewards and buys upgrades in between.</summary>
static class ScriptedPlayer
{
    /// <summary>Plays this many matches, and prints a <see cref="DaySummary"/>.</summary>
    /// <param name="simulatesMatches">Whether matches end at once with typical results, instead of being played.</param>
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
            foreach (var action in HomeScreenActions.All)
            {
                await ReturnToHomeScreen();
                await action();
            }
            await TapButtonsUntil(() => Match is { IsInGame: true });
            await TapButtonsUntil(() => Match is { IsInGame: false });
        }
        await ReturnToHomeScreen();
        player.Destroy();
        day.Print();
    }

    /// <summary>Clicks through popups and screens until the next match has begun. It can be one of an event.</summary>
    public static Task StartMatch() =>
        TapButtonsUntil(() => IGameModeController.Current is { IsInGame: true });

    /// <summary>Wins one match after another at once, until the player owns this many countries or the whole world.</summary>
    public static async Task ConquerCountries(int countryCount)
    {
        const int matchesForCountry = 5;
        for (var i = 0; CountOwnedCountries() < countryCount && !HasCompletedWorld; i++)
        {
            if (i == matchesForCountry * countryCount)
                throw new StageException(
                    $"Opponents take countries too fast. The player has only {CountOwnedCountries()}"
                );
            await TapButtonsUntil(() => Match is { IsInGame: true, MainPlayer.IsDead: false });
            Match!.FinishGame(100, win: false, Match.MainPlayer);
            await TapButtonsUntil(() => Match is { IsInGame: false });
        }
        Console.WriteLine(
            $"The player owns {CountOwnedCountries()} countries and has conquered {World?.TotalCountriesConqueredCount}"
        );
    }

    static bool HasCompletedWorld =>
        WorldController.IsInWorldCompletedMode
        || ServiceController.TryGet<JourneyController>() is { DataModel.IsInWorldLeague: true };

    static int CountOwnedCountries() => World?.OwnedCountryCount ?? 0;

    static WorldJourneyAdapter? World => ServiceController.TryGet<WorldJourneyAdapter>();

    static GameplayController? Match => ServiceController.TryGet<GameplayController>();
}
