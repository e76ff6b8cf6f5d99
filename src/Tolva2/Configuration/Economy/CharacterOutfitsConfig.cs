namespace Tolva2.Configuration;

/// <summary>Settings for outfits, which change how a hero looks. One of them, the outfit of the week, has a discount.</summary>
public sealed class CharacterOutfitsConfig()
    : EventConfig("0 0 * * 1", hours: 7 * 24, isEnabled: false, firstTimeAppearance: 0),
        IEconomyFeature
{
    public string OutfitCostCoins = "co_62";
    public string OutfitCostGems = "ge_03";

    /// <summary>Discount on the outfit of the week if it costs coins, as a fraction of its price.</summary>
    [Limits(0, 1)]
    public float OutfitCostReducedCoins = 0.15f;

    /// <summary>Discount on the outfit of the week if it costs gems, as a fraction of its price.</summary>
    [Limits(0, 1)]
    public float OutfitCostReducedGems = 0.15f;

    /// <summary>Whether menus show each hero in the outfit that the player has chosen for it.</summary>
    public bool UseOutfitAsPreview = true;

    IEnumerable<string> IEconomyFeature.DebugSinkIds => [OutfitCostCoins, OutfitCostGems];

    public override EventId GetEventId() => EventId.CharacterOutfits;
}
