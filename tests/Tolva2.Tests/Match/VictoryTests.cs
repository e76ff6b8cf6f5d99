using Tolva2.ArenaItems;
using Tolva2.Match;
using Tolva2.Tests.Screens;

namespace Tolva2.Tests.Match;

public sealed class VictoryTests : MenuTest
{
    [Fact]
    public void Nothing_lies_in_the_arena_while_a_victory_is_celebrated()
    {
        var things = ServiceController.Get<SpawnManager>();
        things.RegisterSpawnee(new("key", KeyCollectable.Template) { CountPerLevel = 2 });
        Match.Play();
        Match.MainPlayer!.SetInvincible(true);
        Run(2 * Second);
        Assert.Equal(2, things.SpawnedObjects.Count);

        Match.MainPlayer.PlayerZone!.GenerateZoneMesh(
            ServiceController.Get<PlaygroundView>().Points,
            checkOverflow: false
        );
        Match.MainPlayer.SetPercent();
        Run(Second);

        Assert.True(Match.IsInGame);
        Assert.Empty(things.SpawnedObjects);
    }
}
