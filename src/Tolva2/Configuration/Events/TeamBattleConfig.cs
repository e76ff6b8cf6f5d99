namespace Tolva2.Configuration;

/// <summary>Settings for an event at weekends in which a red team plays against a blue one.</summary>
[UnusedSettings(
    nameof(BubbleFrequency),
    nameof(BubbleCups),
    Reason = "the team battle has neither bubbles nor cups"
)]
public sealed class TeamBattleConfig() : EventConfig("0 0 * * 5", hours: 48), IEconomyFeature
{
    public int BubbleFrequency = 2;
    public int BubbleCups = 3;

    /// <summary>Prizes for players who have won a match for their team, as IDs in data/economy.json.</summary>
    public string[] Taps = ["chest_03"];

    IEnumerable<string> IEconomyFeature.DebugTapIds => Taps;

    public override EventId GetEventId() => EventId.TeamBattle;
}
