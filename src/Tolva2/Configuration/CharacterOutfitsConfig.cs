namespace Tolva2.Configuration;

/// <summary>Outfits for skins, with an offer each week.</summary>
public sealed class CharacterOutfitsConfig()
    : EventConfig("0 0 * * 1", hours: 7 * 24, isEnabled: false, firstTimeAppearance: 0),
        IEconomyFeature
{
    public string OutfitCostCoins = "co_62";
    public string OutfitCostGems = "ge_03";

    /// <summary>The share that the offer takes off the price.</summary>
    [Limits(0, 1)]
    public float OutfitCostReducedCoins = 0.15f;

    [Limits(0, 1)]
    public float OutfitCostReducedGems = 0.15f;

    /// <summary>The picture of a skin shows its outfit.</summary>
    public bool UseOutfitAsPreview = true;

    IEnumerable<string> IEconomyFeature.DebugSinkIds => [OutfitCostCoins, OutfitCostGems];

    public override EventId GetEventId() => EventId.CharacterOutfits;
}
