namespace Tolva2.Missions;

/// <summary>Within what a mission must be done. What was counted is void when that ends.</summary>
public enum MissionScopes
{
    /// <summary>Nothing ever ends it.</summary>
    Default = 0,
    Game = 1,

    /// <summary>From leaving the own land until the return.</summary>
    Loop = 2,

    /// <summary>Days without a gap.</summary>
    Days = 3,

    /// <summary>One stay on the land of rivals, whoever owns it.</summary>
    OpponentZone = 4,
}
