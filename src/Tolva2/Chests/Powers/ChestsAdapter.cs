using Tolva2.Characters;

namespace Tolva2.Chests;

/// <summary>Prizes are named once: here a chest of coins, gems or skins becomes one with cards for those who have characters, and back.</summary>
public static class ChestsAdapter
{
    static readonly Dictionary<string, string> WithPowers = new()
    {
        ["chest_01"] = "chest_common",
        ["chest_02"] = "chest_rare",
        ["chest_03"] = "chest_legendary",
    };

    static readonly Dictionary<string, string> WithoutPowers = new()
    {
        ["chest_common"] = "chest_01",
        ["chest_rare"] = "chest_02",
        ["chest_epic"] = "chest_02",
        ["chest_legendary"] = "chest_03",
    };

    static bool ShouldOfferPowersChest =>
        ServiceController.TryGet<CharactersManager>() is { CanShowPowers: true };

    /// <summary>The identifier to give in the place of this one, which stays as it is where it names no such chest.</summary>
    public static string SanitizeChestReward(string reward) =>
        (ShouldOfferPowersChest ? WithPowers : WithoutPowers).GetValueOrDefault(reward, reward);
}
