namespace Tolva2.Skins;

/// <summary>The look of a character, with the colours of its land and trail.</summary>
[StandIn("the skins")]
public sealed record SkinModel(string Id, Colour ZoneColor);
