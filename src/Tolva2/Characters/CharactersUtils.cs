using Tolva2.Economy;
using Tolva2.Sdk;

namespace Tolva2.Characters;

/// <summary>The rules by which characters grow.</summary>
public static class CharactersUtils
{
    /// <summary>Stands for whatever classic skin the player wears, as the id of the selected character.</summary>
    public const string LegacyId = "legacy_skin";

    extension(ICharacterModel character)
    {
        /// <summary>A classic skin, which has no powers.</summary>
        public bool IsLegacy => character.Config.CharacterId == LegacyId;

        public string Name => character.Skin.Title;

        /// <summary>The first one from the start, then one for each evolution.</summary>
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
        /// <summary>Nothing at the last level, nor for a classic skin.</summary>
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

        /// <summary>Its cards are enough for the next level, and so are coins or gems unless these are ignored.</summary>
        public bool CanUpgradeOrEvolve(bool ignoreCurrencyRequirement = false) =>
            character.NextUpgrade is { } next
            && character.CardCount >= next.Cards
            && (ignoreCurrencyRequirement || CurrenciesController.CanSpendCurrency(next.Price));
    }

    /// <summary>From 1 to the highest one, the low ones more often: level 3 a third as often as level 1.</summary>
    public static int GetBiasedRandomLevel(int maxLevel)
    {
        var drawn = Dice.Game.Next() * Enumerable.Range(1, maxLevel).Sum(level => 1f / level);
        for (var level = 1; level < maxLevel; level++)
            if ((drawn -= 1f / level) <= 0)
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
