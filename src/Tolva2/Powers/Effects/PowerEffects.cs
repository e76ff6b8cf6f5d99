using Tolva2.Presentation;

namespace Tolva2.Powers;

/// <summary>What several powers look like. What only one of them shows stands in its file.</summary>
static class PowerEffects
{
    /// <summary>Whoever is fast leaves stripes and dust behind.</summary>
    public static readonly Template Rush = MatchEffects.Wake(
        new Spray(MatchEffects.Stars(size: (0.3f, 0.6f), speed: (1, 3), life: (0.3f, 0.6f)))
        {
            Rate = 26,
            Radius = 0.5f,
            Lightness = (0.3f, 0.8f),
        },
        MatchEffects.Ring(size: 3, seconds: 0.45f) with
        {
            Burst = 0,
            Rate = 7,
        }
    );
}
