using Tolva2.WorldUi;

namespace Tolva2.JourneyUi;

/// <summary>Puts the globe together: the same land, water and hand as on the flat map, around a ball under a sky.</summary>
public static class JourneyMapScene
{
    /// <summary>The way around the ball is as long as that around the world.</summary>
    static readonly float Radius = WorldSeaView.WorldSize.X / MathF.Tau;

    /// <summary>Where sharks swim.</summary>
    static readonly Vector2[] Seas =
    [
        new(-190, 150),
        new(-150, -90),
        new(-560, -20),
        new(330, -70),
        new(690, 70),
        new(60, 560),
    ];

    /// <summary>The services of the map, each with its place in the scene.</summary>
    public static object[] Build()
    {
        var ground = new MapGround("Journey Map", Radius);
        var countries = ground.AddCountries(country => new JourneyCountryView
        {
            CountryModel = country,
            Camera = ground.Camera.Camera,
        });
        var world = ground.Map.Add(new JourneyWrappedWorldView { Camera = ground.Camera });
        foreach (var country in countries)
            world.Add(country.Object, country.Shape.Bounds.Centre);
        foreach (var (_, land) in ground.AddOtherLand())
            world.Add(land.Object, land.Shape.Bounds.Centre);
        world.Add(ground.Player.Object, Vector2.Zero);
        foreach (var place in Seas)
        {
            var sea = new SceneObject("Sea", ground.Map) { LocalPosition = place.WithZ(0) };
            world.Add(sea, Vector2.Zero);
            JourneySharkView.Make(ground.Hand, sea);
        }
        new SceneObject("Air", ground.Map).Add(new GlobeAir { Camera = ground.Camera.Camera });
        new SceneObject("Light", ground.Map).Add(new GlobeLight { Camera = ground.Camera.Camera });
        var view = ground.Map.Add(
            new JourneyMapView
            {
                Countries = countries,
                Player = ground.Player,
                Bubble = ground.Bubble,
                Confetti = ground.Confetti,
            }
        );
        ground.Finish();
        SkyView.Add(ground.Map, ground.Camera.Camera);
        return [ground.Camera, ground.Hand, view];
    }
}
