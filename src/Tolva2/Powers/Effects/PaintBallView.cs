using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Powers;

/// <summary>Draws a ball of paint with its shadow.</summary>
public sealed class PaintBallView : Visual
{
    const float PictureSize = 100;

    /// <summary>Diameter of the ball as a fraction of its picture, which also has space for the outline.</summary>
    const float BallFraction = 0.9f;

    public PaintBallView() => RenderQueue = ArenaRenderQueues.AirEffect;

    public required float Radius { get; init; }

    /// <summary>How high above the ground the ball is drawn, in world units.</summary>
    public float Height { get; set; }

    public override Bounds Bounds => Bounds.Around(Position.XY(), Radius * 2 + Height);

    protected override void Draw(DrawList list)
    {
        var shadow = Position.XY() - new Vector2(0, Radius * 0.3f);
        list.AddDisc(shadow, Radius * 0.95f, Palette.Ink.WithAlpha(0.28f));
        list.AddPicture(
            GetBallPicture(Tint),
            new(2 * Radius / BallFraction),
            Matrix4x4.CreateTranslation(Position + new Vector3(0, Height, 0)),
            Colour.White
        );
    }

    static Picture GetBallPicture(Colour colour) =>
        Picture.GetOrMake($"Ball {colour.ToHex()}", PictureSize, PictureSize, drawing =>
        {
            drawing.Fill(Shape.Circle(50, 50, 49), colour.Darker(0.6f));
            drawing.Fill(Shape.Circle(50, 50, 45), colour.Darker(0.3f));
            drawing.Fill(Shape.Circle(50, 46, 41), colour.Lighter(0.3f), colour);
            drawing.Stroke(
                Shape.Parse("M 18 42 A 34 34 0 0 1 44 15"),
                Colour.White.WithAlpha(0.75f),
                7
            );
        });
}
