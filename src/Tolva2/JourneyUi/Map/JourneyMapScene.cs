using Tolva2.WorldUi;

namespace Tolva2.JourneyUi;

/// <summary>Builds the globe on which the player sees the journey, from the same elements as the flat world map.</summary>
public static class JourneyMapScene
{
    /// <summary>Radius of the globe, in world units. Its equator is as long as the flat map is wide.</summary>
    static readonly float Radius = WorldSeaView.WorldSize.X / MathF.Tau;

    static readonly Vector2[] SharkPositions =
    [
        new(-190, 150),
        new(-150, -90),
        new(-560, -20),
        new(330, -70),
        new(690, 70),
        new(60, 560),
    ];

    /// <summary>Builds the map, and returns those of its components that are services.</summary>
    public static object[] BuildMapAndGetServices()
    {
        var ground = new MapBuilder("Journey Map", Radius);
        var countries = ground.AddCountries(country => new JourneyCountryView
        {
            CountryModel = country,
            Camera = ground.Camera.Camera,
        });
        var world = ground.RootObject.Add(new JourneyWrappedWorldView { Camera = ground.Camera });
        foreach (var country in countries)
            world.Add(country.Object, country.Shape.Bounds.Centre);
        foreach (var (_, land) in ground.AddUnplayableLand())
            world.Add(land.Object, land.Shape.Bounds.Centre);
        world.Add(ground.Player.Object, Vector2.Zero);
        foreach (var place in SharkPositions)
        {
            var sea = new SceneObject("Sea", ground.RootObject) { LocalPosition = place.WithZ(0) };
            world.Add(sea, Vector2.Zero);
            JourneySharkView.Make(ground.MapInput, sea);
        }
        new SceneObject("Air", ground.RootObject).Add(
            new GlobeAtmosphere { Camera = ground.Camera.Camera }
        );
        new SceneObject("Light", ground.RootObject).Add(
            new GlobeShading { Camera = ground.Camera.Camera }
        );
        var view = ground.RootObject.Add(
            new JourneyMapView
            {
                Countries = countries,
                Player = ground.Player,
                PlayerBubble = ground.PlayerBubble,
                Confetti = ground.Confetti,
            }
        );
        ground.Finish();
        SkyView.Add(ground.RootObject, ground.Camera.Camera);
        return [ground.Camera, ground.MapInput, view];
    }
}
