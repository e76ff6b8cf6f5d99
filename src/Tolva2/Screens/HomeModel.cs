using Tolva2.Skins;
using Tolva2.World;

namespace Tolva2.Screens;

/// <summary>What the home screen shows.</summary>
/// <param name="CountryModel">The country that is being filled; none when the player owns them all.</param>
/// <param name="Fill">How far it is filled, from 0 to 1.</param>
/// <param name="RvType">What the next match can be begun with, for a short break.</param>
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
