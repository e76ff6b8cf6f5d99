namespace Tolva2.Configuration;

/// <summary>Things to collect in the arena, with four rewards on the way.</summary>
public sealed class CollectToWinConfig()
    : EventConfig("0 0 * * 1", hours: 48, bleedingHours: 48),
        IEconomyFeature
{
    public int CollectiblesPerGame = 4;

    /// <summary>The last reward; the fourth is the one that comes first.</summary>
    public string[] FirstTap = ["chest_03"];
    public string[] SecondTap = ["chest_01"];
    public string[] ThirdTap = ["chest_02"];
    public string[] FourthTap = ["chest_01"];

    IEnumerable<string> IEconomyFeature.DebugTapIds =>
        [.. FirstTap, .. SecondTap, .. ThirdTap, .. FourthTap];

    public override EventId GetEventId() => EventId.CollectToWinSummer;
}
