using Tolva2.Economy;
using Tolva2.Sdk;

namespace Tolva2.Characters;

/// <summary>Helper methods for heroes: their powers, the price of their next level, and translated names.</summary>
public static class CharactersUtils
{
    /// <summary>Id of any character without powers. Saved as the selected character if the player wears a classic skin.</summary>
    public const string LegacyId = "legacy_skin";

    extension(ICharacterModel character)
    {
        /// <summary>Whether this is only a classic skin, without powers.</summary>
        public bool IsLegacy => character.Config.CharacterId == LegacyId;

        public string Name => character.Skin.Title;

        /// <summary>All powers of the hero with their current levels. Locked powers have level 0.</summary>
        public IReadOnlyList<CharacterPowerModel> PowerModels =>
            [
                .. character.Config.PowerTypes.Select(
                    (type, index) =>
                        new CharacterPowerModel(
                            type,
                            character.RarityConfig.GetPowerLevel(index, character.Level),
                            character.RarityConfig.GetPowerLevel(
                                index,
                                character.RarityConfig.MaxLevel
                            )
                        )
                ),
            ];
    }

    extension(CharacterModel character)
    {
        /// <summary>The hero's next level and its price, or null for classic skins and at the highest level.</summary>
        public CharacterUpgrade? NextUpgrade
        {
            get
            {
                if (character.IsLegacy || character.IsMaxLevel)
                    return null;
                var (level, rules) = (character.Level, character.RarityConfig);
                return new(
                    level + 1,
                    rules.GetCardRequirement(level),
                    rules.GetPrice(level),
                    rules.EvolutionsLevels.Contains(level + 1)
                );
            }
        }

        /// <summary>Returns whether the player has the cards, and also the coins or gems, for the hero's next level.</summary>
        public bool CanUpgradeOrEvolve(bool ignoreCurrencyRequirement = false) =>
            character.NextUpgrade is { } next
            && character.CardCount >= next.Cards
            && (ignoreCurrencyRequirement || CurrenciesController.CanSpendCurrency(next.Price));
    }

    /// <summary>
    /// Returns a random level from 1 to maxLevel. Level 1 is twice as likely as level 2, and 3 times as level 3.
    /// </summary>
    public static int GetBiasedRandomLevel(int maxLevel)
    {
        var remaining = Dice.Game.Next() * Enumerable.Range(1, maxLevel).Sum(level => 1f / level);
        for (var level = 1; level < maxLevel; level++)
            if ((remaining -= 1f / level) <= 0)
                return level;
        return maxLevel;
    }

    public static string GetPowerName(PowerType type) => Translate("cp_power_name_", type);

    public static string GetPowerDescription(PowerType type) => Translate("cp_power_desc_", type);

    public static string GetCharacterClassName(CharacterClassType type) =>
        Translate("cp_ui_class_", type);

    static string Translate(string keyPrefix, Enum type) =>
        LocalizationManager.GetTranslation(
            $"CharacterPowers/{keyPrefix}{$"{type}".ToLowerInvariant()}"
        );
}
