using Tolva2.Scenery;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>
/// Draws a soft light around a character, which sets it off from its own land. It lies below trails, because they kill.
/// </summary>
public sealed class HaloView : Visual
{
    /// <summary>Width of the light in canvas units.</summary>
    const float Size = 200;

    /// <summary>Radius of the middle part that has the full colour, as a fraction of the light's radius.</summary>
    const float CoreRadius = 0.6f;
    const float Opacity = 0.85f;

    /// <summary>How far the middle of the light is above the middle of the character, so that it leaves the shadow dark.</summary>
    const float OffsetY = 10;

    public HaloView() => RenderQueue = ArenaRenderQueues.MarkedArea;

    /// <summary>Character that the light surrounds, also during a jump.</summary>
    public required CharacterView Character { get; init; }

    public override Bounds Bounds => Character.Bounds;

    protected override void Draw(DrawList list) =>
        list.Add(
            [Light.MakeQuad(new(-Size / 2, OffsetY - Size / 2, Size, Size), Colour.White)],
            Matrix3x2.CreateScale(
                Character.PulseScale * Object.WorldScale.X / ArenaScale.CanvasUnitsPerWorldUnit
            )
                * Matrix3x2.CreateTranslation(
                    Position.XY() + new Vector2(0, Character.HeightAboveGround)
                ),
            Colour.White
        );

    static Picture Light => Picture.GetOrMake("Character Halo", Size, Size, drawing =>
        {
            const float radius = Size / 2;
            drawing.DrawShadow(
                Shape.Circle(radius, radius, radius * CoreRadius),
                Colour.White.WithAlpha(Opacity),
                blur: radius * (1 - CoreRadius) / 2.5f,
                offsetY: 0
            );
        });
}
