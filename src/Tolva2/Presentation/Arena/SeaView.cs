using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>The water around the country, with a few quiet waves that stay where they are.</summary>
public sealed class SeaView : Visual
{
    const float WaveField = 24;

    /// <summary>A pattern of quiet waves that repeats.</summary>
    internal static TexturePage Waves => field ??= DrawWaves();

    /// <summary>What the camera sees is filled, wherever it is.</summary>
    public required Camera Camera { get; init; }

    public override Bounds Bounds
    {
        get
        {
            var half = new Vector2(
                Camera.Size
                    * global::Tolva2.Engine.Camera.Canvas.X
                    / global::Tolva2.Engine.Camera.Canvas.Y,
                Camera.Size
            );
            return new(Camera.Position.XY() - half, Camera.Position.XY() + half);
        }
    }

    protected override void Draw(DrawList list)
    {
        var (min, max) = (Bounds.Min, Bounds.Max);
        Span<Vector2> corners = [min, new(min.X, max.Y), max, new(max.X, min.Y)];
        Span<int> triangles = [0, 1, 2, 0, 2, 3];
        var white = (Atlas.White.Min + Atlas.White.Max) / 2;
        var (top, foot) = (Palette.WaterTop.ToRgba(), Palette.WaterFoot.ToRgba());
        list.Add(
            Atlas.White.Page,
            null,
            [
                new(corners[0], white, foot),
                new(corners[1], white, top),
                new(corners[2], white, top),
                new(corners[3], white, foot),
            ],
            triangles
        );
        list.AddSurface(corners, triangles, Colour.White, Waves, WaveField);
    }

    static TexturePage DrawWaves() =>
        TexturePage.Draw(
            1024,
            1024,
            drawing =>
            {
                var dice = new Dice(3);
                for (var i = 0; i < 30; i++)
                {
                    var (x, y, length) = (dice.Next(920), dice.Next(20, 1000), dice.Next(30, 90));
                    var wave = $"M {x} {y} c {length * 0.3f:0} -12 {length * 0.6f:0} 12 {length} 0";
                    drawing.Line(Shape.Parse(wave), Colour.White.WithAlpha(0.08f), 7);
                }
            },
            repeats: true
        );
}
