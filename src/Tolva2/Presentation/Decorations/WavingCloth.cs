using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>A picture that waves like a flag in the wind. Its left edge does not move.</summary>
sealed class WavingCloth() : Element("Cloth")
{
    const int Folds = 60;
    const float Waves = 1.3f;
    const float WavesPerSecond = 0.75f;

    /// <summary>Height of the waves at the right edge, as a fraction of the cloth's height.</summary>
    const float WaveHeight = 0.09f;

    const float Shade = 0.22f;

    readonly Quad[] _folds = new Quad[Folds];

    public Picture? Picture { get; set; }

    /// <summary>How strongly the cloth waves, from 0 (flat) to 1.</summary>
    public float WaveStrength { get; set; }

    protected override void Draw(Painter painter)
    {
        if (Picture is null)
            return;
        var whole = Picture.MakeQuad(LocalArea, Colour.White);
        for (var i = 0; i < Folds; i++)
        {
            var (left, right) = ((float)i / Folds, (i + 1f) / Folds);
            var fold = whole.GetPart(new(left, 0), new(right, 1));
            var (up, next) = (
                new Vector2(0, GetWaveOffset(left)),
                new Vector2(0, GetWaveOffset(right))
            );
            fold.UpperLeft += up;
            fold.LowerLeft += up;
            fold.UpperRight += next;
            fold.LowerRight += next;
            fold.TopColour = fold.BottomColour = Colour.White.Mix(
                Palette.Ink,
                GetShadowStrength(left)
            );
            _folds[i] = fold;
        }
        painter.Add(_folds, Vector2.Zero, Colour.White);
    }

    float GetWaveOffset(float widthFraction) =>
        MathF.Sin(GetWavePhase(widthFraction)) * widthFraction * WaveStrength * WaveHeight * Height;

    /// <summary>Returns how much the cloth is darkened at this place. Folds that turn away from the light are darker.</summary>
    float GetShadowStrength(float widthFraction) =>
        Math.Max(0, MathF.Cos(GetWavePhase(widthFraction))) * WaveStrength * Shade;

    static float GetWavePhase(float widthFraction) =>
        (widthFraction * Waves - Clock.UnscaledTime * WavesPerSecond) * MathF.Tau;
}
