using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>A tank of colour on a white platform. The colour is that of the player, and later that of whoever is inside.</summary>
public sealed class ColorPumpView : Visual
{
    const float Size = 240;
    const float GrowSeconds = 0.4f;
    const float PumpSeconds = 0.5f;
    const float PumpForce = 0.3f;

    static readonly Area Place = new(-Size / 2, -Size / 2, Size, Size);

    public ColorPumpView() => Queue = ArenaQueues.Body;

    public override Bounds Bounds => Bounds.Around(Position.XY(), 4);

    public void Pump()
    {
        Tweens.Kill(Object, complete: true);
        Object.Punch(PumpForce, PumpSeconds);
    }

    public void Leave(float seconds)
    {
        Tweens.Kill(Object, complete: true);
        Object.ScaleTo(0, seconds, Ease.InBack);
    }

    protected override void OnStart()
    {
        Object.LocalScale = Vector3.Zero;
        Object.ScaleTo(1, GrowSeconds, Ease.OutBack);
    }

    protected override void Draw(DrawList list)
    {
        var scale = Object.WorldScale.X / ArenaScale.UnitsPerWorldUnit;
        if (scale <= 0)
            return;
        list.Add(
            [
                Platform.QuadIn(Place, Colour.White),
                Tank.QuadIn(Place, Tint),
                Shine.QuadIn(Place, Colour.White),
            ],
            Matrix3x2.CreateScale(scale) * Matrix3x2.CreateTranslation(Position.XY()),
            Colour.White
        );
    }

    static Picture Platform => Picture.Of("Pump Platform", Size, Size, drawing =>
        {
            var plate = Shape.Ellipse(120, 176, 100, 50);
            drawing.Shadow(plate, Palette.Ink.WithAlpha(0.3f), 8, 16);
            drawing.Fill(plate.Moved(0, 12), Palette.GroundSide);
            drawing.Fill(plate, Colour.White);
        });

    /// <summary>White, to take any colour.</summary>
    static Picture Tank => Picture.Of("Pump Tank", Size, Size, drawing =>
        {
            Colour side = "#B4B8C4";
            drawing.Line(Shape.Ellipse(120, 176, 78, 36), Colour.White, 9);
            drawing.Fill(Shape.Box(62, 60, 116, 122, 42), side);
            drawing.Fill(Shape.Box(62, 48, 116, 116, 42), Colour.White);
        });

    static Picture Shine => Picture.Of("Pump Shine", Size, Size, drawing =>
        {
            drawing.Fill(Shape.Box(76, 56, 88, 20, 10), Colour.White.WithAlpha(0.55f));
            drawing.Fill(Shape.Box(98, 22, 44, 36, 12), Palette.GroundSide);
            drawing.Fill(Shape.Box(98, 16, 44, 32, 12), Colour.White);
            var drop = Shape.Parse(
                "M 120 84 C 128 98 144 108 144 124 C 144 138 133 146 120 146 C 107 146 96 138 96 124 C 96 108 112 98 120 84"
            );
            drawing.Fill(drop, Colour.White);
        });
}
