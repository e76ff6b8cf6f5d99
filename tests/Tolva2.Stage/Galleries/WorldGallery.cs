using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>A piece of a match that stands still: ground, land, trails and characters.</summary>
static class WorldGallery
{
    public static void Register() => Scenes.Register("World", Build);

    static void Build()
    {
        var camera = new SceneObject("Camera") { LocalPosition = new(0, 0, -20) }.Add(
            new Camera { Size = 20.01f }
        );
        new SceneObject("Sea").Add(new SeaView { Camera = camera, Queue = -10 });
        new SceneObject("Ground")
            .Add(new GroundView { Queue = -5 })
            .SetRing(Blob(new(1, 1), 17.5f, 5, 90));
        Crown(Character("Ravi", new(-6.5f, 7.5f), "#22C08A", 3.6f, LandPattern.Stripes, 1));
        Character("Noor", new(6.5f, -8), "#A65BFF", 4.6f, LandPattern.SmallDots, 2);
        Character(
            "Mika",
            new(7.5f, 8),
            "#FF5B6E",
            4,
            LandPattern.LargeDots,
            3,
            [new(5, 7), new(3, 6), new(0, 6.4f)]
        );
        Character(
            "You",
            new(-1, -1),
            Palette.You,
            6,
            LandPattern.Stripes,
            4,
            [new(4.5f, -1), new(6.5f, -3), new(6, -6), new(3, -7.5f), new(1, -9.5f)]
        );
    }

    static void Crown(CharacterView king)
    {
        var crown = CrownView.Template.Instantiate<CrownView>();
        crown.PutOn(king.Object, size: 1);
        crown.SetShown(true, instant: true);
    }

    static CharacterView Character(
        string name,
        Vector2 home,
        Colour colour,
        float radius,
        LandPattern pattern,
        int seed,
        Vector2[]? trail = null
    )
    {
        new SceneObject($"Land of {name}")
            .Add(new LandView { Tint = colour, Pattern = pattern })
            .SetRing(Blob(home, radius, seed, 60));
        var place = home;
        if (trail is not null)
        {
            var line = Smooth(trail);
            place = line[^1];
            new SceneObject($"Trail of {name}")
                .Add(new TrailView { Tint = colour, Queue = 1 })
                .SetLine(line, place);
        }
        var character = new SceneObject(name) { LocalPosition = place.WithZ(0) }.Add(
            new CharacterView
            {
                Tint = colour,
                Queue = 2,
                Heading = Maths.Direction(seed * 70),
            }
        );
        character
            .Object.Add(new GameplayShadowView { Character = character, Queue = 1 })
            .Show(true, animate: false);
        return character;
    }

    static Vector2[] Blob(Vector2 centre, float radius, int seed, int points)
    {
        var ring = new Vector2[points];
        for (var i = 0; i < points; i++)
        {
            var angle = i * 360f / points;
            var swell =
                1
                + 0.16f * MathF.Sin((angle * 3 + seed * 50) / 57)
                + 0.1f * MathF.Sin((angle * 5 + seed * 90) / 57);
            ring[i] = centre + Maths.Direction(angle) * radius * swell;
        }
        return ring;
    }

    static Vector2[] Smooth(Vector2[] way)
    {
        var points = new List<Vector2>();
        for (var i = 0; i + 1 < way.Length; i++)
        for (var t = 0f; t < 1; t += 0.1f)
        {
            var (a, d) = (way[Math.Max(0, i - 1)], way[Math.Min(way.Length - 1, i + 2)]);
            var (b, c) = (way[i], way[i + 1]);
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
        return [.. points];
    }
}
