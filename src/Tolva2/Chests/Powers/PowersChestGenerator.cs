using Tolva2.Characters;
using Tolva2.Economy;

namespace Tolva2.Chests;

/// <summary>Chooses the random contents of chests with cards for heroes.</summary>
/// <param name="isFirstChest">Whether the player has never got the contents of a chest with cards.</param>
sealed class PowersChestGenerator(
    PowersChestConfig config,
    CharactersManager characters,
    EconomyController economy,
    bool isFirstChest,
    Dice dice
)
{
    const string FirstCharacterId = "cubby_char";
    const int Taps = 5;
    const int RarityCount = 4;

    /// <summary>
    /// How many slot counts a chest can have at random. A common chest, for example, has 2, 3, 4 or 5 slots. Each slot holds
    /// cards for one hero.
    /// </summary>
    const int SlotCountVariation = 4;

    /// <summary>Chooses the contents of a chest, and what each tap on the chest adds.</summary>
    /// <param name="newChar">True if the chest must hold a new hero. Otherwise, this is left to chance.</param>
    public PowersChestOpenModel GenerateChest(CharacterRarityType chestRarity, bool newChar)
    {
        var first =
            isFirstChest
            && chestRarity == CharacterRarityType.Common
            && characters.GetCharacterById(FirstCharacterId) is { IsUnlocked: false } character
                ? character
                : null;
        var wantsNew =
            dice.Chance(config.NewCharacterChance / 100f) || newChar || first is not null;
        var startCards = config.StartCardCounts.GetClamped((int)chestRarity);
        var rarity = chestRarity;
        var upgrades = GenerateUpgrades(ref rarity, allowIncreaseRarity: !wantsNew);
        var cards = startCards + upgrades.Sum(tap => tap.CardCount);
        var entries = first is null
            ? GenerateCharacters(rarity, cards, wantsNew || CountUnlockedCharacters(rarity) == 0)
            : [MakeNewCharacterEntry(first, cards, autoEquip: true)];
        entries.ForEach(ConvertSurplusCardsToCurrency);
        return new()
        {
            HasNewCharacter = entries.Exists(entry => entry.IsNew),
            Rarity = chestRarity,
            Cards = startCards,
            Characters = entries,
            Upgrades = upgrades,
        };
    }

    /// <summary>
    /// Returns the chance of each result of a tap, in percent: first each possible number of cards and then, if allowed, a higher
    /// rarity.
    /// </summary>
    internal List<float> GenerateUpgradeChances(
        CharacterRarityType rarity,
        bool allowIncreaseRarity
    )
    {
        List<float> chances = [.. config.TapCardChancesPerCardCounts];
        var cardChances = chances.Count;
        if (allowIncreaseRarity)
            chances.Add(config.TapIncreaseRarityChancesPerRarity.GetClamped((int)rarity));
        var missing = 100 - chances.Sum();
        for (var i = 0; i < cardChances; i++)
            chances[i] += missing / cardChances;
        return chances;
    }

    PowersChestTapModel[] GenerateUpgrades(ref CharacterRarityType rarity, bool allowIncreaseRarity)
    {
        var taps = new PowersChestTapModel[Taps];
        for (var i = 0; i < Taps; i++)
        {
            var drawn = Draw(GenerateUpgradeChances(rarity, allowIncreaseRarity));
            if (drawn < config.TapCardCounts.Length)
            {
                taps[i] = new(ChestUpgradeType.AddCard, config.TapCardCounts[drawn]);
                continue;
            }
            taps[i] = new(ChestUpgradeType.UpgradeRarity, 0);
            if (rarity < CharacterRarityType.Legendary)
                rarity++;
        }
        return taps;
    }

    int Draw(List<float> chances)
    {
        var drawn = dice.Next() * chances.Sum();
        for (var i = 0; i < chances.Count; i++)
            if ((drawn -= chances[i]) < 0)
                return i;
        return chances.FindLastIndex(chance => chance > 0);
    }

    /// <summary>Divides the cards among heroes that the player has. If newChar is true, adds one card of a new hero.</summary>
    internal List<PowersChestCharacterModel> GenerateCharacters(
        CharacterRarityType chestRarity,
        int startCardCount,
        bool newChar
    )
    {
        var newcomer = newChar ? PickLockedCharacter(chestRarity) : null;
        var cards = SplitCountByRarity(chestRarity, startCardCount, newcomer is not null);
        var slots = SplitCountByRarity(
            chestRarity,
            dice.Next((int)chestRarity + 2, (int)chestRarity + 2 + SlotCountVariation),
            newcomer is not null
        );
        var scale = GetScaleFactor(slots);
        List<PowersChestCharacterModel> entries = [];
        for (var rarity = 0; rarity < RarityCount; rarity++)
        {
            if (slots[rarity] == 0)
                continue;
            var count = Round(slots[rarity] * scale);
            if (rarity == (int)chestRarity && newcomer is null)
                count = Math.Max(count, 1);
            entries.AddRange(
                DealCardsToCharacters(
                    (CharacterRarityType)rarity,
                    SplitCardsUnevenly(cards[rarity], count)
                )
            );
        }
        // If the player has no hero of these rarities, one hero of the lowest available rarity gets all cards.
        for (var rarity = 0; rarity < RarityCount && entries.Count == 0; rarity++)
            entries.AddRange(DealCardsToCharacters((CharacterRarityType)rarity, [startCardCount]));
        if (entries.Count > 0)
            AddRemainingCardsToLowestRarity(
                entries,
                startCardCount - entries.Sum(entry => entry.NewCards)
            );
        entries = [.. entries.OrderBy(entry => entry.Character.Rarity).ThenBy(_ => dice.Next())];
        if (newcomer is not null)
            entries.Add(
                MakeNewCharacterEntry(
                    newcomer,
                    cards: 1,
                    FeatureManager.Configuration.CharacterPowers.Config.CharAutoEquip
                )
            );
        return entries;
    }

    /// <summary>
    /// Divides cards or slots among the rarities. The rarity of the chest gets at least one, unless the chest holds a new hero.
    /// </summary>
    int[] SplitCountByRarity(CharacterRarityType chestRarity, int total, bool hasNewCharacter)
    {
        var chances = config.CardChancesPerRarity.GetClamped((int)chestRarity, []);
        var counts = new int[RarityCount];
        for (var i = 0; i < RarityCount; i++)
            counts[i] = Round(chances.ElementAtOrDefault(i) / 100f * total);
        if (!hasNewCharacter)
            counts[(int)chestRarity] = Math.Max(counts[(int)chestRarity], 1);
        return counts;
    }

    /// <summary>Returns a factor for the slot counts. It is below 1 if there are more slots than the player has heroes.</summary>
    float GetScaleFactor(int[] slots) =>
        slots
            .Select(
                (count, rarity) =>
                    count == 0
                        ? 0
                        : CountUnlockedCharacters((CharacterRarityType)rarity) / (float)count
            )
            .Where(ratio => ratio > 0)
            .Append(1)
            .Min();

    /// <summary>Divides the cards into parts. Each part is about half as large as the one before.</summary>
    static int[] SplitCardsUnevenly(int cardCount, int partCount)
    {
        int[] weights =
        [
            .. Enumerable.Range(0, partCount).Select(i => Round(cardCount * MathF.Pow(2, -i))),
        ];
        var factor = (float)cardCount / Math.Max(1, weights.Sum());
        return [.. weights.Select(weight => Round(factor * weight))];
    }

    IEnumerable<PowersChestCharacterModel> DealCardsToCharacters(
        CharacterRarityType rarity,
        int[] cardCounts
    ) =>
        characters
            .GetUnlockedCharacters(rarity)
            .OrderBy(_ => dice.Next())
            .Zip(cardCounts)
            .Select(pair => new PowersChestCharacterModel
            {
                CharacterId = pair.First.Id,
                NewCards = pair.Second,
                Cards = pair.First.CardCount,
                RequiredCards = GetCardsForNextLevel(pair.First),
            })
            .ToArray();

    /// <summary>Adds the cards that are left after rounding, and those for rarities of which the player has no hero.</summary>
    static void AddRemainingCardsToLowestRarity(
        List<PowersChestCharacterModel> entries,
        int remainingCards
    )
    {
        var lowest = entries.Min(entry => entry.Character.Rarity);
        entries.Where(entry => entry.Character.Rarity == lowest).MaxBy(e => e.NewCards)!.NewCards +=
            remainingCards;
    }

    void ConvertSurplusCardsToCurrency(PowersChestCharacterModel entry)
    {
        var character = entry.Character;
        if (character.CardsUntilMaxLevel > 0)
            return;
        var tap = config.CardsToCurrencyPerRarity.GetClamped((int)character.Rarity, "");
        entry.IsCurrency = true;
        entry.Currency = economy.GetTap(tap) * entry.NewCards;
    }

    CharacterModel? PickLockedCharacter(CharacterRarityType rarity) =>
        characters.GetLockedCharacters(rarity) is { Length: > 0 } locked ? dice.Pick(locked) : null;

    int CountUnlockedCharacters(CharacterRarityType rarity) =>
        characters.GetUnlockedCharacters(rarity).Length;

    static PowersChestCharacterModel MakeNewCharacterEntry(
        CharacterModel character,
        int cards,
        bool autoEquip
    ) =>
        new()
        {
            CharacterId = character.Id,
            IsNew = true,
            NewCards = cards,
            RequiredCards = GetCardsForNextLevel(character),
            AutoEquip = autoEquip,
        };

    static int GetCardsForNextLevel(CharacterModel character) => character.NextUpgrade?.Cards ?? 0;

    static int Round(float value) => Maths.Round(value);
}
