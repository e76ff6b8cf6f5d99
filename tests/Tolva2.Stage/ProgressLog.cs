using Tolva2.ArenaItems;
using Tolva2.Characters;
using Tolva2.Economy;
using Tolva2.Journey;
using Tolva2.Sdk;
using Tolva2.SeasonPass;
using Tolva2.Skins;

namespace Tolva2.Stage;

/// <summary>
/// Records what the player has earned, so that trials can check that nothing is lost in a crash. Only currencies can become less.
/// </summary>
static class ProgressLog
{
    const int PointsPerLevel = 100_000;

    static Dictionary<string, long> _lastRecorded = [];

    /// <summary>
    /// Writes the player's progress to a file whenever it changes: before the game saves it, and again afterwards.
    /// </summary>
    public static void StartRecording(string file)
    {
        _lastRecorded = [];
        GameLoop.AddAfterFrameAction(() =>
        {
            var progress = Count();
            if (progress.Count == _lastRecorded.Count && !progress.Except(_lastRecorded).Any())
                return;
            _lastRecorded = progress;
            var line = Json.Serialize(progress) + "\n";
            File.AppendAllText(file, line);
            if (Preferences.SaveAndWait())
                File.AppendAllText(file, line);
        });
        // Moves the game's own saving behind the action above, so that nothing is saved before it is recorded.
        PreferencesSaver.RegisterForUpdate();
    }

    /// <summary>Returns the recorded progress, or null if there is none. A crash may have cut off the last line.</summary>
    public static LoggedProgress? Read(string file)
    {
        var lines = File.Exists(file) ? File.ReadAllText(file).Split('\n')[..^1] : [];
        if (lines is [])
            return null;
        var saved = Enumerable
            .Range(1, lines.Length - 1)
            .LastOrDefault(i => lines[i] == lines[i - 1]);
        return new(Parse(lines[0]), Parse(lines[saved]), Parse(lines[^1]));

        static Dictionary<string, long> Parse(string line) =>
            Json.Parse<Dictionary<string, long>>(line)!;
    }

    public static string[] FindLostProgress(
        IReadOnlyDictionary<string, long> before,
        IReadOnlyDictionary<string, long> after
    ) =>
        [
            .. from entry in before
            where after.TryGetValue(entry.Key, out var left) && left < entry.Value
            select $"{entry.Key} fell from {entry.Value} to {after[entry.Key]}",
        ];

    static Dictionary<string, long> Count()
    {
        Dictionary<string, long> progress = new() { ["matches"] = AnalyticsHelper.GetGameCount() };
        foreach (var currency in Enum.GetValues<Currency>())
            progress[$"wallet {currency}"] = CurrenciesController.GetCurrency(currency);
        foreach (var powerUp in PowerUps.All)
            progress[powerUp.Name] = powerUp.CurrentUpgradeTier;
        if (ServiceController.TryGet<WorldJourneyAdapter>() is { } world)
        {
            progress["countries"] = world.TotalCountriesConqueredCount;
            progress[$"percent of {world.CurrentPlayerPlayingCountry?.Code}"] = world.ProgressInt;
        }
        if (ServiceController.TryGet<SkinController>() is { } skins)
            progress["skins"] = skins.AllSkinsIncludingNonPurchasable.Count(skin => !skin.IsLocked);
        if (ServiceController.TryGet<SeasonPassManager>() is { } pass)
            progress[$"steps of season {pass.Season.Index}"] = pass.NextMilestone;
        foreach (
            var character in ServiceController.TryGet<CharactersManager>()?.GetAllCharacters() ?? []
        )
            progress[character.Id] = character.Level * PointsPerLevel + character.CardCount;
        return progress;
    }

    /// <summary>The progress that was recorded during one start of the game.</summary>
    /// <param name="Saved">The last progress that was certainly on the disk.</param>
    /// <param name="Last">The last progress that was recorded. It may have reached the disk, too.</param>
    public sealed record LoggedProgress(
        Dictionary<string, long> First,
        Dictionary<string, long> Saved,
        Dictionary<string, long> Last
    );
}
