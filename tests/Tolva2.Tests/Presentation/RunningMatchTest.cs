using Tolva2.Boot;
using Tolva2.Match;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Tests.Core;

namespace Tolva2.Tests.Presentation;

/// <summary>The whole game, gone straight into a match with at least one bot.</summary>
public abstract class RunningMatchTest : GameTest
{
    protected const int Second = 60;

    protected RunningMatchTest()
    {
        ZandorHalvex.Start(Folder);
        GameScenes.Register();
        Scenes.LoadOnly(GameScenes.Preloader).Forget();
        while (Scenes.FindFirst<HomeScreenView>() is null)
            Run();
        ServiceController.Get<HomeController>()!.Play();
        var zones = ServiceController.Get<ZoneManager>()!;
        while (zones.MainPlayer is not { IsStarted: true } || zones.Players.Count < 2)
            Run();
        Local = zones.MainPlayer;
        Bot = zones.Players.Find(player => player.IsAI)!;
    }

    protected Player Local { get; }

    protected Player Bot { get; }
}
