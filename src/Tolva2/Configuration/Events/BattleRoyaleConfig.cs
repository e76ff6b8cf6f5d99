namespace Tolva2.Configuration;

/// <summary>
/// Settings for the battle royale: 50 characters in a round arena that shrinks. The last survivor wins. Names with "Danger" are
/// about the lava that closes in on the characters.
/// </summary>
public sealed class BattleRoyaleConfig()
    : EventConfig("0 16 * * *", hours: 4, isEnabled: false, firstTimeAppearance: 8),
        IEconomyFeature
{
    [Limits(60, 400)]
    public float ArenaRadius = 140;

    /// <summary>Radius of the land with which characters start, as a multiple of the radius in other matches.</summary>
    [Limits(0.5, 5)]
    public float StartSizeMultiplier = 2;

    [Limits(1, 99)]
    public int BotCount = 49;

    /// <summary>
    /// Distance from the centre of the last safe circle to the arena's edge. <see cref="DangerRingWidth"/> is added to it.
    /// </summary>
    public int DangerMinEdgeOffset = 40;

    public int DangerShrinkDelaySeconds = 30;

    [Limits(1, 600)]
    public int DangerShrinkDurationSeconds = 60;

    public float DangerRingWidth = 18;

    [Limits(1, 60)]
    public float DangerMinRadius = 18;

    /// <summary>How long a character can stand in the lava before it is hurt, in seconds.</summary>
    public float DangerDamageDelaySeconds = 0.1f;

    /// <summary>How long the lava has to hurt a character until it dies, in seconds.</summary>
    [Limits(0.1, 60)]
    public float DangerDeathDurationSeconds = 2.5f;

    /// <summary>How far bots run out of their land at least when they draw a loop, in world units.</summary>
    public float BotMinLoopDistance = 2;

    /// <summary>How far bots run out of their land at most. Falls to <see cref="BotMinLoopDistance"/> during the match.</summary>
    public float BotMaxLoopDistance = 6;

    /// <summary>When bots begin to draw smaller loops, in seconds since the start of the match.</summary>
    public float BotReduceWanderDelaySeconds = 30;

    [Limits(1, 600)]
    public float BotReduceWanderDurationSeconds = 90;

    /// <summary>Chance that a bot's loop leads to the last safe circle, from 0 to 1. Rises to 1 during the match.</summary>
    public float BotLoopToSafeZoneChance = 0.66f;

    /// <summary>When <see cref="BotLoopToSafeZoneChance"/> begins to rise, in seconds since the start of the match.</summary>
    public float BotIncreaseLoopToSafeZoneChanceDelaySeconds = 30;

    [Limits(1, 600)]
    public float BotIncreaseLoopTowardsSafeZoneChanceDurationSeconds = 90;
    public float BotForwardSightDistance = 20;

    /// <summary>Victories of the best imaginary player in the leaderboard before the player's first victory.</summary>
    [Limits(2, 100_000)]
    public int AllTimeLeaderboardBotStartMaxCrownCount = 180;

    /// <summary>Prize for the winner, as an ID in data/economy.json.</summary>
    public string Tap = "chest_02";

    IEnumerable<string> IEconomyFeature.DebugTapIds => [Tap];

    public override EventId GetEventId() => EventId.BattleRoyale;
}
