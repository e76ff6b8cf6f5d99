namespace Tolva2.WorldUi;

/// <summary>
/// Loads the sea and all countries into video memory before the player first opens the map, a few countries per frame. To do so,
/// it draws them into a tiny picture that is never shown.
/// </summary>
static class MapWarmUp
{
    const int CountriesPerFrame = 6;
    const int PictureSize = 32;

    /// <summary>Layer that nothing else uses, so that the camera draws only the objects created here.</summary>
    const int Layer = 29;

    /// <summary>Camera height at which every country is in view, in world units.</summary>
    const float Height = 3000;

    /// <summary>Place of everything created here, out of view of a match that begins meanwhile.</summary>
    static readonly Vector3 FarFromArena = new(100_000, 0, 0);

    public static IEnumerator<Wait> Play()
    {
        var stage = new SceneObject("Map rehearsal") { Layer = Layer };
        var camera = stage.Add(
            new Camera
            {
                FieldOfViewDegrees = WorldCameraController.FieldOfView,
                VisibleLayerMask = 1u << Layer,
                FarClipDistance = 2 * Height,
                Target = new(PictureSize, PictureSize),
            }
        );
        stage.Position = CountryShape.World.Centre.WithZ(-Height) + FarFromArena;
        var sea = new SceneObject("Sea") { Layer = Layer };
        sea.Add(new WorldSeaView { Camera = camera });
        yield return Wait.NextFrame;
        yield return Wait.NextFrame;
        sea.Destroy();
        foreach (var countryShapes in CountryShape.All.Chunk(CountriesPerFrame))
        {
            var countries = new SceneObject("Countries") { Layer = Layer, Position = FarFromArena };
            foreach (var shape in countryShapes)
            {
                countries.Add(CountrySurface.MakeSide(shape));
                countries.Add(CountrySurface.MakeTop(shape));
            }
            yield return Wait.NextFrame;
            yield return Wait.NextFrame;
            countries.Destroy();
        }
        stage.Destroy();
    }
}
