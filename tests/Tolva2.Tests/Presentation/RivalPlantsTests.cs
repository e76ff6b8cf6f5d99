using Tolva2.Geometry;
using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Tests.Match;

namespace Tolva2.Tests.Presentation;

public sealed class RivalPlantsTests : PlayerAndBotTest
{
    const float LandRadius = 30;

    readonly Visual _view;
    readonly DrawList _list = new();

    public RivalPlantsTests()
    {
        Local.SetInvincible(true);
        _view = Scenes.FindComponents<LandPlantsView>().Single(view => view.IsForRivals);
    }

    [Fact]
    public void Trees_and_houses_of_rivals_stand_on_the_land_of_a_bot_but_not_on_that_of_the_player()
    {
        GiveLandInView(Bot);
        Assert.NotEqual(0, CountDrawnIndices());

        GiveLandInView(Local);
        Assert.Equal(0, CountDrawnIndices());
    }

    [Fact]
    public void Drawing_trees_and_houses_of_rivals_allocates_no_memory()
    {
        GiveLandInView(Bot);
        for (var i = 0; i < 5; i++)
            CountDrawnIndices();

        var before = GC.GetAllocatedBytesForCurrentThread();
        CountDrawnIndices();

        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    /// <summary>Gives all land around the player to one character, and none to the other.</summary>
    void GiveLandInView(Player owner)
    {
        var other = owner == Bot ? Local : Bot;
        other.PlayerZone!.GenerateZoneMesh(Circles.MakeOutline(new(999, 999), 1));
        owner.PlayerZone!.GenerateZoneMesh(Circles.MakeOutline(Local.Position.XY(), LandRadius));
        RunFrames(Second);
    }

    int CountDrawnIndices()
    {
        _list.Clear();
        _view.Draw(_list);
        return _list.Indices.Length;
    }
}
