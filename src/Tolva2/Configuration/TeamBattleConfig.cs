namespace Tolva2.Configuration;

/// <summary>Red against blue, at weekends.</summary>
[UnusedSettings(
    nameof(BubbleFrequency),
    nameof(BubbleCups),
    Reason = "teams meet on land, and win chests"
)]
public sealed class TeamBattleConfig() : EventConfig("0 0 * * 5", hours: 48), IEconomyFeature
{
    public int BubbleFrequency = 2;
    public int BubbleCups = 3;
    public string[] Taps = ["chest_03"];

    IEnumerable<string> IEconomyFeature.DebugTapIds => Taps;

    public override EventId GetEventId() => EventId.TeamBattle;
}
