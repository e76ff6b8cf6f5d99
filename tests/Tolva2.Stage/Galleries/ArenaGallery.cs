using Tolva2.Geometry;
using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Skins;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.Stage;

/// <summary>
/// Scene "StillMatch": a still moment of a match, with a country, land, trails, characters and paint drops. A card shows a
/// turning figure.
/// </summary>
static class ArenaGallery
{
    const int FigureLayer = 31;
    const float CountryWidth = 35;
    static readonly Vector2 CountryCentre = new(0.9f, 0.5f);

    static readonly TextStyle NameStyle = new()
    {
        Size = 36,
        Colour = Colour.White,
        OutlineColour = Palette.Ink,
        OutlineWidth = 9,
    };

    public static void Register() => Scenes.Register("StillMatch", BuildScene);

    internal static void BuildScene()
    {
        var camera = new SceneObject("Camera") { LocalPosition = new(0, 0, -20) }.Add(
            new Camera { Size = 20, VisibleLayerMask = ~(1u << FigureLayer) }
        );
        new SceneObject("Sea").Add(
            new SeaView { Camera = camera, RenderQueue = ArenaRenderQueues.Sea }
        );
        var country = MakeCountryOutline();
        new SceneObject("Ground")
            .Add(new GroundView { RenderQueue = ArenaRenderQueues.Ground })
            .SetOutline(country);
        var builder = new ArenaBuilder(
            country,
            camera,
            UserInterface.AddCanvas("Canvas"),
            new UiKit()
        );

        builder.AddLand("#22C08A", new(-7.8f, 8.3f), 4, 1, LandPattern.Stripes);
        builder.AddLand(Palette.Danger, new(9.4f, 6.8f), 4.4f, 3, LandPattern.LargeDots);
        builder.AddLand(Palette.PlayerBlue, new(-0.5f, -1.6f), 5.2f, 4, LandPattern.Stripes);
        builder.AddLand("#A65BFF", new(8.1f, -9.4f), 5.4f, 2, LandPattern.SmallDots);
        builder.AddLand("#FFB020", new(-6.4f, -12.2f), 3.4f, 5, LandPattern.LargeDots);

        GiveCrown(builder.Character("Ravi", "#22C08A", new(0.5f, -0.2f), [new(-7.7f, 8.4f)]));
        builder.Character("Noor", "#A65BFF", new(-0.5f, 0), [new(8.1f, -9.6f)]);
        builder.Character(
            "Mika",
            Palette.Danger,
            new(-1, -0.2f),
            [new(6.1f, 6.2f), new(4.4f, 5.6f), new(2.4f, 6.2f), new(0.4f, 6.5f)]
        );
        var you = builder.Character(
            "You",
            Palette.PlayerBlue,
            new(-0.7f, -0.7f),
            [
                new(3.3f, -1),
                new(5.6f, -2.5f),
                new(5.9f, -4.8f),
                new(3.8f, -6.6f),
                new(1.2f, -7.8f),
                new(0, -9.2f),
            ]
        );
        builder.Character(
            "Tess",
            "#FFB020",
            new(1, -0.4f),
            [new(-4.5f, -10.8f), new(-3.1f, -10.3f), new(-1.5f, -11.2f), new(-0.4f, -12.5f)]
        );
        AddPaintSplash(you.Position + new Vector3(0, 7.5f, 0), Palette.PlayerBlue);
        ShowTurningCharacter(builder.Kit, builder.Canvas);
        UserInterface.UpdateLayout();
    }

    static Vector2[] MakeCountryOutline()
    {
        var points = WorldAssets.Countries.First(country => country.Code == "fr").Points;
        var bounds = Bounds.Of(points);
        return Array.ConvertAll(points, p =>
            (p - bounds.Centre) * CountryWidth / bounds.Size.X + CountryCentre
        );
    }

    static void GiveCrown(CharacterView king)
    {
        var crown = CrownView.Template.Instantiate<CrownView>();
        crown.AttachTo(king);
        crown.SetShown(true, instant: true);
    }

    static void AddPaintSplash(Vector3 position, Colour colour)
    {
        var drop = Picture.GetOrMake("Drop", 40, 40, drawing =>
            drawing.Fill(Shape.Circle(20, 20, 18), Colour.White)
        );
        new SceneObject("Paint") { LocalPosition = position }.Add(
            new ParticleEmitter
            {
                RenderQueue = ArenaRenderQueues.GroundEffect,
                ParticleSettings = new(drop)
                {
                    LifetimeSeconds = (0.8f, 1.4f),
                    Size = (0.2f, 0.6f),
                    Speed = (2, 6),
                    Drag = 0.8f,
                },
                RandomStartColours = new(colour.Lighter(), colour.Lighter(0.8f)),
                Shape = EmissionShape.Circle(1.5f),
                ParticlesPerBurst = 20,
                ParticlesPerSecond = 40,
                Loops = true,
            }
        );
    }

