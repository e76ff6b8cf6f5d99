using Tolva2.WorldUi;

namespace Tolva2.JourneyUi;

/// <summary>Builds the globe on which the player sees the journey, from the same elements as the flat world map.</summary>
public static class JourneyMapScene
{
    /// <summary>Radius of the globe, in world units. Its equator is as long as the flat map is wide.</summary>
    static readonly float GlobeRadius = WorldSeaView.WorldSize.X / MathF.Tau;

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
        var builder = new MapBuilder("Journey Map", GlobeRadius);
        builder.Camera.Camera.Background = GlobeShading.Sky;
        new SceneObject("Sea", builder.RootObject).Add(
            new GlobeSeaView { Camera = builder.Camera.Camera }
        );
        var countries = builder.AddCountries(place => new JourneyCountryView(place));
        var world = builder.RootObject.Add(new JourneyWrappedWorldView { Camera = builder.Camera });
        foreach (var country in countries)
            world.Add(country.Object, country.Shape.Bounds.Centre);
        foreach (var (_, land) in builder.AddUnplayableLand())
            world.Add(land.Object, land.Shape.Bounds.Centre);
        world.Add(builder.Player.Object, Vector2.Zero);
        foreach (var place in SharkPositions)
        {
            var sea = new SceneObject("Sea", builder.RootObject) { LocalPosition = place.WithZ(0) };
            world.Add(sea, Vector2.Zero);
            builder.MapInput.Add(new JourneySharkView(sea));
        }
        new SceneObject("Light", builder.RootObject).Add(
            new GlobeShading { Camera = builder.Camera.Camera }
        );
        var view = builder.RootObject.Add(
            new JourneyMapView
            {
                Countries = countries,
                Player = builder.Player,
                PlayerBubble = builder.PlayerBubble,
                Confetti = builder.Confetti,
            }
        );
        builder.Finish();
        return [builder.Camera, builder.MapInput, view];
    }
}
