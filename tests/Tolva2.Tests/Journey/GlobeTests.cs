using SkiaSharp;
using Tolva2.Journey;
using Tolva2.JourneyUi;
using Tolva2.Profiles;
using Tolva2.Skins;
using Tolva2.Tests.Core;
using Tolva2.Tests.Engine;
using Tolva2.WorldUi;

namespace Tolva2.Tests.Journey;

[Trait(Program.Length, Program.Long)]
public sealed class GlobeTests : GameTest
{
    static WorldCameraController Camera => ServiceController.Get<WorldCameraController>();

    [Theory]
    [InlineData(-40, 200, "no")] // far in the north, where the globe curves away
    [InlineData(-40, 200, "eg")]
    [InlineData(900, 250, "us")] // across the Pacific, where a flat map would end
    [InlineData(-920, 100, "jp")]
    public void A_tap_on_the_globe_selects_the_country_that_is_drawn_under_the_pointer(
        float cameraX,
        float cameraY,
        string country
    )
    {
        Open("fr");
        MapTap? tap = null;
        ServiceController.Get<WorldMapInputController>().Click += tapped => tap = tapped;
        Camera.SetLookAt(new Vector2(cameraX, cameraY), WorldCameraZoomLevels.Far);
        RunFrames(2);
        var seen = Camera.Camera.WorldToCanvas(View(country).GetCenterPosition().WithZ(0));

        TapAt(seen);

        Assert.Equal(country, tap?.Country?.CountryModel.Code);
    }

    [Fact]
    public void The_globe_looks_the_same_after_the_camera_has_gone_once_around_it()
    {
        if (!TestWindow.TryOpen(360, 640))
        {
            Assert.Skip("There is no screen to open a window on");
            return;
        }
        Open("us");
        for (var i = 0; i < 30; i++)
            GameWindow.RunFrame(FrameSeconds);
        Clock.PauseUntilReleased(this);
        var start = TestWindow.TakeScreenshot();

        foreach (var way in (Vector2[])[new(1536, 0), new(-1536, 0), new(0, 1024)])
        {
            Camera.Position += way.WithZ(0);
            GameWindow.RunFrame(FrameSeconds);
            var end = TestWindow.TakeScreenshot();
            Assert.True(start.Pixels.Distinct().Count() > 100);
            // Positions are less precise far from the start, so a few pixels may differ.
            Assert.InRange(CountDifferentPixels(start, end), 0, start.Pixels.Length / 2000);
        }
        GameWindow.Close();
    }

    [Fact]
    public void A_half_filled_country_stays_half_filled_if_the_map_opens_on_the_far_side_of_the_globe()
    {
        if (!TestWindow.TryOpen(360, 640))
        {
            Assert.Skip("There is no screen to open a window on");
            return;
        }
        Open("us");
        Camera.Position += new Vector3(900, 0, 0);
        GameWindow.RunFrame(FrameSeconds);
        Show("us");
        Camera.SetLookAt(View("us"));
        GameWindow.RunFrame(FrameSeconds);
        var picture = TestWindow.TakeScreenshot();
        GameWindow.Close();

        Assert.InRange(picture.GetPixel(100, 330).Red, 0, 99);
        Assert.InRange(picture.GetPixel(260, 330).Red, 200, 255);
    }

    static int CountDifferentPixels(SKBitmap one, SKBitmap other) =>
        one
            .Pixels.Zip(other.Pixels)
            .Count(pixel => Math.Abs(pixel.First.Green - pixel.Second.Green) > 4);

    static JourneyCountryView View(string code) =>
        ServiceController
            .Get<JourneyMapView>()
            .Countries.Single(country => country.CountryModel.Code == code);

    void Open(string currentCountryCode)
    {
        StartServices(new ProfileController(), new SkinController());
        StartServices(ServiceControllerIds.SceneJourney, JourneyMapScene.BuildMapAndGetServices());
        ServiceController.Get<JourneyMapView>().SetEnabled(true);
        Show(currentCountryCode);
        RunFrames(2);
    }

    static void Show(string currentCountryCode) =>
        ServiceController
            .Get<JourneyMapView>()
            .ShowCountries(
                new()
                {
                    CurrentCountry = View(currentCountryCode).CountryModel,
                    CurrentProgress = 0.5f,
                    CountryOwners = new Dictionary<string, JourneyOwnerModel>
                    {
                        ["ca"] = new(JourneyOwnerTypes.Player),
                    },
                }
            );
}
