namespace Tolva2.WorldUi;

/// <summary>Builds the flat world map.</summary>
public static class WorldMapScene
{
    /// <summary>Space that markers at the edge of the screen leave free for balances, cards and the nav bar.</summary>
    static readonly Insets MarkerMargin = new(24, 370, 24, 510);

    public static object[] BuildMapAndGetServices()
    {
        var builder = new MapBuilder("World Map");
        new SceneObject("Sea", builder.RootObject).Add(
            new WorldSeaView { Camera = builder.Camera.Camera }
        );
        builder.PlayerBubble.ScreenMargin = MarkerMargin;
        var view = builder.RootObject.Add(
            new WorldMapView
            {
                AllCountries = builder.AddCountries(place => new WorldCountryView(place)),
                Confetti = builder.Confetti,
                PlayerSkinView = builder.Player,
                PlayerBubbleIndicatorView = builder.PlayerBubble,
                QuestIndicatorView = builder.MapInput.Add(
                    new WorldQuestIndicatorView { ScreenMargin = MarkerMargin }
                ),
            }
        );
        var continents = new SceneObject("Continents", builder.RootObject).Add(
            new WorldContinentMapView(builder.AddUnplayableLand())
        );
        builder.Finish();
        return [builder.Camera, builder.MapInput, view, continents];
    }
}
