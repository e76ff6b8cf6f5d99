using Tolva2.Scenery;

namespace Tolva2.Presentation;

/// <summary>Every effect of a match, as the particles that it throws. Lengths are units of the world.</summary>
static class MatchEffects
{
    static readonly Spread AnyAngle = (0, 360);
    static readonly Spread AnySpin = (-300, 300);
    static readonly Curve PopsUp = new((0, 0), (0.15f, 1), (0.55f, 1), (1, 0));
    static readonly Curve Widens = new((0, 0.15f), (0.3f, 0.65f), (1, 1));
    static readonly Gradient Vanishes = new(Colour.White, Colour.Clear);

    public static readonly Template InsideOwn = Wake(
        new Spray(Drops(size: (0.22f, 0.42f), speed: (0.2f, 0.8f), life: (0.35f, 0.6f)))
        {
            Rate = 14,
            Radius = 0.35f,
            Lightness = (0.25f, 0.5f),
        }
    );

    public static readonly Template InsideEnemy = Wake(
        new Spray(Drops(size: (0.25f, 0.5f), speed: (1.5f, 3), life: (0.3f, 0.55f)))
        {
            Rate = 26,
            Radius = 0.3f,
        }
    );

    /// <summary>A second style for those who move through land.</summary>
    public static readonly Template InsideOwnV2 = Wake(
        new Spray(Stars(size: (0.3f, 0.5f), speed: (0.2f, 0.8f), life: (0.5f, 0.8f)))
        {
            Rate = 9,
            Radius = 0.4f,
            Lightness = (0.5f, 0.8f),
        }
    );

    public static readonly Template InsideEnemyV2 = Wake(
        new Spray(Chunks(size: (0.2f, 0.45f), speed: (2, 4), life: (0.3f, 0.5f)))
        {
            Rate = 20,
            Radius = 0.3f,
        }
    );

    public static readonly Template OutsideZone = Wake(
        new Spray(Puffs(size: (0.4f, 0.7f), speed: 0.4f, life: (0.4f, 0.7f)))
        {
            Rate = 10,
            Lightness = 0.5f,
        }
    );

    public static readonly Template Wagon = Wake(
        new Spray(Drops(size: (0.25f, 0.45f), speed: (0.2f, 0.8f), life: (0.4f, 0.7f)))
        {
            Rate = 16,
            Radius = 0.2f,
        }
    );

    /// <summary>A power-up begins.</summary>
    public static readonly Template PowerUp = PlayerVfxInstanceView.Of(
        ArenaQueues.Burst,
        Ring(size: 9, seconds: 0.6f),
        new Spray(Stars(size: (0.5f, 1), speed: (7, 15), life: (0.5f, 0.9f)))
        {
            Burst = 22,
            Lightness = (0, 0.6f),
        }
    );

    public static readonly Template ClosingTiny = Closing(drops: 5, reach: 3, ring: 2.5f);
    public static readonly Template ClosingSmall = Closing(drops: 12, reach: 6, ring: 4);
    public static readonly Template ClosingMedium = Closing(drops: 24, reach: 11, ring: 7);
    public static readonly Template ClosingBig = Closing(drops: 44, reach: 18, ring: 12);

    public static readonly Template Spawn = PlayerVfxInstanceView.Of(
        ArenaQueues.Splash,
        Ring(size: 5, seconds: 0.5f),
        new Spray(Puffs(size: (0.6f, 1.1f), speed: (4, 7), life: (0.3f, 0.5f)))
        {
            Burst = 10,
            Lightness = 0.7f,
        }
    );

    public static readonly Template Revive = PlayerVfxInstanceView.Of(
        ArenaQueues.Burst,
        Ring(size: 7, seconds: 0.7f),
        new Spray(Stars(size: (0.5f, 0.9f), speed: (6, 12), life: (0.6f, 1)))
        {
            Burst = 18,
            Lightness = (0.3f, 0.8f),
        }
    );

    /// <summary>The cube breaks into pieces, over a splash of its paint.</summary>
    public static readonly Template Death = PlayerVfxInstanceView.Of(
        ArenaQueues.Burst,
        new Spray(Puffs(size: 7, speed: 0, life: 0.3f)) { Burst = 1, Lightness = 0.85f },
        Ring(size: 8, seconds: 0.5f),
        new Spray(Drops(size: (0.3f, 0.8f), speed: (5, 18), life: (0.5f, 0.9f))) { Burst = 24 },
        new Spray(Chunks(size: (0.5f, 1), speed: (6, 18), life: (0.7f, 1.2f))) { Burst = 14 }
    );

