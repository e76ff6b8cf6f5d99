using Tolva2.ArenaItems;
using Tolva2.Characters;
using Tolva2.Economy;
using Tolva2.Journey;
using Tolva2.Sdk;
using Tolva2.SeasonPass;
using Tolva2.Skins;

namespace Tolva2.Stage;

/// <summary>All that a player has earned, by name. Nothing of it ever grows less, but for what is in the wallet.</summary>
static class ProgressLog
{
    const int LevelWeight = 100_000;

    static Dictionary<string, long> _lastRecorded = [];

    /// <summary>Notes it in this file whenever it changed: before it is saved, and again once it is on the disk.</summary>
    public static void StartRecording(string file)
    {
        _lastRecorded = [];
        GameLoop.AddAfterFrameAction(() =>
        {
            var fortune = Count();
            if (fortune.Count == _lastRecorded.Count && !fortune.Except(_lastRecorded).Any())
                return;
            _lastRecorded = fortune;
            var line = Json.Serialize(fortune) + "\n";
            File.AppendAllText(file, line);
            if (Preferences.SaveAndWait())
                File.AppendAllText(file, line);
        });
        // Nothing is saved any more before it is noted.
        PreferencesSaver.RegisterForUpdate();
    }

    /// <summary>What stands in such a file; a kill may have cut off the end of it.</summary>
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
        Dictionary<string, long> fortune = new() { ["matches"] = AnalyticsHelper.GetGameCount() };
        foreach (var currency in Enum.GetValues<Currency>())
            fortune[$"wallet {currency}"] = CurrenciesController.GetCurrency(currency);
        foreach (var powerUp in PowerUps.All)
            fortune[powerUp.Name] = powerUp.CurrentUpgradeTier;
        if (ServiceController.TryGet<WorldJourneyAdapter>() is { } world)
        {
            fortune["countries"] = world.TotalCountriesConqueredCount;
            fortune[$"percent of {world.CurrentPlayerPlayingCountry?.Code}"] = world.ProgressInt;
        }
        if (ServiceController.TryGet<SkinController>() is { } skins)
            fortune["skins"] = skins.AllSkinsIncludingNonPurchasable.Count(skin => !skin.IsLocked);
        if (ServiceController.TryGet<SeasonPassManager>() is { } pass)
            fortune[$"steps of season {pass.Season.Index}"] = pass.NextMilestone;
        foreach (
            var character in ServiceController.TryGet<CharactersManager>()?.GetAllCharacters() ?? []
        )
            fortune[character.Id] = character.Level * LevelWeight + character.CardCount;
        return fortune;
    }

    /// <param name="Saved">The last that was on the disk for certain.</param>
    /// <param name="Last">This may have reached it too.</param>
    public sealed record LoggedProgress(
        Dictionary<string, long> First,
        Dictionary<string, long> Saved,
        Dictionary<string, long> Last
    );
}
