using Tolva2.Characters;
using Tolva2.Chests;
using Tolva2.Economy;
using Tolva2.Sdk;

namespace Tolva2.Stage;

/// <summary>Simulates how fast players collect and upgrade heroes. Matches are not played, only rewarded.</summary>
static class CharacterCollectionSimulation
{
    const int PlayerCount = 60;

    /// <summary>Coins that a player has left for heroes each day, after other purchases.</summary>
    const int CoinsPerDay = 450;

    /// <summary>Average number of gems a day from matches, the shop, missions and the season.</summary>
    const float GemsPerDay = 1.5f;

    /// <summary>Gems that players do not spend on chests, but keep to evolve heroes.</summary>
    const int SpareGems = 5;

    /// <summary>One free chest a day, seven from weekly missions, and the others from matches, ranks and the season.</summary>
    static readonly Dictionary<CharacterRarityType, float> ChestsPerWeek = new()
    {
        [CharacterRarityType.Common] = 13,
        [CharacterRarityType.Rare] = 5,
        [CharacterRarityType.Epic] = 1,
        [CharacterRarityType.Legendary] = 2,
    };

    static readonly int[] Days = [1, 2, 4, 7, 14, 28, 42, 56, 70, 84, 98, 112, 140, 182, 273, 364];

    static CharactersManager Characters => ServiceController.Get<CharactersManager>();

    static PowersChestController Chests => ServiceController.Get<PowersChestController>();

    public static void Play(int weeks)
    {
        var table = Days.Where(day => day <= weeks * 7)
            .ToDictionary(day => day, _ => new List<DayResult>());
        var players = new List<FirstDays>();
        for (var i = 0; i < PlayerCount; i++)
            players.Add(SimulatePlayer(weeks, table));
        PrintTable(table);
        PrintPercentiles("First upgrade", [.. players.Select(player => player.Upgrade)]);
        PrintPercentiles("First evolution", [.. players.Select(player => player.Evolution)]);
        PrintPercentiles("All characters", [.. players.Select(player => player.AllCharacters)]);
    }

    /// <summary>Simulates a new player, and adds the results of the days that are in the table.</summary>
    static FirstDays SimulatePlayer(int weeks, Dictionary<int, List<DayResult>> table)
    {
        ResetPlayer();
        var (upgrade, evolution, allCharacters) = (0, 0, 0);
        for (var day = 1; day <= weeks * 7; day++)
        {
            SimulateDay(day);
            var characters = Characters.GetAllCharacters();
            RecordFirstDay(ref upgrade, characters.Any(c => c.Level > 1));
            RecordFirstDay(
                ref evolution,
                characters.Any(c => c.PowerModels.Count(p => p.Level > 0) > 1)
            );
            RecordFirstDay(ref allCharacters, characters.All(c => c.IsUnlocked));
            if (table.TryGetValue(day, out var results))
                results.Add(
                    new(
                        characters.Count(c => c.IsUnlocked),
                        characters.Sum(c => c.Level),
                        CurrenciesController.GetCurrency(Currency.CO),
                        CurrenciesController.GetCurrency(Currency.GE)
                    )
                );

            void RecordFirstDay(ref int firstDay, bool hasHappened)
            {
                if (hasHappened && firstDay == 0)
                    firstDay = day;
            }
        }
        return new(upgrade, evolution, allCharacters);
    }

    static void PrintTable(Dictionary<int, List<DayResult>> table)
    {
        Console.WriteLine(
            $"{ChestsPerWeek.Values.Sum() / 7:0.0} chests a day: a week brings "
                + string.Join(", ", ChestsPerWeek.Select(chest => $"{chest.Value} {chest.Key}"))
                + $"; {CoinsPerDay} coins and {GemsPerDay} gems a day are spent on characters"
        );
        Console.WriteLine("| day | characters | total levels | coins left | gems left |");
        Console.WriteLine("| --- | --- | --- | --- | --- |");
        foreach (var (day, results) in table)
            Console.WriteLine(
                $"| {day} | {results.Average(r => r.Characters):0.0} | {results.Average(r => r.Levels):0} | "
                    + $"{results.Average(r => r.Coins):0} | {results.Average(r => r.Gems):0} |"
            );
    }

    /// <summary>Prints by which day 10, 50 and 90 percent of the players had reached the milestone. 0 means never.</summary>
    static void PrintPercentiles(string milestone, List<int> days)
    {
        int[] sorted = [.. days.Select(day => day == 0 ? int.MaxValue : day).Order()];
        Console.WriteLine(
            $"{milestone}: day {GetDayAtPercentile(0.1f)}, {GetDayAtPercentile(0.5f)}, {GetDayAtPercentile(0.9f)}"
        );

        string GetDayAtPercentile(float fraction) =>
            sorted[(int)(fraction * (sorted.Length - 1))] is < int.MaxValue and var day
                ? $"{day}"
                : "later";
    }

    static void ResetPlayer()
    {
        foreach (var character in Characters.GetAllCharacters())
            character.Reset();
        TolvaStorage.DeleteKey("PowersChestController.NewCharChestsOpened");
        CurrenciesController.SetCurrency(Currency.CO, 0);
        CurrenciesController.SetCurrency(Currency.GE, 0);
    }

    static void SimulateDay(int day)
    {
        CurrenciesController.SetCurrency(
            Currency.CO,
            CurrenciesController.GetCurrency(Currency.CO) + CoinsPerDay
        );
        CurrenciesController.SetCurrency(
            Currency.GE,
            CurrenciesController.GetCurrency(Currency.GE) + GetItemCountOnDay(day, GemsPerDay)
        );
        foreach (var (rarity, perWeek) in ChestsPerWeek)
            for (var i = GetItemCountOnDay(day, perWeek / 7); i > 0; i--)
                Chests.ApplyChest(Chests.GenerateChest(rarity, newChar: false));
        while (
            Characters
                .GetAllCharacters()
                .Where(character => character.CanUpgradeOrEvolve())
                .MinBy(character => character.Level)
                is { } next
        )
            Characters.UpgradeCharacter(next);
        BuyChests();
    }

    /// <summary>Spends spare gems on chests, beginning with the rarest kind that can contain a new hero.</summary>
    static void BuyChests()
    {
        var prices = FeatureManager.Configuration.CharacterPowers.Config.ChestBuySinks;
        foreach (var rarity in Enum.GetValues<CharacterRarityType>().Reverse())
        {
            var price = ServiceController.Get<EconomyController>().GetSink(prices[(int)rarity]);
            while (
                Characters.GetLockedCharacters(rarity).Length > 0
                && CurrenciesController.CanSpendCurrency(price.Currency, price.Quantity + SpareGems)
            )
            {
                CurrenciesController.SpendCurrency(price, Placement.character_chest);
                Chests.ApplyChest(Chests.GenerateChest(rarity, newChar: false));
            }
        }
    }

    /// <summary>Returns how many items the player gets on this day. An average of 1.5 gives 1, 2, 1, 2 and so on.</summary>
    static int GetItemCountOnDay(int day, float averagePerDay) =>
        (int)(day * averagePerDay) - (int)((day - 1) * averagePerDay);

    /// <summary>What a player has at the end of a day.</summary>
    readonly record struct DayResult(int Characters, int Levels, long Coins, long Gems);

    /// <summary>The day on which a player reached each milestone, or 0 if that never happened.</summary>
    readonly record struct FirstDays(int Upgrade, int Evolution, int AllCharacters);
}
