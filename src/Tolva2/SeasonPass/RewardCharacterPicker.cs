using Tolva2.Characters;
using Tolva2.Chests;

namespace Tolva2.SeasonPass;

/// <summary>Who receives the cards of a milestone; nobody where every such character is complete or still to be found.</summary>
/// <param name="TapId">What there is instead of each card.</param>
public readonly record struct RewardCharacterId(string CharacterId, string TapId)
{
    public bool ConsolationPrice => CharacterId == "";
}

/// <summary>Chooses by chance who receives the cards of a milestone, and sticks to it: the player gets what was shown.</summary>
static class RewardCharacterPicker
{
    const string Key = "sp_rew_char_{0}_{1}_{2}_{3}";
    const string FallbackPrefix = "fallback_";

    public static RewardCharacterId CharacterForReward(
        Season season,
        int milestone,
        bool premium,
        CharacterRarityType rarity
    )
    {
        var key = string.Format(null, Key, season.Year, season.Index, milestone, premium);
        var choice = TolvaStorage.GetString(key);
        if (choice == "")
            TolvaStorage.SetString(key, choice = Choose(rarity));
        return choice.StartsWith(FallbackPrefix, StringComparison.Ordinal)
            ? new("", choice[FallbackPrefix.Length..])
            : new(choice, "");
    }

    static string Choose(CharacterRarityType rarity)
    {
        var candidates = ServiceController
            .Get<CharactersManager>()
            .GetUnlockedCharacters(rarity)
            .Where(character => character.CardsUntilMaxLevel > 0)
            .ToArray();
        return candidates.Length > 0
            ? Dice.Game.Pick(candidates).Id
            : FallbackPrefix
                + ServiceController.Get<PowersChestController>().GetCardReplacementAmountId(rarity);
    }
}
