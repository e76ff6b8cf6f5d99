using Tolva2.Boot;
using Tolva2.Match;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Tests.Core;
using Tolva2.Ui;

namespace Tolva2.Tests.Screens;

/// <summary>The whole game, started and at home.</summary>
public class MenuTest : GameTest
{
    const int MostFrames = 1200;
    const int FramesToSettle = 40;

    protected MenuTest(params string[] configurations)
    {
        Configurations = configurations;
        Start();
    }

    /// <summary>Files that are laid over what the code says, from the next start on.</summary>
    protected string[] Configurations { get; set; }

    protected static UIController? Ui => ServiceController.TryGet<UIController>();

    protected static GameplayController Match => ServiceController.Get<GameplayController>()!;

    protected void Start()
    {
        ZandorHalvex.Configuration = new(Configurations);
        GameScenes.Begin();
        for (var i = 0; i < MostFrames && Ui?.CurrentScreen is not HomeScreenView; i++)
            Run();
        Assert.IsType<HomeScreenView>(Ui?.CurrentScreen);
        Run(FramesToSettle);
    }
}
