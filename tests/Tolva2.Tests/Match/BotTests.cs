using Tolva2.Match;
using Tolva2.Tests.Presentation;

namespace Tolva2.Tests.Match;

public sealed class BotTests : RunningMatchTest
{
    /// <summary>Radius of the player's trail around the land of the bot. The bot can leave only by crossing the trail.</summary>
    const float FenceRadius = 9;
    const float FenceOverlap = 1.6f;

    public BotTests()
    {
        FeatureManager.Configuration.LimitBots.Initialize(
            new() { LimitBots_Min = 2, LimitBots_Max = 2 }
        );
        foreach (var other in ServiceController.Get<ZoneManager>().Players.ToArray())
            if (other != Local && other != Bot)
                other.Die(countKill: false);
    }

    [Fact]
    public void A_bot_approaches_a_player_who_stands_far_away()
    {
        const float near = 50;
        Local.SetMovementEnabled(false, "test");
        Local.SetInvincible(true);
        Bot.SetInvincible(true);
        var farthest = ServiceController.Get<PlaygroundView>().Points.MaxBy(GetDistanceToBot);
        Local.Position = (farthest * 0.9f).WithZ(0);
        Assert.True(GetDistanceToBot(Local.Position.XY()) > 100);

        for (var i = 0; i < 120 * Second && GetDistanceToBot(Local.Position.XY()) > near; i++)
            RunFrames();

        Assert.InRange(GetDistanceToBot(Local.Position.XY()), 0, near);
    }

    [Fact]
    public void A_bot_does_not_cross_the_trail_of_the_player_in_the_first_seconds_of_a_match()
    {
        var land = Bot.PlayerZone!.Offset;
        Bot.SetMovementEnabled(false, "test");
        Bot.Position = land.WithZ(0);
        Local.SetMovementEnabled(false, "test");
        Bot.SetInvincible(true);
        var side = (Local.Position.XY() - land).AngleInDegrees();
        for (var turned = 0f; turned < 380; turned += 3)
        {
            var radius = FenceRadius - FenceOverlap * turned / 360;
            Local.Position = (land + radius * Maths.Direction(side + turned)).WithZ(0);
            RunFrames();
        }
        Bot.SetMovementEnabled(true, "test");

        RunFrames(10 * Second);

        Assert.True(Local is { IsDead: false, IsPlayerInZone: false });
    }

    float GetDistanceToBot(Vector2 position) => Vector2.Distance(Bot.Position.XY(), position);
}
