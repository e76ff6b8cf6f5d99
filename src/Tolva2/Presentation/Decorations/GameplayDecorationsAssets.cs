using Tolva2.World;
using static Tolva2.Scenery.DecorationPictures;

namespace Tolva2.Presentation;

/// <summary>Decorations of one kind, such as trees, that stand at random places on the shore.</summary>
/// <param name="Weight">How densely the objects stand. At 0.5, they keep twice the usual distance.</param>
/// <param name="Objects">The pictures. One is picked at random for each place.</param>
public sealed record SpotsGroup(float Weight, params Func<Picture>[] Objects);

/// <summary>The colours and decorations of the shore in one type of landscape, such as a desert.</summary>
public sealed record GameplayDecorationsAssets(
    GameplayDecorationsVariantId VariantId,
    Colour Shore,
    Colour Rail,
    params SpotsGroup[] Decorations
)
{
    static readonly GameplayDecorationsAssets[] All =
    [
        new(
            GameplayDecorationsVariantId.Standard,
            "#A9DE7B",
            "#C98F5A",
            new(0.6f, Tree),
            new(0.4f, Bush)
        ),
        new(
            GameplayDecorationsVariantId.Desert,
            "#F3C77E",
            "#B9713F",
            new(0.5f, Cactus),
            new(0.3f, Rock)
        ),
        new(
            GameplayDecorationsVariantId.Tropical,
            "#FBE3A2",
            "#D9A25F",
            new(0.6f, Palm),
            new(0.3f, Bush, Rock)
        ),
        new(
            GameplayDecorationsVariantId.Forest,
            "#7FC58A",
            "#8A6A4F",
            new(0.8f, Fir, Tree),
            new(0.3f, Bush, Rock)
        ),
    ];

    public static GameplayDecorationsAssets GetVariant(GameplayDecorationsVariantId id) =>
        All.First(assets => assets.VariantId == id);
}
