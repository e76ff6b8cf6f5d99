namespace Tolva2.Configuration;

/// <summary>Settings for an event in which the player collects objects in the arena and gets four rewards for them.</summary>
public sealed class CollectToWinConfig()
    : EventConfig("0 0 * * 1", hours: 48, bleedingHours: 48),
        IEconomyFeature
{
    public int CollectiblesPerGame = 4;

    /// <summary>
    /// Rewards for the last of four goals, as IDs in data/economy.json. <see cref="FourthTap"/> is for the first.
    /// </summary>
    public string[] FirstTap = ["chest_03"];
    public string[] SecondTap = ["chest_01"];
    public string[] ThirdTap = ["chest_02"];
    public string[] FourthTap = ["chest_01"];

    IEnumerable<string> IEconomyFeature.DebugTapIds =>
        [.. FirstTap, .. SecondTap, .. ThirdTap, .. FourthTap];

    public override EventId GetEventId() => EventId.CollectToWinSummer;
}
