using Tolva2.Boot;
using Tolva2.Match;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Tests.Core;
using Tolva2.Ui;

namespace Tolva2.Tests.Boot;

public sealed class FirstLaunchTests : GameTest
{
    static Player? Player => ServiceController.TryGet<GameplayController>()?.MainPlayer;

    [Fact]
    public void The_first_launch_can_start_with_a_match_but_later_launches_show_the_home_screen()
    {
        LoadGameScenes();
        RunUntil(() => Player is { IsStarted: true });
        var place = Player!.Position;

        RunFrames(2 * Second);
        Assert.Equal(place, Player.Position);
        Input.FeedStick(Vector2.UnitX);
        RunFrames(Second);
        Assert.NotEqual(place, Player.Position);

        GameSceneLoader.ReloadGame();
        AssertStaysOnHomeScreen();
        RestartProgram();
        LoadGameScenes();
        AssertStaysOnHomeScreen();
    }

    void AssertStaysOnHomeScreen()
    {
        RunFrames(8 * Second);
        Assert.IsType<HomeScreenView>(ServiceController.Get<UIController>().CurrentScreen);
        Assert.Null(Player);
    }

    void LoadGameScenes()
    {
        var file = Path.Combine(TestFolder, "config.json");
        File.WriteAllText(file, """{ "SkipMainMenuConfig": { "IsEnabled": true } }""");
        ZandorHalvex.Configuration = new(file);
        AnalyticsHelper.StartSession();
        GameScenes.LaunchGame();
    }
}
