using Tolva2.Presentation;

namespace Tolva2.ArenaItems;

/// <summary>What lies on the ground around a pump: arrows that show the way in, and a mark that widens with each stroke.</summary>
public sealed class PumpGroundView : Visual
{
    const int Arrows = 4;

    /// <summary>In units of the canvas, as all lengths here.</summary>
    const float ArrowSize = 62;
    const float ArrowDistance = 160;
    const float ArrowWay = 18;
    const float WavesPerSecond = 1.1f;
    const float MarkSize = 270;
    const float WidestMark = 3;
    const float WidenSeconds = 0.3f;

    float _arrows = 1;
    float _mark;

    public PumpGroundView() => Queue = ArenaQueues.Splash;

    public override Bounds Bounds => Bounds.Around(Position.XY(), WidestMark * 3);

    public void HideArrows()
    {
        FadeArrows(0);
        GrowMark(1);
    }

    /// <param name="share">Of the way to the last stroke.</param>
    public void Widen(float share) => GrowMark(1 + (WidestMark - 1) * share);

    public void Leave() => GrowMark(0);

    protected override void Draw(DrawList list)
    {
        if (_mark > 0)
            Add(list, Mark, MarkSize * _mark, Matrix3x2.Identity, Tint);
        if (_arrows <= 0)
            return;
        var wave = MathF.Sin(Clock.Time * WavesPerSecond * MathF.Tau);
        for (var i = 0; i < Arrows; i++)
            Add(
                list,
                Arrow,
                ArrowSize * _arrows,
                Matrix3x2.CreateTranslation(0, -ArrowDistance + ArrowWay * wave)
                    * Matrix3x2.CreateRotation(MathF.Tau * i / Arrows),
                Tint
            );
    }

    void Add(DrawList list, Picture picture, float size, Matrix3x2 place, Colour tint) =>
        list.Add(
            [picture.QuadIn(new(-size / 2, -size / 2, size, size), Colour.White)],
            place
                * Matrix3x2.CreateScale(Object.WorldScale.X / ArenaScale.UnitsPerWorldUnit)
                * Matrix3x2.CreateTranslation(Position.XY()),
            tint
        );

    void FadeArrows(float size) =>
        Tweens
            .Number(_arrows, size, WidenSeconds, value => _arrows = value)
            .Ease(Ease.InBack)
            .WithTarget(this);

    void GrowMark(float size) =>
        Tweens
            .Number(_mark, size, WidenSeconds, value => _mark = value)
            .Ease(Ease.OutBack)
            .WithTarget(this);

    static Picture Arrow => Picture.Of("Pump Arrow", 60, 60, drawing =>
        {
            var arrow = Shape.Parse("M 12 40 L 30 20 L 48 40");
            drawing.Line(arrow.Moved(0, 3), Colour.White.WithAlpha(0.35f), 17);
            drawing.Line(arrow, Colour.White, 13);
        });

    static Picture Mark => Picture.Of("Pump Mark", 200, 200, drawing =>
        {
            var mark = Shape.Circle(100, 100, 94);
            drawing.Glow(mark, Colour.White.WithAlpha(0.1f), Colour.White.WithAlpha(0.5f));
            drawing.Line(mark, Colour.White.WithAlpha(0.8f), 6);
        });
}
