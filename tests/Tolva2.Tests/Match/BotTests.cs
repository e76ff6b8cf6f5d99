using Tolva2.Boot;
using Tolva2.Match;
using Tolva2.Tests.Presentation;

namespace Tolva2.Tests.Match;

public sealed class BotTests : RunningMatchTest
{
    public BotTests()
    {
        FeatureManager.Configuration.LimitBots.Initialize(
            new() { LimitBots_Min = 2, LimitBots_Max = 2 }
        );
        foreach (var other in ServiceController.Get<ZoneManager>()!.Players.ToArray())
            if (other != Local && other != Bot)
                other.Die(countKill: false);
    }

    [Fact]
    public void A_bot_comes_over_to_a_lonely_player()
    {
        const float near = 50;
        Local.SetMovementEnabled(false, "test");
        Local.SetInvincible(true);
        Bot.SetInvincible(true);
        var farthest = ServiceController.Get<PlaygroundView>()!.Points.MaxBy(Way);
        Local.Position = (farthest * 0.9f).WithZ(0);
        Assert.True(Way(Local.Position.XY()) > 100);

        for (var i = 0; i < 60 * Second && Way(Local.Position.XY()) > near; i++)
            Run();

        Assert.InRange(Way(Local.Position.XY()), 0, near);
    }

    float Way(Vector2 from) => Vector2.Distance(Bot.Position.XY(), from);
}
