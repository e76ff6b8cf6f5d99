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
public class MenuTest : GameTest
{
    /// <summary>Many times what the game takes.</summary>
    const int PatienceAtStart = 10 * Second;

    const int FramesToSettle = 40;

    protected MenuTest(params string[] configurations)
    {
        Configurations = configurations;
        Prepare(Start);
    }

    /// <summary>For what a constructor needs: nobody else ends a test that could not be made.</summary>
    protected void Prepare(Action work)
    {
        try
        {
            work();
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    /// <summary>Files that are laid over what the code says, from the next start on.</summary>
    protected string[] Configurations { get; set; }

    protected static UIController? Ui => ServiceController.TryGet<UIController>();

    protected static GameplayController Match => ServiceController.Get<GameplayController>();

    /// <summary>Won, and not opened yet.</summary>
    protected static int WaitingChests =>
        Json.Parse<List<ChestsController.Prize>>(TolvaStorage.GetString("ChestsPending"))?.Count
        ?? 0;

    protected void Start()
    {
        ZandorHalvex.Configuration = new(Configurations);
        GameScenes.LaunchGame();
        for (var i = 0; i < PatienceAtStart && Ui?.CurrentScreen is not HomeScreenView; i++)
            RunFrames();
        if (Ui?.CurrentScreen is not HomeScreenView)
            Assert.Fail($"The game does not start:\n{TakeLoggedErrors().FirstOrDefault()}");
        RunFrames(FramesToSettle);
    }

    /// <summary>The same, while the scene of this number fails.</summary>
    protected void RunUntil(Func<bool> isSo, int failingScene)
    {
        var hasFailed = false;
        Show.SceneBegins += Fail;
        RunUntil(isSo);
        Show.SceneBegins -= Fail;
        Assert.True(hasFailed);

        void Fail()
        {
            if (failingScene-- > 0)
                return;
            Show.SceneBegins -= Fail;
            hasFailed = true;
            throw new InvalidOperationException("This scene fails");
        }
    }

    /// <summary>Gives the player a round piece of this share of the arena.</summary>
    protected static void GiveLand(float share)
    {
        var arena = ServiceController.Get<PlaygroundView>();
        var player = Match.MainPlayer!;
        var radius = MathF.Sqrt(share * arena.Area / MathF.PI);
        player.PlayerZone!.GenerateZoneMesh(
            VectorExtends.GetCirclePoints(player.Position.XY(), radius),
            checkOverflow: false
        );
        player.SetPercent();
    }
}
