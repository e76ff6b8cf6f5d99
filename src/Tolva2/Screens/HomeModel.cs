using Tolva2.Skins;
using Tolva2.World;

namespace Tolva2.Screens;

/// <summary>The data that the home screen shows.</summary>
/// <param name="CountryModel">The country that the player is conquering, or null if they own all countries.</param>
/// <param name="Fill">How much of the country the player has conquered, from 0 to 1.</param>
/// <param name="RvType">The advantage that the player can get for the next match in return for waiting a few seconds.</param>
public sealed record HomeModel(
    WorldV3CountryModel? CountryModel,
    float Fill,
    SkinModel SkinModel,
    HomeModel.RvTypes RvType
)
{
    public enum RvTypes
    {
        None = 0,
        StartBigger = 1,
        StartPowerup = 2,
    }
}
