using Tolva2.Match;
using Tolva2.Tests.Presentation;

namespace Tolva2.Tests.Match;

/// <summary>The player and one bot, who go where a test sends them.</summary>
public abstract class EncounterTest : RunningMatchTest
{
    const float StepLength = 0.25f;
    const string Hold = "test";

    protected EncounterTest(params string[] configurations)
        : base(configurations)
    {
        FeatureManager.Configuration.LimitBots.Initialize(
            new() { LimitBots_Min = 2, LimitBots_Max = 2 }
        );
        RunFrames();
        foreach (var other in Characters.Players.ToArray())
            if (other != Local && other != Bot)
                other.Die(countKill: false);
        Local.SetMovementEnabled(false, Hold);
        Bot.SetMovementEnabled(false, Hold);
        (Home, BotHome) = (HomeOf(Local), HomeOf(Bot));
        Put(Local, Home);
        Put(Bot, BotHome);
        RunFrames(2);
    }

    /// <summary>The middle of the player's land.</summary>
    protected Vector2 Home { get; }

    protected Vector2 BotHome { get; }

    protected static ZoneManager Characters => ServiceController.Get<ZoneManager>();

    protected static void Put(Player player, Vector2 place) => player.Position = place.WithZ(0);

    protected void Walk(Player player, Vector2 to)
    {
        for (var place = player.Position.XY(); place != to && !player.IsDead; )
        {
            place = place.MoveTowards(to, StepLength);
            Put(player, place);
            RunFrames();
        }
        RunFrames(2);
    }

    /// <summary>From now on it runs by itself.</summary>
    protected static void Release(Player player) => player.SetMovementEnabled(true, Hold);

    static Vector2 HomeOf(Player player) => player.PlayerZone!.Offset;
}
