using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>
/// Draws effects on the ground around a colour pump (a building that paints land): arrows that point at the pump, and a growing
/// disc and a wave each time the pump paints. Lengths are in world units.
/// </summary>
public sealed class PumpGroundEffectsView : Visual
{
    const int Arrows = 4;
    const float ArrowSize = 1.3f;
    const float ArrowDistance = 3.3f;
    const float ArrowWay = 0.4f;
    const float ArrowsPerSecond = 1.1f;
    const float MarkRadius = 2.8f;
    const float WidestMark = 3;
    const float GrowSeconds = 0.3f;
    const float WaveWidth = 0.7f;
    const float WaveSeconds = 0.5f;

    float _arrows = 1;
    float _mark;
    float _wave = 1;
    float _reach;

    public PumpGroundEffectsView() => RenderQueue = ArenaRenderQueues.GroundEffect;

    public override Bounds Bounds => Bounds.Around(Position.XY(), MarkRadius * WidestMark + _reach);

    /// <summary>Called when a character enters the pump. Replaces the arrows on the ground with a disc.</summary>
    public void ReplaceArrowsWithDisc()
    {
        Tweens
            .FromTo(_arrows, 0, GrowSeconds, value => _arrows = value)
            .Ease(Ease.InBack)
            .WithTarget(this);
        AnimateDiscSize(1);
    }

    /// <summary>Called each time the pump has painted. Widens the disc on the ground.</summary>
    /// <param name="completedFraction">Fraction of the pump's work that is done, from 0 to 1.</param>
    public void WidenDisc(float completedFraction) =>
        AnimateDiscSize(1 + (WidestMark - 1) * completedFraction);

    /// <summary>Shows a wave that spreads from the pump up to the given radius, in world units.</summary>
    public void PlayExpandingWave(float maxRadius)
    {
        _reach = maxRadius;
        Tweens.FromTo(0, 1, WaveSeconds, value => _wave = value).WithTarget(this);
    }

    public void HideDisc() => AnimateDiscSize(0);

    protected override void Draw(DrawList list)
    {
        var place = Position.XY();
        if (_mark > 0)
            list.AddDisc(place, MarkRadius * _mark, Tint.Lighter().WithAlpha(0.3f));
        if (_wave < 1)
            list.AddRing(place, _reach * _wave, WaveWidth, Tint.Lighter(0.6f).WithAlpha(1 - _wave));
        if (_arrows > 0)
            AddArrows(list);
    }

    void AddArrows(DrawList list)
    {
        var distance =
            ArrowDistance + ArrowWay * MathF.Sin(Clock.Time * ArrowsPerSecond * MathF.Tau);
        for (var i = 0; i < Arrows; i++)
            list.AddPicture(
                Arrow,
                new(ArrowSize * _arrows * Object.WorldScale.X),
                Matrix4x4.CreateTranslation(0, -distance, 0)
                    * Matrix4x4.CreateRotationZ(MathF.Tau * i / Arrows)
                    * Matrix4x4.CreateTranslation(Position),
                Tint
            );
    }

    void AnimateDiscSize(float size) =>
        Tweens
            .FromTo(_mark, size, GrowSeconds, value => _mark = value)
            .Ease(Ease.OutBack)
            .WithTarget(this);

    static Picture Arrow => Picture.GetOrMake("Pump Arrow", 60, 60, drawing =>
        {
            var arrow = Shape.Parse("M 12 40 L 30 20 L 48 40");
            drawing.Stroke(arrow.Transformed(0, 3), Colour.White.WithAlpha(0.35f), 17);
            drawing.Stroke(arrow, Colour.White, 13);
        });
}
