namespace Tolva2.Missions;

/// <summary>The period within which a mission must be completed. When the period ends, the progress is lost.</summary>
public enum MissionScopes
{
    /// <summary>No limit. The progress is never lost.</summary>
    Default = 0,

    /// <summary>One match.</summary>
    Game = 1,

    /// <summary>From leaving the own land to coming back.</summary>
    Loop = 2,

    /// <summary>Days in a row on which the player starts the game.</summary>
    Days = 3,

    /// <summary>One stay on the land of other characters, even if it leads from one character's land to another's.</summary>
    OpponentZone = 4,
}
