using Tolva2.ArenaItems;
using Tolva2.Characters;
using Tolva2.Economy;
using Tolva2.Journey;
using Tolva2.Sdk;
using Tolva2.SeasonPass;
using Tolva2.Skins;

namespace Tolva2.Stage;

/// <summary>All that a player has earned, by name. Nothing of it ever grows less, but for what is in the wallet.</summary>
static class Fortune
{
    const string Wallet = "wallet ";
    const int CardsOfLevel = 100_000;

    static Dictionary<string, long> _last = [];

    /// <summary>Notes it in this file whenever it changed, a line each, as soon as it is on the disk.</summary>
    public static void NoteIn(string file)
    {
        _last = [];
        GameLoop.AddLastStep(() =>
        {
            var fortune = Count();
            if (fortune.Count == _last.Count && !fortune.Except(_last).Any())
                return;
            _last = fortune;
            if (Preferences.SaveNow())
                File.AppendAllText(file, Json.Write(fortune) + "\n");
        });
    }

    /// <summary>The first and the last line of such a file; a kill may have cut off the end of it.</summary>
    public static (Dictionary<string, long> First, Dictionary<string, long> Last)? Read(string file)
    {
        if (!File.Exists(file))
            return null;
        var lines = File.ReadAllText(file).Split('\n')[..^1];
        return lines is [var first, ..] ? (Parse(first), Parse(lines[^1])) : null;

        static Dictionary<string, long> Parse(string line) =>
            Json.Read<Dictionary<string, long>>(line)!;
    }

    /// <summary>What is less than before. A price that was paid is no loss where something came of it.</summary>
    public static IEnumerable<string> FindLosses(
        Dictionary<string, long> before,
        Dictionary<string, long> after
    )
    {
        var isAnythingNew = after.Any(entry =>
            entry.Value > before.GetValueOrDefault(entry.Key) && !entry.Key.StartsWith(Wallet)
        );
        return from entry in before
            where after.TryGetValue(entry.Key, out var left) && left < entry.Value
            where !isAnythingNew || !entry.Key.StartsWith(Wallet)
            select $"{entry.Key} fell from {entry.Value} to {after[entry.Key]}";
    }

    static Dictionary<string, long> Count()
    {
        Dictionary<string, long> fortune = new() { ["matches"] = AnalyticsHelper.GetGameCount() };
        foreach (var currency in Enum.GetValues<Currency>())
            fortune[$"{Wallet}{currency}"] = CurrenciesController.GetCurrency(currency);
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
            fortune[character.Id] = character.Level * CardsOfLevel + character.CardCount;
        return fortune;
    }
}
