namespace Tolva2.WorldUi;

/// <summary>Puts the map together.</summary>
public static class WorldMapScene
{
    /// <summary>The services of the map, each with its place in the scene.</summary>
    public static object[] BuildMapAndGetServices()
    {
        var ground = new MapBuilder("World Map");
        var view = ground.RootObject.Add(
            new WorldMapView
            {
                AllCountries = ground.AddCountries(country => new WorldCountryView
                {
                    CountryModel = country,
                }),
                Confetti = ground.Confetti,
                PlayerSkinView = ground.Player,
                PlayerBubbleIndicatorView = ground.PlayerBubble,
                QuestIndicatorView = WorldQuestIndicatorView.Make(ground.MapInput),
            }
        );
        var continents = new SceneObject("Continents", ground.RootObject).Add(
            new WorldContinentMapView([.. ground.AddUnplayableLand()])
        );
        ground.Finish();
        return [ground.Camera, ground.MapInput, view, continents];
    }
}
