using Tolva2.ArenaItems;
using Tolva2.LevelEnd;
using Tolva2.Match;
using Tolva2.Tests.Screens;
using Tolva2.World;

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

    [Fact]
    public void Who_plays_on_at_once_sees_first_what_a_victory_brought_before_the_game_was_killed()
    {
        TolvaStorage.SetInt("Match.Victory", 0);

        Match.Play();

        Assert.Equal(1, WorldDataModel.Instance.TotalCountriesConqueredCount);
        Assert.IsType<LevelEndScreenView>(Ui!.CurrentScreen);
        Assert.False(Match.IsInGame);
    }
}
