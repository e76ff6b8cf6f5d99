using Tolva2.Geometry;
using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Tests.Match;

namespace Tolva2.Tests.Presentation;

public sealed class LandPlantsTests : PlayerAndBotTest
{
    const float LandRadius = 20;

    /// <summary>Distance from the place of a house to the lower corners of its picture, in world units.</summary>
    const float HouseRadius = 1.1f;

    readonly Visual _view;
    readonly List<LandPlanItem> _plan;
    readonly DrawList _list = new();

    /// <summary>Place of a house in a village on the player's land.</summary>
    readonly Vector2 _house;

    public LandPlantsTests()
    {
        Local.SetInvincible(true);
        Bot.SetInvincible(true);
        var view = Scenes.FindComponents<LandPlantsView>().Single(view => !view.IsForRivals);
        _view = view;
        var arena = ServiceController.Get<PlaygroundView>();
        var style = LandStyle.GetFor(arena.Country, arena.GroundColours);
        _plan = new LandPlan(style).Make(arena.Bounds, view.Ground.RiverCourses);
        var towns = _plan
            .Where(item =>
                item.Picture == style.Buildings.Church || item.Picture == style.Buildings.Tower
            )
            .ToLookup(item => item.GroupMiddle);
        _house = _plan
            .First(item =>
                item.Picture == style.Buildings.House && !towns.Contains(item.GroupMiddle)
            )
            .Place;
        Local.PlayerZone!.GenerateZoneMesh(Circles.MakeOutline(_house, LandRadius));
        PlaceAt(Local, _house + new Vector2(8, 0));
        PlaceAt(Bot, _house + new Vector2(8, 4));
        RunFrames(2 * Second);
    }

    [Fact]
    public void A_house_on_the_players_land_fades_when_a_bot_stands_in_front_of_it()
    {
        // Nothing but the village has room on this land.
        Local.PlayerZone!.GenerateZoneMesh(Circles.MakeOutline(_house, 4));
        RunFrames(2 * Second);
        var contrast = MeasureContrastOfHouse();
        Assert.InRange(contrast, 0.2f, 1);

        PlaceAt(Bot, _house);
        RunFrames();

        Assert.InRange(MeasureContrastOfHouse(), 0, 0.65f * contrast);
    }

    [Fact]
    public void Drawing_towns_and_woods_on_the_players_land_allocates_no_memory()
    {
        for (var i = 0; i < 5; i++)
            DrawPlants();

        var before = GC.GetAllocatedBytesForCurrentThread();
        DrawPlants();

        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    /// <summary>Returns how much the walls of the house differ from the land in blue, from 0 to 1.</summary>
    float MeasureContrastOfHouse()
    {
        DrawPlants();
        var land = Local.PlayerZone!.LandView.Tint;
        var contrast = 0f;
        foreach (var vertex in _list.Vertices)
            if (Vector2.Distance(vertex.Position.XY(), _house) < HouseRadius)
                contrast = MathF.Max(
                    contrast,
                    MathF.Abs((vertex.Rgba >> 8 & 0xFF) / 255f - land.B)
                );
        return contrast;
    }

    void DrawPlants()
    {
        _list.Clear();
        _view.Draw(_list);
    }
}
