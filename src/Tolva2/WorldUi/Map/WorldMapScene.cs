namespace Tolva2.WorldUi;

/// <summary>Builds the flat world map.</summary>
public static class WorldMapScene
{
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
