using Tolva2.Boot;
using Tolva2.Chests;
using Tolva2.Geometry;
using Tolva2.Match;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Tests.Core;
using Tolva2.Ui;

namespace Tolva2.Tests.Screens;

/// <summary>The whole game, started and at home.</summary>
public class FullGameTest : GameTest
{
    /// <summary>Many times what the game takes.</summary>
    const int MaxStartFrames = 10 * Second;

    const int FramesToSettle = 40;

    protected FullGameTest(params string[] configurationFiles)
    {
        ConfigurationFiles = configurationFiles;
        SetUpOrDispose(Start);
    }

    /// <summary>For what a constructor needs: nobody else ends a test that could not be made.</summary>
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

    /// <summary>Files that are laid over what the code says, from the next start on.</summary>
    protected string[] ConfigurationFiles { get; set; }

    protected static UIController? Ui => ServiceController.TryGet<UIController>();

    protected static GameplayController Match => ServiceController.Get<GameplayController>();

    /// <summary>Won, and not opened yet.</summary>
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

    /// <summary>The same, while the scene of this number fails.</summary>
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

    /// <summary>Gives the player a round piece of this share of the arena.</summary>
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
