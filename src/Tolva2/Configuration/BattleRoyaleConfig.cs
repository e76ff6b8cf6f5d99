namespace Tolva2.Configuration;

/// <summary>Fifty in a ring of lava, of whom one is left.</summary>
public sealed class BattleRoyaleConfig()
    : EventConfig("0 16 * * *", hours: 4, isEnabled: false, firstTimeAppearance: 8),
        IEconomyFeature
{
    [Limits(60, 400)]
    public float ArenaRadius = 140;

    /// <summary>Everybody begins with so many times the usual land.</summary>
    [Limits(0.5, 5)]
    public float StartSizeMultiplier = 2;

    [Limits(1, 99)]
    public int BotCount = 49;

    /// <summary>The last safe circle keeps away from the border.</summary>
    public int DangerMinEdgeOffset = 40;

    public int DangerShrinkDelaySeconds = 30;

    [Limits(1, 600)]
    public int DangerShrinkDurationSeconds = 60;

    public float DangerRingWidth = 18;

    [Limits(1, 60)]
    public float DangerMinRadius = 18;

    /// <summary>In the lava, before it hurts.</summary>
    public float DangerDamageDelaySeconds = 0.1f;

    /// <summary>And from then on until death.</summary>
    [Limits(0.1, 60)]
    public float DangerDeathDurationSeconds = 2.5f;

    /// <summary>How deep the loops of bots are. They become smaller as there is less room.</summary>
    public float BotMinLoopDistance = 2;
    public float BotMaxLoopDistance = 6;
    public float BotReduceWanderDelaySeconds = 30;

    [Limits(1, 600)]
    public float BotReduceWanderDurationSeconds = 90;

    /// <summary>So many loops lead towards the safe circle, and in the end all of them.</summary>
    public float BotLoopToSafeZoneChance = 0.66f;
    public float BotIncreaseLoopToSafeZoneChanceDelaySeconds = 30;

    [Limits(1, 600)]
    public float BotIncreaseLoopTowardsSafeZoneChanceDurationSeconds = 90;
    public float BotForwardSightDistance = 20;

    /// <summary>What the best rival has before the player has won anything.</summary>
    [Limits(2, 100_000)]
    public int AllTimeLeaderboardBotStartMaxCrownCount = 180;

    public string Tap = "chest_02";

    IEnumerable<string> IEconomyFeature.DebugTapIds => [Tap];

    public override EventId GetEventId() => EventId.BattleRoyale;
}
