using Tolva2.Skins;

namespace Tolva2.EconomyUi;

/// <summary>An amount, or one certain skin in its place.</summary>
/// <param name="PileSize">How large it looks among others of its kind, from 0; otherwise the amount says it.</param>
public sealed record Reward(CurrencyAmount Amount, SkinModel? Skin = null, int? PileSize = null);
