using Tolva2.Characters;
using Tolva2.Powers;

namespace Tolva2.CharacterUi;

/// <summary>What a level of a hero improves: a power, and its value before and after that level.</summary>
/// <param name="Icon">Icon of the power that the level unlocks, or null if the level improves a power.</param>
/// <param name="StatName">What the values measure, such as "Range", or an empty text if the level unlocks the power.</param>
/// <param name="Before">The value or, if the level unlocks the power, its name.</param>
/// <param name="After">The value after the level, or an empty text if the level unlocks the power.</param>
public readonly record struct PowerGain(Picture? Icon, string StatName, string Before, string After)
{
    const int UnitFontSize = 24;

    public static PowerGain OfNextLevel(CharacterModel character)
    {
        if (character.NextUpgrade is not { IsEvolution: true })
            return Make(GetGrowingPower(character), levelsBack: 0);
        var unlocked = character.PowerModels.First(power => power.Level == 0);
        return new(unlocked.Icon, "", CharactersUtils.GetPowerName(unlocked.Type), "");
    }

    /// <summary>Returns what the level that the hero has just reached improved.</summary>
    public static PowerGain OfReachedLevel(CharacterModel character) =>
        Make(GetGrowingPower(character), levelsBack: 1);

    /// <summary>Returns the power that gains levels together with the hero: the one that was unlocked last.</summary>
    static CharacterPowerModel GetGrowingPower(CharacterModel character) =>
        character.PowerModels.Last(power => power.Level > 0);

    static PowerGain Make(CharacterPowerModel power, int levelsBack) =>
        new(
            null,
            power.UpgradeStatName,
            power.GetUpgradeStatValueFormatted(power.Level - levelsBack, UnitFontSize),
            power.GetUpgradeStatValueFormatted(power.Level - levelsBack + 1, UnitFontSize)
        );
}