    /// <summary>A trail is cut where somebody ran over it.</summary>
    public static readonly Template CutTrail = PlayerVfxInstanceView.Of(
        ArenaQueues.Burst,
        new Spray(Drops(size: (0.25f, 0.55f), speed: (4, 11), life: (0.35f, 0.6f))) { Burst = 14 },
        new Spray(Stars(size: (0.4f, 0.7f), speed: (4, 8), life: (0.3f, 0.5f)))
        {
            Burst = 5,
            Colour = Colour.White,
        }
    );

    public static readonly Template CrownShine = PlayerVfxInstanceView.Of(
        ArenaQueues.Burst,
        new Spray(Stars(size: (0.3f, 0.6f), speed: (3, 6), life: (0.4f, 0.7f)))
        {
            Burst = 10,
            Lightness = (0, 0.6f),
        }
    );

    public static readonly Template ShieldBreaks = PlayerVfxInstanceView.Of(
        ArenaQueues.Burst,
        Ring(size: 5, seconds: 0.4f),
        new Spray(Drops(size: (0.25f, 0.5f), speed: (6, 10), life: (0.3f, 0.6f)))
        {
            Burst = 18,
            Lightness = (0.3f, 0.8f),
        }
    );

    /// <summary>Rises from what lies in the arena to be taken.</summary>
    public static readonly Template Glitter = PlayerVfxInstanceView.Of(
        ArenaQueues.Burst,
        new Spray(Stars(size: (0.25f, 0.5f), speed: (0.3f, 1.2f), life: (0.6f, 1.1f)))
        {
            Rate = 6,
            Radius = 1.3f,
            Lightness = (0.2f, 0.8f),
        }
    );

    /// <summary>Jumps up from land that was won.</summary>
    public static readonly Spray Paint = new(
        Drops(size: (0.4f, 1.1f), speed: (2, 8), life: (1.2f, 1.8f))
    )
    {
        Lightness = (0.3f, 0.8f),
    };

    public static ParticleLook Drops(Spread size, Spread speed, Spread life) =>
        Thrown(ParticleSprites.Drop, size, speed, life);

    public static ParticleLook Puffs(Spread size, Spread speed, Spread life) =>
        Thrown(ParticleSprites.Puff, size, speed, life) with
        {
            ColourOverLife = Vanishes,
        };

    public static ParticleLook Stars(Spread size, Spread speed, Spread life) =>
        Thrown(ParticleSprites.Star, size, speed, life) with
        {
            Angle = AnyAngle,
            Spin = AnySpin,
        };

    static ParticleLook Chunks(Spread size, Spread speed, Spread life) =>
        Thrown(ParticleSprites.Chunk, size, speed, life) with
        {
            Angle = AnyAngle,
            Spin = AnySpin,
        };

    static ParticleLook Thrown(Picture picture, Spread size, Spread speed, Spread life) =>
        new(picture)
        {
            Size = size,
            Speed = speed,
            Life = life,
            Drag = 0.97f,
            SizeOverLife = PopsUp,
        };

    /// <summary>What a character leaves on the ground behind it.</summary>
    public static Template Wake(params Spray[] sprays) =>
        PlayerVfxInstanceView.Of(ArenaQueues.Splash, sprays);

    public static Spray Flames(Spread size, float rate, Colour from, Colour to) =>
        new(
            new(ParticleSprites.Flame)
            {
                Size = size,
                Speed = (0.5f, 2.5f),
                Life = (0.25f, 0.55f),
                SizeOverLife = new((0, 1), (1, 0.2f)),
                ColourOverLife = new((0, from), (0.7f, to), (1, to.WithAlpha(0))),
            }
        )
        {
            Rate = rate,
            Radius = 0.35f,
            Colour = Colour.White,
        };

    static Template Closing(int drops, float reach, float ring) =>
        PlayerVfxInstanceView.Of(
            ArenaQueues.Splash,
            Ring(ring, seconds: 0.55f),
            new Spray(Drops((0.25f, 0.65f), (reach * 0.4f, reach * 1.4f), (0.4f, 0.8f)))
            {
                Burst = drops,
                Lightness = (0.2f, 0.6f),
            }
        );

    public static Spray Ring(float size, float seconds) =>
        new(
            new(ParticleSprites.Ring)
            {
                Size = size,
                Life = seconds,
                SizeOverLife = Widens,
                ColourOverLife = Vanishes,
            }
        )
        {
            Burst = 1,
            Lightness = 0.45f,
        };
}
