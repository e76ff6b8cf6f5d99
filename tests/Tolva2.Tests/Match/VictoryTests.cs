using Tolva2.ArenaItems;
using Tolva2.LevelEnd;
using Tolva2.Match;
using Tolva2.Tests.Screens;
using Tolva2.World;

namespace Tolva2.Tests.Match;

public sealed class VictoryTests : FullGameTest
{
    [Fact]
    public void Pickups_disappear_from_the_arena_when_the_player_wins()
    {
        var things = ServiceController.Get<SpawnManager>();
        things.RegisterSpawnee(new("key", KeyCollectable.Template) { CountPerLevel = 2 });
        Match.Play();
        Match.MainPlayer!.SetInvincible(true);
        RunFrames(2 * Second);
        Assert.Equal(2, things.SpawnedObjects.Count);

        Match.MainPlayer.PlayerZone!.GenerateZoneMesh(
            ServiceController.Get<PlaygroundView>().Points,
            checkOverflow: false
        );
        Match.MainPlayer.SetPercent();
        RunFrames(Second);

        Assert.True(Match.IsInGame);
        Assert.Empty(things.SpawnedObjects);
    }

    [Fact]
    public void A_victory_screen_missed_because_of_a_crash_is_shown_before_the_next_match()
    {
        TolvaStorage.SetInt("Match.Victory", 0);

        Match.Play();

        Assert.Equal(1, WorldDataModel.Instance.TotalCountriesConqueredCount);
        Assert.IsType<LevelEndScreenView>(Ui!.CurrentScreen);
        Assert.False(Match.IsInGame);
    }
}
