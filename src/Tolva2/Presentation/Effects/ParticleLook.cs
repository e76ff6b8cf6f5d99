namespace Tolva2.Presentation;

/// <summary>How one kind of particles looks, flies and ends. Lengths are units of the world, times are seconds.</summary>
public sealed record ParticleLook
{
    /// <summary>Drawn in white and grey, since it takes the colour of the effect.</summary>
    public Func<Picture> Sprite { get; init; } = () => ParticleSprites.Drop;

    /// <summary>Instead of the colour of the effect.</summary>
    public Colour? Colour { get; init; }

    public Spread Life { get; init; } = 0.5f;

    public Spread Size { get; init; } = 0.4f;

    public Spread Speed { get; init; } = 3;

    /// <summary>How far from the place of the effect they begin.</summary>
    public float Radius { get; init; }

    /// <summary>So many in a second while the effect emits.</summary>
    public float Rate { get; init; }

    /// <summary>So many at once when the effect begins to play.</summary>
    public int Burst { get; init; }

    /// <summary>What of the speed is lost in a second.</summary>
    public float Drag { get; init; } = 3;

    /// <summary>Pulls them down.</summary>
    public float Weight { get; init; }

    /// <summary>How much lighter than the effect they may be.</summary>
    public Spread Lightness { get; init; } = new(0, 0.35f);

    /// <summary>A ring begins small and fades while it grows; others pop up and shrink away.</summary>
    public bool IsRing { get; init; }

    public bool Turns { get; init; }
}

/// <summary>A value is drawn between two others.</summary>
public readonly record struct Spread(float From, float To)
{
    public float Draw() => Dice.Effects.Between(From, To);

    public static implicit operator Spread(float always) => new(always, always);
}
