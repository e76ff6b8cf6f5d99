using Tolva2.Presentation;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.Stage;

/// <summary>Some countries under the hand: drag, wheel and keys move them, a tap puts the mark there, pins can be pressed.</summary>
static class MapGallery
{
    const float Tilt = 0.3f;
    const float Height = 160;

    public static void Register() => Scenes.Register("Map", Build);

    static void Build()
    {
        var middle = CountryOf("de").Position;
        var below = new Vector2(0, Height * MathF.Tan(Tilt));
        var camera = new SceneObject("Camera")
        {
            LocalPosition = (middle - below).WithZ(-Height),
            LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, -Tilt),
        }.Add(new Camera { FieldOfView = 40 });
        new SceneObject("Sea").Add(new SeaView { Camera = camera });
        foreach (var country in WorldAssets.Countries)
        foreach (var island in country.OutlineIslands)
            new SceneObject(country.Name).Add(new GroundView()).SetRing(island);
        var canvas = Interface.AddCanvas("Canvas");
        var map = Element.New<MapHand>("Map", canvas.Object);
        (map.Camera, map.Heights, map.Limits) = (camera, (60, 400), Bounds.Around(middle, 200));
        AddPins(new(), map);
        StateReport.Add("map", () => new { camera.Position, map.CameraHeight });
    }

    static void AddPins(Kit kit, MapHand map)
    {
        foreach (var code in new[] { "gb", "pl", "pt", "tr" })
        {
            var country = CountryOf(code);
            var pin = Pin(kit, map, country.Name, kit.Text("?", Lettering.Strong));
            pin.Spot = country.Position.WithZ(0);
            pin.ScaleAtHeight = height => Math.Clamp(Height / height, 0.5f, 1.3f);
            pin.Click += () => pin.SetVisible(false);
        }
        var mark = Pin(kit, map, "Mark", kit.Icon(Icons.Cube(Palette.You), 70));
        mark.Sight = PinSight.Anywhere;
        mark.Margin = 40;
        mark.Spot = CountryOf("fr").Position.WithZ(0);
        map.Tapped += place => mark.Spot = place.WithZ(0);
    }

    static WorldV3CountryModel CountryOf(string code) =>
        WorldAssets.Countries.First(country => country.Code == code);

    static WorldPin Pin(Kit kit, MapHand map, string name, Element face)
    {
        var pin = Element.New<WorldPin>(name, map.Object);
        pin.SetSize(new(120));
        pin.Pivot = new(0.5f, -0.3f);
        pin.Add(pin.Needle = Element.New<Element>("Needle"));
        pin.Needle.Add(kit.Icon(Needle, 60).On(new(0.5f), 0, 74));
        pin.Add(kit.Icon(Surface, 120));
        pin.Add(face);
        pin.Object.Add(new UIButtonView { IsScaled = false });
        return pin;
    }

    static Picture Needle =>
        Picture.Of("Pin Needle", 100, 100, drawing =>
            drawing.Fill(Shape.Polygon(new(50, 0), new(90, 100), new(10, 100)), Palette.Go)
        );

    static Picture Surface => Picture.Of("Pin", 100, 100, drawing =>
        {
            drawing.Fill(Shape.Circle(50, 50, 50), Palette.Go);
            drawing.Fill(Shape.Circle(50, 50, 38), Colour.White);
        });
}
