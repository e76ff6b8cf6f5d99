namespace Tolva2.WorldUi;

/// <summary>Puts the map together.</summary>
public static class WorldMapScene
{
    /// <summary>The services of the map, each with its place in the scene.</summary>
    public static object[] Build()
    {
        var ground = new MapGround("World Map");
        var view = ground.Map.Add(
            new WorldMapView
            {
                AllCountries = ground.AddCountries(country => new WorldCountryView
                {
                    CountryModel = country,
                }),
                Confetti = ground.Confetti,
                PlayerSkinView = ground.Player,
                PlayerBubbleIndicatorView = ground.Bubble,
                QuestIndicatorView = WorldQuestIndicatorView.Make(ground.Hand),
            }
        );
        var continents = new SceneObject("Continents", ground.Map).Add(
            new WorldContinentMapView([.. ground.AddOtherLand()])
        );
        ground.Finish();
        return [ground.Camera, ground.Hand, view, continents];
    }
}
