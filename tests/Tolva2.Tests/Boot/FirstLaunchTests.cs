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
    public void It_can_begin_with_a_match_that_waits_for_the_player_and_the_next_begins_at_home()
    {
        Begin();
        RunUntil(() => Player is { IsStarted: true });
        var place = Player!.Position;

        Run(2 * Second);
        Assert.Equal(place, Player.Position);
        Input.FeedStick(Vector2.UnitX);
        Run(Second);
        Assert.NotEqual(place, Player.Position);

        GameSceneLoader.ReloadGame();
        AssertStaysAtHome();
        Relaunch();
        Begin();
        AssertStaysAtHome();
    }

    void AssertStaysAtHome()
    {
        Run(8 * Second);
        Assert.IsType<HomeScreenView>(ServiceController.Get<UIController>().CurrentScreen);
        Assert.Null(Player);
    }

    void Begin()
    {
        var file = Path.Combine(Folder, "config.json");
        File.WriteAllText(file, """{ "SkipMainMenuConfig": { "IsEnabled": true } }""");
        ZandorHalvex.Configuration = new(file);
        AnalyticsHelper.StartSession();
        GameScenes.LaunchGame();
    }
}
