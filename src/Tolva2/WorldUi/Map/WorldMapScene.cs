namespace Tolva2.WorldUi;

/// <summary>Builds the flat world map.</summary>
public static class WorldMapScene
{
    public static object[] BuildMapAndGetServices()
    {
        var builder = new MapBuilder("World Map");
        var view = builder.RootObject.Add(
            new WorldMapView
            {
                AllCountries = builder.AddCountries(place => new WorldCountryView(
                    place,
                    builder.Camera.Camera
                )),
                Confetti = builder.Confetti,
                Haze = new SceneObject("Haze", builder.RootObject).Add(
                    new MapHaze(builder.Camera.Camera)
                ),
                PlayerSkinView = builder.Player,
                ConquestFlag = builder.Player.AddFlagToMap(builder.RootObject),
                PlayerBubbleIndicatorView = builder.PlayerBubble,
                QuestIndicatorView = builder.MapInput.Add(new WorldQuestIndicatorView()),
            }
        );
        var continents = new SceneObject("Continents", builder.RootObject).Add(
            new WorldContinentMapView([.. builder.AddUnplayableLand()])
        );
        builder.Finish();
        return [builder.Camera, builder.MapInput, view, continents];
    }
}
