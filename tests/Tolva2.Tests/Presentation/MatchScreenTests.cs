using Tolva2.ArenaItems;
using Tolva2.Boot;
using Tolva2.Presentation;

namespace Tolva2.Tests.Presentation;

public sealed class MatchScreenTests : RunningMatchTest
{
    [Fact]
    public void The_map_changes_its_side_at_once_and_the_power_up_makes_room()
    {
        var (map, powerUp) = (Find<GameplayMinimapView>(), Find<ActivePowerUpView>());
        Assert.True(map.CanvasCentre.X < powerUp.CanvasCentre.X);

        ServiceController.Get<SettingsController>()!.SetMinimapPosition(onRight: true);

        Assert.True(map.CanvasCentre.X > powerUp.CanvasCentre.X);
    }

    static T Find<T>()
        where T : Element => Assert.Single(Scenes.FindAll<T>());
}
