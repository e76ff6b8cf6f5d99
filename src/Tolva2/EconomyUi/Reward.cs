using Tolva2.Skins;

namespace Tolva2.EconomyUi;

/// <summary>A reward to show on the screen: an amount or, if <paramref name="Skin"/> is not null, that skin.</summary>
/// <param name="PileSize">Size of the pile of icons, where 0 is the smallest, or null if it depends on the amount.</param>
public sealed record Reward(CurrencyAmount Amount, SkinModel? Skin = null, int? PileSize = null);
