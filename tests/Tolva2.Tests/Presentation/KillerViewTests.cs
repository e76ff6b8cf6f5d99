using Tolva2.ArenaItems;
using Tolva2.Geometry;
using Tolva2.Match;
using Tolva2.Ui;

namespace Tolva2.Tests.Presentation;

public sealed class KillerViewTests : RunningMatchTest
{
    [Theory]
    [InlineData(5, false)]
    [InlineData(300, true)]
    public void A_picture_of_the_killer_points_to_the_place_where_the_trail_was_cut_if_it_is_off_screen(
        float distance,
        bool isShown
    )
    {
        Bot.Position = Local.Position + new Vector3(distance, 0, 0);

        Local.Hit(Bot);
        RunFrames(Second / 2);

        var pointer = Ui!
            .CurrentScreen!.Object.GetAll<Element>()
            .SingleOrDefault(element =>
                element is { Object: { Name: "PointerToCut", IsActiveInHierarchy: true } }
            );
        Assert.Equal(isShown, pointer is not null);
        Assert.True(
            pointer is null || pointer.AnchoredPosition is { X: > 300, Y: > -100 and < 100 }
        );
    }

    public enum Attack
    {
        RunOverTrail,
        CloseLoopOverTrail,
        CloseLoopAroundPlayer,
        TakeLandBelowPlayer,
    }

    [Theory]
    [InlineData(Attack.RunOverTrail, "cut your trail")]
    [InlineData(Attack.CloseLoopOverTrail, "painted over your trail")]
    [InlineData(Attack.CloseLoopAroundPlayer, "closed a loop around you")]
    [InlineData(Attack.TakeLandBelowPlayer, "closed a loop around you")]
    public void The_text_about_a_death_tells_a_cut_trail_from_land_that_covers_the_trail_or_the_player(
        Attack attack,
        string text
    )
    {
        // The text must not tell of an earlier death.
        DieOfCoveredTrail();
        Local.Respawn();
        RunFrames();
        var place = Local.Position.XY();

        if (attack == Attack.RunOverTrail)
        {
            Local.Trail.Add(place, Vector2.UnitY);
            Local.Hit(Bot);
        }
        else if (attack == Attack.CloseLoopOverTrail)
            DieOfCoveredTrail();
        else if (attack == Attack.CloseLoopAroundPlayer)
            Bot.PlayerZone!.CheckPlayersToKillInArea(Circles.MakeOutline(place, 1), Bot);
        else
            Bot.CutZones(Circles.MakeOutline(place + new Vector2(20, 0), 21));

        Assert.True(Local.IsDead);
        Assert.Equal($"{Bot.PlayerName} {text}", RevivePopupPlayerView.Describe(Bot, Local));
    }

    [Fact]
    public void The_text_about_a_death_stays_the_same_if_the_killer_takes_land_from_the_dead_player()
    {
        Local.Trail.Add(Local.Position.XY(), Vector2.UnitY);
        Local.Hit(Bot);

        Bot.CutZones(Circles.MakeOutline(Local.Position.XY() + new Vector2(20, 0), 21));

        Assert.Equal(
            $"{Bot.PlayerName} cut your trail",
            RevivePopupPlayerView.Describe(Bot, Local)
        );
    }

    [Fact]
    public void No_picture_points_to_a_distant_killer_whose_new_land_covers_the_trail_on_the_screen()
    {
        Bot.Position = Local.Position + new Vector3(300, 0, 0);

        DieOfCoveredTrail();
        RunFrames(Second / 2);

        Assert.Null(UserInterface.Find("PointerToCut"));
    }

    [Fact]
    public void A_burst_marks_where_new_land_of_the_killer_covers_the_trail_and_a_ring_marks_the_killer()
    {
        var cut = DieOfCoveredTrail();
        RunFrames(2);

        Assert.Equal(DeathReason.hit_trail, Local.DeathReason);
        var marks = Scenes
            .FindComponents<ParticleEmitter>()
            .FindAll(emitter =>
                emitter.Count > 0 && emitter.RandomStartColours?.Evaluate(0) == Palette.Danger
            );
        Assert.Contains(marks, mark => Vector2.Distance(mark.Position.XY(), cut) < 1);
        Assert.Contains(marks, mark => mark.Position == Bot.Position);
    }

    /// <summary>Lets new land of the bot cover the player's trail. Returns where.</summary>
    Vector2 DieOfCoveredTrail()
    {
        var cut = Local.Position.XY() + new Vector2(6, 0);
        Local.Trail.Add(cut, Vector2.UnitY);
        Bot.PlayerZone!.CheckPlayersToKillInArea(Circles.MakeOutline(cut, 1), Bot);
        return cut;
    }
}
