using Tolva2.Audio;
using Tolva2.Economy;
using Tolva2.Geometry;
using Tolva2.Scenery;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.World;
using Tolva2.WorldUi;

namespace Tolva2.Boot;

/// <summary>Loads and draws what the game needs first, on background threads while the window opens.</summary>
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
            // The first serialisation is slow, because it must inspect the classes. Do it now, not at the first save.
            Task.Run(static () => Json.SerializeWithReferences(new WorldV3StateModel())),
            Task.Run(static () => AudioManager.LoadSoundsAndTracks()),
            Task.Run(PrepareCountryShapes),
            LocalizationManager.PreloadTranslations(),
            FeatureManager.PreloadConfiguration()
        );
    }

    /// <summary>
    /// Prepares the shapes of all countries. This includes a first call of the clipper, which is slow. The clipper is not
    /// thread-safe, but no scene uses it before preloading is completed.
    /// </summary>
    static void PrepareCountryShapes()
    {
        var circle = Circles.MakeOutline(Vector2.Zero, radius: 2, spacing: 0.5f);
        TolvaClipper.Intersection(circle, circle);
        _ = CountryShape.All;
        _ = WorldSeaView.Coasts;
    }
}
