namespace Tolva2.WorldUi;

/// <summary>Builds the flat world map.</summary>
public static class WorldMapScene
{
    public static object[] BuildMapAndGetServices()
    {
        var builder = new MapBuilder("World Map");
        var currentName = builder.MapInput.Add(new CurrentCountryNameView());
        var view = builder.RootObject.Add(
            new WorldMapView
            {
                AllCountries = builder.AddCountries(place => new WorldCountryView(
                    place,
                    builder.Camera.Camera,
                    currentName
                )),
                Confetti = builder.Confetti,
                Haze = new SceneObject("Haze", builder.RootObject).Add(
                    new MapHaze(builder.Camera.Camera)
                ),
                PlayerSkinView = builder.Player,
                ConquestFlag = builder.Player.AddFlagToMap(builder.RootObject),
                PlayerBubbleIndicatorView = builder.PlayerBubble,
                CurrentCountryName = currentName,
                QuestIndicatorView = builder.MapInput.Add(
                    new WorldQuestIndicatorView { PinToAvoid = currentName }
                ),
            }
        );
        builder.Camera.FindCentreOfLand = view.FindCentreOfLand;
        var continents = new SceneObject("Continents", builder.RootObject).Add(
            new WorldContinentMapView([.. builder.AddUnplayableLand()], builder.MapInput)
        );
        builder.Finish();
        return [builder.Camera, builder.MapInput, view, continents];
    }
}