    /// <summary>Adds a card with a figure. The figure has its own camera, which renders it into the card.</summary>
    static void ShowTurningCharacter(UiKit kit, Element canvas)
    {
        var target = new RenderTarget(250, 250);
        var room = new SceneObject("Room") { Layer = FigureLayer };
        new SceneObject("Camera", room) { LocalPosition = new(0, 0.05f, -5) }.Add(
            new Camera
            {
                FieldOfViewDegrees = 24,
                VisibleLayerMask = 1u << FigureLayer,
                Target = target,
            }
        );
        var figure = new SceneObject("Figure", room) { Layer = FigureLayer };
        figure.Add(new CharacterView { Tint = "#FF7AC3" });
        var picture = kit.Icon(Icons.Coin, 250);
        (picture.Picture, picture.Target) = (null, target);
        var card = kit.Card(330, picture);
        canvas.Add(card);
        card.AnchorToParent(new(1, 1), new(-40, -40));
    }

    /// <summary>Adds land and characters to the scene.</summary>
    sealed record ArenaBuilder(Vector2[] Country, Camera Camera, Element Canvas, UiKit Kit)
    {
        public void AddLand(
            Colour colour,
            Vector2 centre,
            float radius,
            int seed,
            LandPattern pattern
        ) =>
            new SceneObject("Land")
                .Add(new LandView { Tint = colour, Pattern = pattern })
                .SetOutline(
                    TolvaClipper.Intersection(MakeLandOutline(centre, radius, seed), Country)
                );

        public CharacterView Character(
            string name,
            Colour colour,
            Vector2 heading,
            Vector2[] waypoints
        )
        {
            var line = SmoothLine(waypoints);
            if (line.Length > 1)
                new SceneObject($"Trail of {name}")
                    .Add(new TrailView { Tint = colour, RenderQueue = ArenaRenderQueues.Trail })
                    .SetLine(line, line[^1]);
            var place = line[^1].WithZ(0);
            var tag = Kit.PlainText(name, NameStyle);
            Canvas.Add(tag);
            tag.AnchoredPosition =
                Camera.WorldToCanvas(place + new Vector3(0, 1.9f, 0)) - Camera.CanvasSize / 2;
            var thing = new SceneObject(name) { LocalPosition = place };
            var body = thing.Add(
                new CharacterView
                {
                    Tint = colour,
                    RenderQueue = ArenaRenderQueues.Body,
                    Heading = heading,
                }
            );
            thing
                .Add(
                    new GameplayShadowView
                    {
                        Character = body,
                        RenderQueue = ArenaRenderQueues.GroundEffect,
                    }
                )
                .Show(isVisible: true, animate: false);
            return body;
        }
    }

    static Vector2[] MakeLandOutline(Vector2 centre, float radius, int seed)
    {
        var ring = new Vector2[90];
        for (var i = 0; i < ring.Length; i++)
        {
            var angle = i * 360f / ring.Length;
            var swell =
                1
                + 0.16f * MathF.Sin((angle * 3 + seed * 50) / Maths.DegreesPerRadian)
                + 0.1f * MathF.Sin((angle * 5 + seed * 90) / Maths.DegreesPerRadian);
            ring[i] = centre + Maths.Direction(angle) * radius * swell;
        }
        return ring;
    }

    /// <summary>Returns a smooth curve through all waypoints.</summary>
    static Vector2[] SmoothLine(Vector2[] waypoints)
    {
        var points = new List<Vector2>();
        for (var i = 0; i + 1 < waypoints.Length; i++)
        for (var t = 0f; t < 1; t += 0.1f)
        {
            var (a, d) = (
                waypoints[Math.Max(0, i - 1)],
                waypoints[Math.Min(waypoints.Length - 1, i + 2)]
            );
            var (b, c) = (waypoints[i], waypoints[i + 1]);
            points.Add(
                0.5f
                    * (
                        2 * b
                        + (c - a) * t
                        + (2 * a - 5 * b + 4 * c - d) * t * t
                        + (3 * b - a - 3 * c + d) * t * t * t
                    )
            );
        }
        points.Add(waypoints[^1]);
        return [.. points];
    }
}
