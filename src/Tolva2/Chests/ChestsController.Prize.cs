using Newtonsoft.Json;

namespace Tolva2.Chests;

public sealed partial class ChestsController
{
    /// <summary>A chest that the player has won, as it is saved. If it holds cards, these are chosen and saved later.</summary>
    /// <param name="Id">Number that differs from those of all other saved chests.</param>
    /// <param name="Type">Name of the <see cref="ChestType"/> in saved games, such as "rareNew".</param>
    /// <param name="Skin">ID of the skin in the chest, or an empty string if there is none.</param>
    /// <param name="State">1 if the player has seen the contents and only has to collect them, otherwise 0.</param>
    public sealed record Prize(int Id, string Type, int Coins, int Gems, string Skin, int State)
    {
        [JsonIgnore]
        public ChestType Chest => ParseChestType(Type);

        /// <summary>Returns the type with this saved name, or Coins if the name is unknown.</summary>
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
