namespace Tolva2.WorldUi;

/// <summary>
/// Draws the map into a picture that nobody sees, some countries a frame, so that all of it is on the graphics card when the player
/// first opens it.
/// </summary>
static class MapWarmUp
{
    const int CountriesPerFrame = 6;
    const int PictureSize = 32;

    /// <summary>Nothing else lies there.</summary>
    const int Layer = 29;

    /// <summary>From here every country is in view.</summary>
    const float Height = 3000;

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
        stage.Position = CountryShape.World.Centre.WithZ(-Height);
        var sea = new SceneObject("Sea") { Layer = Layer };
        sea.Add(new WorldSeaView { Camera = camera });
        yield return Wait.NextFrame;
        yield return Wait.NextFrame;
        sea.Destroy();
        foreach (var some in CountryShape.All.Chunk(CountriesPerFrame))
        {
            var countries = new SceneObject("Countries") { Layer = Layer };
            foreach (var shape in some)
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
