using Tolva2.Audio;
using Tolva2.Economy;
using Tolva2.Geometry;
using Tolva2.Scenery;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.World;
using Tolva2.WorldUi;

namespace Tolva2.Boot;

/// <summary>
/// Reads and draws beside the game what it needs first, while its window opens. Whoever needs a thing earlier makes it himself.
/// </summary>
public static class StartupPreloader
{
    static Task _preloading = Task.CompletedTask;

    public static bool IsCompleted => _preloading.IsCompleted;

    public static Task StartPreloading()
    {
        DataFiles.Preload<EconomyData>("economy.json");
        DataFiles.Preload<SkinModel[]>("skins.json");
        DataFiles.Preload<Dictionary<string, SkinOutfitData[]>>("outfits.json");
        DataFiles.Preload<string[]>("nicknames.json");
        return _preloading = Task.WhenAll(
            Task.Run(static () => Fonts.Language),
            Task.Run(static () => SeaView.Waves),
            // What a world consists of is found out when the first one is written.
            Task.Run(static () => Json.SerializeWithReferences(new WorldV3StateModel())),
            Task.Run(static () => AudioManager.LoadSoundsAndTracks()),
            Task.Run(PrepareCountryShapes),
            LocalizationManager.PreloadTranslations(),
            FeatureManager.PreloadConfiguration()
        );
    }

    /// <summary>
    /// The first clipping takes many times as long as others, and the map begins with some. Only one thread may clip at a time: no scene
    /// that does so is there before this is over, and the coasts, which ask for the countries, come last.
    /// </summary>
    static void PrepareCountryShapes()
    {
        var circle = Circles.MakeOutline(Vector2.Zero, radius: 2, spacing: 0.5f);
        TolvaClipper.Intersection(circle, circle);
        _ = CountryShape.All;
        _ = CoastTexture.World;
    }
}
