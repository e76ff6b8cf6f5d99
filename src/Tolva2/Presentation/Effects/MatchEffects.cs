namespace Tolva2.Presentation;

/// <summary>Every effect of a match, as the particles that it throws.</summary>
static class MatchEffects
{
    public static readonly Template InsideOwn = Splash(
        new ParticleLook
        {
            Rate = 14,
            Radius = 0.35f,
            Speed = new(0.2f, 0.8f),
            Size = new(0.22f, 0.42f),
            Life = new(0.35f, 0.6f),
            Lightness = new(0.25f, 0.5f),
        }
    );

    public static readonly Template InsideEnemy = Splash(
        new ParticleLook
        {
            Rate = 26,
            Radius = 0.3f,
            Speed = new(1.5f, 3),
            Size = new(0.25f, 0.5f),
            Life = new(0.3f, 0.55f),
            Lightness = new(0, 0.3f),
        }
    );

    /// <summary>A second style for those who move through land.</summary>
    public static readonly Template InsideOwnV2 = Splash(
        new ParticleLook
        {
            Sprite = () => ParticleSprites.Star,
            Rate = 9,
            Radius = 0.4f,
            Speed = new(0.2f, 0.8f),
            Size = new(0.3f, 0.5f),
            Life = new(0.5f, 0.8f),
            Lightness = new(0.5f, 0.8f),
            Turns = true,
        }
    );

    public static readonly Template InsideEnemyV2 = Splash(
        new ParticleLook
        {
            Sprite = () => ParticleSprites.Chunk,
            Rate = 20,
            Radius = 0.3f,
            Speed = new(2, 4),
            Size = new(0.2f, 0.45f),
            Life = new(0.3f, 0.5f),
            Turns = true,
        }
    );

    public static readonly Template OutsideZone = Splash(
        new ParticleLook
        {
            Sprite = () => ParticleSprites.Puff,
            Rate = 10,
            Speed = 0.4f,
            Size = new(0.4f, 0.7f),
            Life = new(0.4f, 0.7f),
            Lightness = 0.5f,
        }
    );

    public static readonly Template ClosingTiny = Closing(drops: 5, reach: 3, ring: 2.5f);
    public static readonly Template ClosingSmall = Closing(drops: 12, reach: 6, ring: 4);
    public static readonly Template ClosingMedium = Closing(drops: 24, reach: 11, ring: 7);
    public static readonly Template ClosingBig = Closing(drops: 44, reach: 18, ring: 12);

    public static readonly Template Spawn = PlayerVfxInstanceView.Of(
        ArenaQueues.Splash,
        Ring(size: 5, seconds: 0.5f),
        new ParticleLook
        {
            Sprite = () => ParticleSprites.Puff,
            Burst = 10,
            Speed = new(4, 7),
            Size = new(0.6f, 1.1f),
            Life = new(0.3f, 0.5f),
            Lightness = 0.7f,
        }
    );

    public static readonly Template Revive = PlayerVfxInstanceView.Of(
        ArenaQueues.Burst,
        Ring(size: 7, seconds: 0.7f),
        new ParticleLook
        {
            Sprite = () => ParticleSprites.Star,
            Burst = 18,
            Speed = new(6, 12),
            Size = new(0.5f, 0.9f),
            Life = new(0.6f, 1),
            Lightness = new(0.3f, 0.8f),
            Turns = true,
        }
    );

    /// <summary>The cube breaks into pieces, over a splash of its paint.</summary>
    public static readonly Template Death = PlayerVfxInstanceView.Of(
        ArenaQueues.Burst,
        Ring(size: 6, seconds: 0.45f),
        new ParticleLook
        {
            Burst = 16,
            Speed = new(5, 13),
            Size = new(0.3f, 0.7f),
            Life = new(0.5f, 0.9f),
            Drag = 5,
        },
        new ParticleLook
        {
            Sprite = () => ParticleSprites.Chunk,
            Burst = 12,
            Speed = new(6, 15),
            Size = new(0.4f, 0.85f),
            Life = new(0.7f, 1.2f),
            Drag = 4,
            Turns = true,
        }
    );

    /// <summary>A trail is cut where somebody ran over it.</summary>
    public static readonly Template CutTrail = PlayerVfxInstanceView.Of(
        ArenaQueues.Burst,
        new ParticleLook
        {
            Sprite = () => ParticleSprites.Star,
            Colour = Colour.White,
            Burst = 5,
            Speed = new(4, 8),
            Size = new(0.4f, 0.7f),
            Life = new(0.3f, 0.5f),
            Turns = true,
        },
        new ParticleLook
        {
            Burst = 14,
            Speed = new(4, 11),
            Size = new(0.25f, 0.55f),
            Life = new(0.35f, 0.6f),
        }
    );

    public static readonly Template CrownAppears = PlayerVfxInstanceView.Of(
        ArenaQueues.Burst,
        new ParticleLook
        {
            Sprite = () => ParticleSprites.Star,
            Burst = 10,
            Speed = new(3, 6),
            Size = new(0.3f, 0.6f),
            Life = new(0.4f, 0.7f),
            Lightness = new(0, 0.6f),
            Turns = true,
        }
    );

    /// <summary>Paint that jumps up from land that was won.</summary>
    public static readonly Template Paint = new(() =>
    {
        var look = new ParticleLook
        {
            Speed = new(0.5f, 3),
            Size = new(0.4f, 0.9f),
            Life = new(0.7f, 1.2f),
            Drag = 2.5f,
            Lightness = new(0.1f, 0.5f),
        };
        var paint = new SceneObject("Paint");
        paint.Add(new ParticleEmitter { Look = look, Queue = ArenaQueues.Burst });
        return paint;
    });

    static Template Splash(ParticleLook look) => PlayerVfxInstanceView.Of(ArenaQueues.Splash, look);

    static Template Closing(int drops, float reach, float ring) =>
        PlayerVfxInstanceView.Of(
            ArenaQueues.Splash,
            Ring(ring, seconds: 0.55f),
            new ParticleLook
            {
                Burst = drops,
                Speed = new(reach * 0.4f, reach * 1.4f),
                Size = new(0.25f, 0.65f),
                Life = new(0.4f, 0.8f),
                Lightness = new(0.2f, 0.6f),
            }
        );

    static ParticleLook Ring(float size, float seconds) =>
        new()
        {
            Sprite = () => ParticleSprites.Ring,
            IsRing = true,
            Burst = 1,
            Speed = 0,
            Size = size,
            Life = seconds,
            Lightness = 0.45f,
        };
}
