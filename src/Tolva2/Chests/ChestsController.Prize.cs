using Newtonsoft.Json;

namespace Tolva2.Chests;

public sealed partial class ChestsController
{
    /// <summary>A chest that was won, with what lies in it.</summary>
    /// <param name="Id">Its own among all that wait.</param>
    /// <param name="Type">The name of the chest.</param>
    /// <param name="Skin">The id of a skin, or nothing.</param>
    /// <param name="State">1 once everything in it was seen.</param>
    public sealed record Prize(int Id, string Type, int Coins, int Gems, string Skin, int State)
    {
        [JsonIgnore]
        public ChestType Chest => ParseChestType(Type);

        /// <summary>A name that nobody knows is that of a chest of coins.</summary>
        static ChestType ParseChestType(string savedName) =>
            Enum.GetValues<ChestType>().FirstOrDefault(type => GetSavedName(type) == savedName);
    }

    static string GetSavedName(ChestType type) =>
        type switch
        {
            ChestType.CommonNewChar => "commonNew",
            ChestType.RareNewChar => "rareNew",
            ChestType.EpicNewChar => "epicNew",
            ChestType.LegendaryNewChar => "legendaryNew",
            ChestType.CommonFtue => "commonFtue",
            _ => $"{type}".ToLowerInvariant(),
        };
}
