using Tolva2.Chests;
using Tolva2.Sdk;

namespace Tolva2.ArenaItems;

/// <summary>Chooses the prizes of a match: fixed ones for the first matches that have any, then drawn ones.</summary>
public static class MilestonePrizes
{
    /// <summary>Draws of a place for one prize before it is left out.</summary>
    const int MostDraws = 12;

    static GameplayMilestonesConfig Config =>
        FeatureManager.Configuration.GameplayMilestones.Config;

    static IEnumerable<(string Tap, int Chance)> Roulette =>
        Config.RouletteTaps.Zip(Config.RouletteChances);

    /// <summary>All that a secret prize can turn out to be.</summary>
    public static IEnumerable<CurrencyAmount> RouletteOutcomes =>
        Roulette
            .Where(outcome => outcome.Chance > 0)
            .Select(outcome => ChestsAdapter.Resolve(outcome.Tap));

    /// <summary>How many kinds of prizes can be won now.</summary>
    public static int EntryCount => GetTable().Count;

    /// <param name="match">The number of the match among those with prizes; the first is 0.</param>
    public static List<GameplayMilestonesPrize> ForMatch(int match)
    {
        var predefined = Json.Read<GameplayMilestonesPrizeList[]>(Config.PredefinedPrizesV2Json)!;
        return match >= 0 && match < predefined.Length
            ? predefined[match].Prizes.ConvertAll(Resolve)
            : Generate(Dice.Game);
    }

    public static List<GameplayMilestonesPrize> Generate(Dice dice)
    {
        var table = GetTable();
        var drawn = Enumerable
            .Range(0, dice.Next(Config.MinPrizes, Config.MaxPrizes + 1))
            .Select(_ => dice.PickWeighted(table, entry => entry.Weight))
            .OfType<GameplayMilestonesPrizeConfig>()
            .OrderBy(entry => entry.Range.X)
            .ToList();
        var prizes = new List<GameplayMilestonesPrize>();
        foreach (var entry in drawn)
            if (FindPlace(entry.Range, prizes, dice) is { } place)
                prizes.Add(Make(entry, place));
        return [.. prizes.OrderBy(prize => prize.Position)];
    }

    /// <summary>One of the kinds that can be won now.</summary>
    public static GameplayMilestonesPrize MakeOfEntry(int index)
    {
        var entry = GetTable()[index];
        return Make(entry, Dice.Game.Between(entry.Range.X, entry.Range.Y));
    }

    /// <summary>What can be won now.</summary>
    static List<GameplayMilestonesPrizeConfig> GetTable()
    {
        var features = FeatureManager.Configuration;
        var hasTickets =
            AnalyticsHelper.GetGameCount() >= features.SkipItsConfig.Config.FreeSkipItsAppearance;
        return
        [
            .. Config
                .ReadPrizes()
                .Where(entry =>
                    entry.Type switch
                    {
                        "Powerup" => features.PowerUps.IsEnabled,
                        "BonusGame" => Config.IncludeBonusGame,
                        "Currency" => hasTickets || !entry.Tap.StartsWith("sk_"),
                        _ => true,
                    }
                ),
        ];
    }

    /// <summary>A whole percentage that leaves the others room; nothing where there is none.</summary>
    static float? FindPlace(Vector2 range, List<GameplayMilestonesPrize> others, Dice dice)
    {
        for (var i = 0; i < MostDraws; i++)
        {
            var place = Maths.Round(dice.Between(range.X, range.Y) * 100) / 100f;
            if (
                !others.Exists(other =>
                    Math.Abs(other.Position - place) < Config.MinDistanceBetweenPrizes
                )
            )
                return place;
        }
        return null;
    }

    static GameplayMilestonesPrize Make(GameplayMilestonesPrizeConfig entry, float place) =>
        Resolve(
            new()
            {
                Position = place,
                Tap = entry.Type == "Currency" ? entry.Tap : null,
                PowerupName = entry.Type == "Powerup" ? entry.Tap : null,
                IsRoulette = entry.Type == "Roulette",
                IsBonusGame = entry.Type == "BonusGame",
            }
        );

    /// <summary>Fixes how much it is.</summary>
    static GameplayMilestonesPrize Resolve(GameplayMilestonesPrize prize)
    {
        if (prize.IsRoulette)
            prize.CurrencyAmount = DrawRoulette();
        else if (!string.IsNullOrEmpty(prize.Tap))
            prize.CurrencyAmount = ChestsAdapter.Resolve(prize.Tap);
        return prize;
    }

    static CurrencyAmount DrawRoulette()
    {
        var (tap, _) = Dice.Game.PickWeighted([.. Roulette], outcome => outcome.Chance);
        return tap is null ? default : ChestsAdapter.Resolve(tap);
    }
}
