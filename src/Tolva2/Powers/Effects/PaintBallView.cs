using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Powers;

/// <summary>Draws a ball of paint with its shadow. The spots on the ball move as it rolls.</summary>
public sealed class PaintBallView : Visual
{
    const float PictureSize = 100;

    /// <summary>Diameter of the ball as a fraction of its picture, which also has space for the outline.</summary>
    const float BallFraction = 0.9f;
    const float SpotSize = 0.34f;

    /// <summary>
    /// Spots on the ball: X is the angle around the rolling axis in degrees, Y the distance to the side as a fraction of the
    /// radius.
    /// </summary>
    static readonly Vector2[] Spots =
    [
        new(0, -0.38f),
        new(100, 0.34f),
        new(200, -0.1f),
        new(290, 0.42f),
    ];

    Vector2 _start;

    public PaintBallView() => RenderQueue = ArenaRenderQueues.AirEffect;

    public required float Radius { get; init; }

    /// <summary>How high above the ground the ball is drawn, in world units.</summary>
    public float Height { get; set; }

    public required Vector2 RollDirection { get; init; }

    public override Bounds Bounds => Bounds.Around(Position.XY(), Radius * 2 + Height);

    protected override void OnCreated() => _start = Position.XY();

    protected override void Draw(DrawList list)
    {
        var place = Position.XY();
        list.AddDisc(
            place - new Vector2(0, Radius * 0.3f),
            Radius * 0.95f,
            Palette.Ink.WithAlpha(0.28f)
        );
        var centre = place + new Vector2(0, Height);
        AddPicture(
            list,
            GetBallPicture(Tint),
            2 * Radius / BallFraction,
            Matrix4x4.Identity,
            centre
        );
        var rolled = Vector2.Distance(place, _start) / Radius;
        var across = RollDirection.Rotated(90);
        var turn = Matrix4x4.CreateRotationZ(MathF.Atan2(-RollDirection.X, RollDirection.Y));
        foreach (var spot in Spots)
        {
            var (sin, cos) = MathF.SinCos(spot.X / Maths.DegreesPerRadian + rolled);
            if (cos > 0)
                AddPicture(
                    list,
                    SpotOnBall,
                    SpotSize * Radius,
                    Matrix4x4.CreateScale(1, cos, 1) * turn,
                    centre + (RollDirection * sin * 0.8f + across * spot.Y) * Radius
                );
        }
    }

    static void AddPicture(
        DrawList list,
        Picture picture,
        float size,
        in Matrix4x4 turn,
        Vector2 centre
    ) =>
        list.AddPicture(
            picture,
            new(size),
            turn * Matrix4x4.CreateTranslation(centre.WithZ(0)),
            Colour.White
        );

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

    static Picture SpotOnBall =>
        Picture.GetOrMake("Ball Spot", 40, 40, drawing =>
            drawing.Fill(Shape.Circle(20, 20, 19), Colour.White)
        );
}
