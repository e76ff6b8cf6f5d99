using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>
/// Draws a soft disc of light or shade around a character on the ground. It lies below trails, because they kill.
/// </summary>
public sealed class HaloView : Visual
{
    /// <summary>Width of the disc in canvas units.</summary>
    const float Size = 270;

    /// <summary>Radius of the middle part that has the full colour, as a fraction of the disc's radius.</summary>
    const float CoreRadius = 0.55f;

    /// <summary>How deep the shade on the player's own land is compared with the land (see <see cref="Colour.Shaded"/>).</summary>
    const float ShadeDepth = 2.4f;
    const float ShadeDarkness = 0.2f;
    const float ShadeOpacity = 0.9f;

    public HaloView() => RenderQueue = ArenaRenderQueues.MarkedArea;

    /// <summary>Shadow of the same character. The disc appears and shrinks together with it.</summary>
    public required GameplayShadowView Shadow { get; init; }

    /// <summary>Colour of the middle of the disc, or null for no disc.</summary>
    public Colour? Colour { get; set; }

    public override Bounds Bounds => Bounds.Around(Position.XY(), 4);

    /// <summary>Returns a deep tone of the land, on which the white outline of the player's character stands out.</summary>
    public static Colour GetShadeOn(Colour land) =>
        land.Shaded(ShadeDepth).Darker(ShadeDarkness).WithAlpha(ShadeOpacity);

    protected override void Draw(DrawList list)
    {
        if (Colour is { } colour)
            list.Add(
                [Disc.MakeQuad(new(-Size / 2, -Size / 2, Size, Size), colour)],
                Shadow.GetGroundPose(default),
                Engine.Colour.White
            );
    }

    static Picture Disc => Picture.GetOrMake("Character Halo", Size, Size, drawing =>
        {
            const float radius = Size / 2;
            drawing.DrawShadow(
                Shape.Circle(radius, radius, radius * CoreRadius),
                Engine.Colour.White,
                blur: radius * (1 - CoreRadius) / 2.5f,
                offsetY: 0
            );
        });
}
