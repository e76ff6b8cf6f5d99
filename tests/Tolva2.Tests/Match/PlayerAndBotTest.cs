using Tolva2.Match;
using Tolva2.Tests.Presentation;

namespace Tolva2.Tests.Match;

/// <summary>Base class for tests with the player and one bot, which stand still until the test moves them.</summary>
public abstract class PlayerAndBotTest : RunningMatchTest
{
    const float StepLength = 0.25f;
    const string MovementKey = "test";

    protected PlayerAndBotTest(params string[] configurations)
        : base(configurations)
    {
        FeatureManager.Configuration.LimitBots.Initialize(
            new() { LimitBots_Min = 2, LimitBots_Max = 2 }
        );
        RunFrames();
        foreach (var other in Characters.Players.ToArray())
            if (other != Local && other != Bot)
                other.Die(countKill: false);
        Local.SetMovementEnabled(false, MovementKey);
        Bot.SetMovementEnabled(false, MovementKey);
        (Home, BotHome) = (GetHome(Local), GetHome(Bot));
        PlaceAt(Local, Home);
        PlaceAt(Bot, BotHome);
        RunFrames(2);
    }

    /// <summary>Centre of the player's land.</summary>
    protected Vector2 Home { get; }

    protected Vector2 BotHome { get; }

    protected static ZoneManager Characters => ServiceController.Get<ZoneManager>();

    protected static void PlaceAt(Player player, Vector2 position) =>
        player.Position = position.WithZ(0);

    protected void WalkTo(Player player, Vector2 target)
    {
        for (var place = player.Position.XY(); place != target && !player.IsDead; )
        {
            place = place.MoveTowards(target, StepLength);
            PlaceAt(player, place);
            RunFrames();
        }
        RunFrames(2);
    }

    /// <summary>Lets the character move by itself again.</summary>
    protected static void Release(Player player) => player.SetMovementEnabled(true, MovementKey);

    static Vector2 GetHome(Player player) => player.PlayerZone!.Offset;
}
