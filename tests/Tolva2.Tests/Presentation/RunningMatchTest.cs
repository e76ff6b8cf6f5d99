using Tolva2.Match;
using Tolva2.Screens;
using Tolva2.Tests.Screens;

namespace Tolva2.Tests.Presentation;

/// <summary>Base class for tests in a running match of the full game, with at least one bot.</summary>
public abstract class RunningMatchTest : FullGameTest
{
    protected RunningMatchTest(params string[] configurations)
        : base(configurations)
    {
        ServiceController.Get<HomeController>().Play();
        var zones = ServiceController.Get<ZoneManager>();
        SetUpOrDispose(() =>
            RunUntil(() => zones.MainPlayer is { IsStarted: true } && zones.Players.Count > 1)
        );
        Local = zones.MainPlayer!;
        Bot = zones.Players.Find(player => player.IsAI)!;
    }

    protected Player Local { get; }

    protected Player Bot { get; }
}
