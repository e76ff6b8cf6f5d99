using Tolva2.Chests;
using Tolva2.Sdk;

namespace Tolva2.ArenaItems;

/// <summary>Chooses the prizes of a match: fixed ones for the player's first matches, random ones after that.</summary>
public static class MilestonePrizeGenerator
{
    /// <summary>How many random positions to try for a prize before leaving it out for lack of space.</summary>
    const int MostDraws = 12;

    static GameplayMilestonesConfig Config =>
        FeatureManager.Configuration.GameplayMilestones.Config;

    static IEnumerable<(string Tap, int Chance)> RoulettePrizeChances =>
        Config.RouletteTaps.Zip(Config.RouletteChances);

    /// <summary>All amounts that a secret prize can turn out to be when it is revealed after the match.</summary>
    public static IEnumerable<CurrencyAmount> RouletteOutcomes =>
        RoulettePrizeChances
            .Where(outcome => outcome.Chance > 0)
            .Select(outcome => ChestsAdapter.ResolvePrize(outcome.Tap));

    /// <summary>Number of different prizes that can be picked at random now.</summary>
    public static int AvailablePrizeCount => GetAvailablePrizeConfigs().Count;

    /// <summary>Returns the prizes of a match.</summary>
    /// <param name="matchIndex">0 for the first match in which the player can win prizes, 1 for the next one, and so on.</param>
    public static List<GameplayMilestonesPrize> ChoosePrizesForMatch(int matchIndex)
    {
        var predefined = Json.Parse<GameplayMilestonesPrizeList[]>(Config.PredefinedPrizesV2Json)!;
        return matchIndex >= 0 && matchIndex < predefined.Length
            ? predefined[matchIndex].Prizes.ConvertAll(AssignPrizeAmount)
            : Generate(Dice.Game);
    }

    public static List<GameplayMilestonesPrize> Generate(Dice dice)
    {
        var table = GetAvailablePrizeConfigs();
        var drawn = Enumerable
            .Range(0, dice.Next(Config.MinPrizes, Config.MaxPrizes + 1))
            .Select(_ => dice.PickWeighted(table, entry => entry.Weight))
            .OfType<GameplayMilestonesPrizeConfig>()
            .OrderBy(entry => entry.Range.X)
            .ToList();
        var prizes = new List<GameplayMilestonesPrize>();
        foreach (var entry in drawn)
            if (PickFreeBarPosition(entry.Range, prizes, dice) is { } place)
                prizes.Add(MakePrize(entry, place));
        return [.. prizes.OrderBy(prize => prize.Position)];
    }

    /// <summary>Returns a prize made from the entry with this index in the table of possible prizes.</summary>
    public static GameplayMilestonesPrize MakePrizeByIndex(int index)
    {
        var entry = GetAvailablePrizeConfigs()[index];
        return MakePrize(entry, Dice.Game.Between(entry.Range.X, entry.Range.Y));
    }

    /// <summary>Returns all prizes that can be picked at random now, without those of disabled or locked features.</summary>
    static List<GameplayMilestonesPrizeConfig> GetAvailablePrizeConfigs()
    {
        var features = FeatureManager.Configuration;
        var hasTickets =
            AnalyticsHelper.GetGameCount() >= features.SkipItsConfig.Config.FreeSkipItsAppearance;
        return
        [
            .. Config
                .ParsePrizes()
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

    /// <summary>Returns a random position on the progress bar away from other prizes, or null if none is found.</summary>
    static float? PickFreeBarPosition(
        Vector2 range,
        List<GameplayMilestonesPrize> otherPrizes,
        Dice dice
    )
    {
        for (var i = 0; i < MostDraws; i++)
        {
            var place = Maths.Round(dice.Between(range.X, range.Y) * 100) / 100f;
            if (
                !otherPrizes.Exists(other =>
                    Math.Abs(other.Position - place) < Config.MinDistanceBetweenPrizes
                )
            )
                return place;
        }
        return null;
    }

    static GameplayMilestonesPrize MakePrize(
        GameplayMilestonesPrizeConfig entry,
        float landShare
    ) =>
        AssignPrizeAmount(
            new()
            {
                Position = landShare,
                Tap = entry.Type == "Currency" ? entry.Tap : null,
                PowerupName = entry.Type == "Powerup" ? entry.Tap : null,
                IsRoulette = entry.Type == "Roulette",
                IsBonusGame = entry.Type == "BonusGame",
            }
        );

    /// <summary>Sets the amount that the prize is worth, which can be random, and returns the same prize.</summary>
    static GameplayMilestonesPrize AssignPrizeAmount(GameplayMilestonesPrize prize)
    {
        if (prize.IsRoulette)
            prize.CurrencyAmount = SpinRoulette();
        else if (!string.IsNullOrEmpty(prize.Tap))
            prize.CurrencyAmount = ChestsAdapter.ResolvePrize(prize.Tap);
        return prize;
    }

    static CurrencyAmount SpinRoulette()
    {
        var (tap, _) = Dice.Game.PickWeighted([.. RoulettePrizeChances], outcome => outcome.Chance);
        return tap is null ? default : ChestsAdapter.ResolvePrize(tap);
    }
}
