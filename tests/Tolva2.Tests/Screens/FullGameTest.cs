using Tolva2.Boot;
using Tolva2.Chests;
using Tolva2.Geometry;
using Tolva2.Match;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Tests.Core;
using Tolva2.Ui;

namespace Tolva2.Tests.Screens;

/// <summary>Base class for tests of the full game. Each test begins on the home screen.</summary>
public class FullGameTest : GameTest
{
    /// <summary>Far longer than a start usually takes.</summary>
    const int MaxStartFrames = 10 * Second;

    const int FramesToSettle = 40;

    protected FullGameTest(params string[] configurationFiles)
    {
        ConfigurationFiles = configurationFiles;
        SetUpOrDispose(Start);
    }

    /// <summary>Runs setup code of a constructor. The test runner does not dispose tests whose constructor has failed.</summary>
    protected void SetUpOrDispose(Action setup)
    {
        try
        {
            setup();
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    /// <summary>Configuration files that override the default settings, from the next start of the game.</summary>
    protected string[] ConfigurationFiles { get; set; }

    protected static UIController? Ui => ServiceController.TryGet<UIController>();

    protected static GameplayController Match => ServiceController.Get<GameplayController>();

    /// <summary>Number of chests that the player has won but not opened yet.</summary>
    protected static int UnopenedChestCount =>
        Json.Parse<List<ChestsController.Prize>>(TolvaStorage.GetString("ChestsPending"))?.Count
        ?? 0;

    protected void Start()
    {
        ZandorHalvex.Configuration = new(ConfigurationFiles);
        GameScenes.LaunchGame();
        for (var i = 0; i < MaxStartFrames && Ui?.CurrentScreen is not HomeScreenView; i++)
            RunFrames();
        if (Ui?.CurrentScreen is not HomeScreenView)
            Assert.Fail($"The game does not start:\n{TakeLoggedErrors().FirstOrDefault()}");
        RunFrames(FramesToSettle);
    }

    /// <summary>
    /// Runs frames until the condition is true. One scene of the animation that is shown meanwhile throws an exception.
    /// </summary>
    protected void RunUntil(Func<bool> condition, int failingSceneIndex)
    {
        var hasFailed = false;
        Show.WaitStarting += Fail;
        RunUntil(condition);
        Show.WaitStarting -= Fail;
        Assert.True(hasFailed);

        void Fail()
        {
            if (failingSceneIndex-- > 0)
                return;
            Show.WaitStarting -= Fail;
            hasFailed = true;
            throw new InvalidOperationException("This scene fails");
        }
    }

    /// <summary>Replaces the player's land by a circle. A landShare of 1 has the area of the whole arena.</summary>
    protected static void SetPlayerLandShare(float landShare)
    {
        var arena = ServiceController.Get<PlaygroundView>();
        var player = Match.MainPlayer!;
        var radius = MathF.Sqrt(landShare * arena.SurfaceArea / MathF.PI);
        player.PlayerZone!.GenerateZoneMesh(
            VectorExtends.GetCirclePoints(player.Position.XY(), radius),
            checkOverflow: false
        );
        player.SetPercent();
    }
}
