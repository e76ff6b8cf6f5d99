/*
 * Estimates chest contents by sampling. PrintTable puts the shared hero collection and a stored
 * counter into a known state, then RollTableRow generates chests of one rarity and condenses them
 * into a Markdown row. Chests are generated but not applied here, and the prepared state is not
 * restored afterwards.
 */
using Tolva2.Characters;
using Tolva2.Chests;

namespace Tolva2.Stage;

/// <summary>Prints what many random chests of each rarity contain, for a player who lacks one hero of each rarity.</summary>
static class ChestOdds
{
    public static void PrintTable(int chestCount)
    {
        var characters = ServiceController.Get<CharactersManager>();
        foreach (var rarity in Enum.GetValues<CharacterRarityType>())
        foreach (var character in characters.GetLockedCharacters(rarity).Skip(1))
            character.AddLevels(1);
        TolvaStorage.SetInt("PowersChestController.NewCharChestsOpened", 1);
        Console.WriteLine(
            "| chest | new character | +5 | +10 | +15 | rarer | cards | common | rare | epic | legendary |"
        );
        Console.WriteLine("| --- | --- | --- | --- | --- | --- | --- | --- | --- | --- | --- |");
        foreach (var rarity in Enum.GetValues<CharacterRarityType>())
            Console.WriteLine(RollTableRow(rarity, chestCount));
    }

    static string RollTableRow(CharacterRarityType rarity, int chestCount)
    {
        var controller = ServiceController.Get<PowersChestController>();
        PowersChestOpenModel[] chests =
        [
            .. Enumerable
                .Range(0, chestCount)
                .Select(_ => controller.GenerateChest(rarity, newChar: false)),
        ];
        // Chests with a new hero count only in the second column and the card average. If 80 of
        // 1000 chests have one, that cell shows 8.0% and the tap shares are fractions of 920.
        PowersChestOpenModel[] plain = [.. chests.Where(chest => !chest.HasNewCharacter)];
        // Only the first tap counts here. It may make the chest rarer, and later taps use the odds of the new rarity.
        PowersChestTapModel[] taps = [.. plain.Select(chest => chest.Upgrades[0])];
        // Chests that ended at another rarity are left out, so the card shares describe the odds
        // of this rarity alone.
        PowersChestCharacterModel[] entries =
        [
            .. plain
                .Where(chest => chest.FinalRarity == rarity)
                .SelectMany(chest => chest.Characters),
        ];
        float cards = entries.Sum(entry => entry.NewCards);
        // The cells must keep the order of the header in PrintTable; a gain of 0 fills the "rarer"
        // column. Average throws on an empty sequence, so chestCount must be at least 1.
        string[] cells =
        [
            $"{rarity}",
            FormatPercent(chestCount - plain.Length, chestCount),
            .. new[] { 5, 10, 15, 0 }.Select(gain =>
                FormatPercent(taps.Count(tap => tap.CardCount == gain), taps.Length)
            ),
            $"{chests.Average(chest => chest.GetCardCountAfterTaps(tapCount: 5)):0}",
            .. Enum.GetValues<CharacterRarityType>()
                .Select(other =>
                    FormatPercent(
                        entries.Where(e => e.Character.Rarity == other).Sum(e => e.NewCards),
                        cards
                    )
                ),
        ];
        return $"| {string.Join(" | ", cells)} |";
    }

    /// <summary>
    /// Float parameters prevent integer division of the counts, and the format multiplies by 100.
    /// </summary>
    static string FormatPercent(float part, float whole) => $"{part / whole:0.0%}";
}
