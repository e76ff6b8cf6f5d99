namespace Tolva2.Match;

/// <summary>Runs the classic match.</summary>
[StandIn("the match")]
public sealed class GameplayController : Component, IService
{
    /// <summary>Bots killed by others since the game was started.</summary>
    public static int AccumulatedKills => 0;

    public Player? MainPlayer => null;

    /// <summary>The player died and is being asked whether to go on.</summary>
    public bool IsWaitingForRevive => false;

    public int RvReviveCount => 0;

    public int TotalReviveCount => 0;

    public int TotalGemsSpentForRevives => 0;

    public long CoinsGameplay => 0;

    public float MatchDurationInSeconds => 0;

    /// <summary>How long the player was out of a match before this one.</summary>
    public float TimeBetweenGames => 0;

    public float AccumulatedTimeSinceStarted => 0;

    public void OnServiceInitialize() { }

    /// <summary>Who killed the local player.</summary>
    public readonly record struct KillerInfoStruct(
        string CharacterId,
        int CharacterLevel,
        bool IsPowerActive
    );
}
