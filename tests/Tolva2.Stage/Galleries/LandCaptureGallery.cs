using Tolva2.Geometry;
using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Scenery;

namespace Tolva2.Stage;

/// <summary>Scene "LandCaptures": six trails that have returned to their land, and capture their loops after a second.</summary>
static class LandCaptureGallery
{
    const float Size = 11;
    const int Columns = 2;

    /// <summary>Land and trail of each example, as SVG paths in a square of 10 by 10 units.</summary>
    static readonly (string Colour, string Land, string Trail)[] Fields =
    [
        ("#3D7BFF", "M 1 1 h 4 v 8 h -4", "M 5 3 c 7 -3 7 7 0 5"),
        ("#FF5B6E", "M 5 1 h 4 v 8 h -4", "M 5 8 c -7 1 -6 -9 0 -5"),
        ("#22C08A", "M 3 3 h 4 v 4 h -4", "M 7 5 c 3 0 3 4 -2 4 c -6 0 -6 -8 0 -8 c 4 0 4 3 2 3.5"),
        ("#FFB020", "M 1 1 h 8 v 8 h -2.5 v -5 h -3 v 5 h -2.5", "M 3.5 8 c 1 1 2 1 3 0"),
        (
            "#A65BFF",
            "M 1 1 h 3 v 8 h -3",
            "M 4 3 c 3 0 6 3 5 5 c -1 1 -3 0 -2 -2 c 1 -3 -1 -3 -3 -1"
        ),
        ("#19B5D8", "M 1 1 h 3 v 8 h -3", "M 4.4 4.9 c 6 -6 6 6 0 0.2"),
    ];

    public static void Register() => Scenes.Register("LandCaptures", BuildScene);

    static void BuildScene()
    {
        var camera = new SceneObject("Camera") { LocalPosition = new(0, 0, -20) };
        camera.Add(new Camera { Size = 20.01f });
        var ground = new SceneObject("Ground").Add(new GroundView { RenderQueue = -5 });
        ground.SetOutline([new(-13, -20), new(13, -20), new(13, 20), new(-13, 20)]);
        new SceneObject("Services").Add(
            new SceneServiceController
            {
                Id = ServiceControllerIds.SceneSuperGoal,
                AutoInitialize = true,
                SceneServices = [new SceneObject("Characters").Add<ZoneManager>()],
            }
        );
        for (var i = 0; i < Fields.Length; i++)
            ShowCapture(i, Fields[i]);
    }

    static void ShowCapture(int index, (string Colour, string Land, string Trail) field)
    {
        var corner = new Vector2(index % Columns - 1, 0.5f - index / Columns) * Size;
        var owner = new SceneObject($"Owner {index}") { IsActive = false }.Add<Player>();
        var land = new SceneObject($"Land {index}").Add(
            new Zone { OwnerID = index, Color = field.Colour }
        );
        var outline = Points(field.Land);
        land.GenerateZoneMesh(TolvaClipper.Union(outline, outline));
        var trail = Points(field.Trail);
        var trailView = new SceneObject($"Trail {index}").Add(
            new TrailView { Tint = field.Colour, RenderQueue = 1 }
        );
        trailView.SetLine(trail, trail[^1]);
        owner.Position = trail[^1].WithZ(0);
        DelayedCall.After(1, CaptureLoop, owner: land);

        void CaptureLoop()
        {
            trailView.SetLine([], default);
            land.DrawZone(trail, owner);
        }

        Vector2[] Points(string path) =>
            [.. SvgPath.ParseToPoints(path, 12).Select(point => corner + point)];
    }
}
