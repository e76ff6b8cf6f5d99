using Tolva2.World;
using static Tolva2.Scenery.DecorationPictures;

namespace Tolva2.Presentation;

/// <summary>Decorations of one kind, such as trees, that are placed at random along the shore.</summary>
/// <param name="Weight">How densely the objects stand. At 0.5, their distances are twice the <paramref name="Spacing"/>.</param>
/// <param name="Spacing">Distance along the shore between two objects in world units, if the weight is 1.</param>
/// <param name="SeawardOffset">
/// How much farther from the arena than usual the objects stand, in world units. Negative means nearer.
/// </param>
/// <param name="Objects">The pictures. One is picked at random for each place.</param>
public sealed record SpotsGroup(
    float Weight,
    RandomRange Spacing,
    RandomRange SeawardOffset,
    RandomRange Scale,
    params Func<Picture>[] Objects
)
{
    /// <summary>Whether the objects stand in the water, with ripples around them.</summary>
    public bool HasRipples { get; init; }
}

/// <summary>The colours and decorations of the shore in one type of landscape, such as a desert.</summary>
public sealed record GameplayDecorationsAssets(
    GameplayDecorationsVariantId VariantId,
    Colour Shore,
    Colour Rail,
    params SpotsGroup[] Decorations
)
{
    static readonly SpotsGroup Rocks = new(0.3f, (7, 16), (2.6f, 4.5f), (0.7f, 1.2f), Rock)
    {
        HasRipples = true,
    };

    static readonly GameplayDecorationsAssets[] All =
    [
        new(
            GameplayDecorationsVariantId.Standard,
            "#A9DE7B",
            "#C98F5A",
            new(0.6f, (3, 9), (-0.2f, 0.5f), (0.8f, 1.2f), Tree, Bush),
            new(0.4f, (1.5f, 4), (-0.3f, 0.6f), (0.6f, 0.9f), Bush),
            Rocks
        ),
        new(
            GameplayDecorationsVariantId.Desert,
            "#F3C77E",
            "#B9713F",
            new(0.5f, (5, 12), (-0.2f, 0.5f), (0.8f, 1.2f), Cactus),
            new(0.4f, (4, 9), (-0.3f, 0.6f), (0.5f, 0.9f), Rock),
            Rocks
        ),
        new(
            GameplayDecorationsVariantId.Tropical,
            "#FBE3A2",
            "#D9A25F",
            new(0.6f, (4, 10), (-0.2f, 0.5f), (0.9f, 1.3f), Palm),
            new(0.3f, (3, 7), (-0.3f, 0.6f), (0.6f, 0.9f), Bush, Rock),
            Rocks
        ),
        new(
            GameplayDecorationsVariantId.Forest,
            "#7FC58A",
            "#8A6A4F",
            new(0.8f, (2, 6), (-0.3f, 0.6f), (0.8f, 1.3f), Fir, Fir, Tree),
            new(0.3f, (3, 7), (-0.3f, 0.6f), (0.6f, 0.9f), Bush, Rock),
            Rocks
        ),
    ];

    public static GameplayDecorationsAssets GetVariant(GameplayDecorationsVariantId id) =>
        All.First(assets => assets.VariantId == id);
}
