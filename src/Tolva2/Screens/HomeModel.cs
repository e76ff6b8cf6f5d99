using Tolva2.Skins;
using Tolva2.World;

namespace Tolva2.Screens;

/// <summary>What the home screen shows.</summary>
/// <param name="CountryModel">The country that is being filled; none when the player owns them all.</param>
/// <param name="Fill">How far it is filled, from 0 to 1.</param>
public sealed record HomeModel(WorldV3CountryModel? CountryModel, float Fill, SkinModel SkinModel);
