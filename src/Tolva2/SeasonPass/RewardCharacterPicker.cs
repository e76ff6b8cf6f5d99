using Tolva2.Characters;
using Tolva2.Chests;

namespace Tolva2.SeasonPass;

/// <summary>The character that gets the cards of a milestone, or an empty id if no unlocked character needs them.</summary>
/// <param name="TapId">What the player gets for each card that no character needs, as an ID in data/economy.json.</param>
public readonly record struct RewardCharacterId(string CharacterId, string TapId)
{
    public bool ConsolationPrice => CharacterId == "";
}

/// <summary>Picks a random character for the cards of a milestone, and saves it to show it on the claimed reward.</summary>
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
