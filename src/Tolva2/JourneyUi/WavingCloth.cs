using Tolva2.Ui;

namespace Tolva2.JourneyUi;

/// <summary>Cloth of a flag that waves in the wind. While its pole fades away, the cloth becomes flat.</summary>
sealed class WavingCloth(Element pole) : Element("Cloth")
{
    const int SliceCount = 32;

    /// <summary>How far the free end moves up and down, as a fraction of the cloth's height.</summary>
    const float WaveHeight = 0.08f;
    const float WavesPerWidth = 1.1f;
    const float WavesPerSecond = 0.8f;

    /// <summary>How dark the folds are that face away from the light, from 0 to 1.</summary>
    const float FoldShade = 0.24f;

    public Picture? Picture { get; set; }

    protected override void Draw(Painter painter)
    {
        if (Picture is null)
            return;
        var cloth = Picture.MakeQuad(LocalArea, Colour.White, painter.PictureResolution);
        for (var i = 0; i < SliceCount; i++)
        {
            var (left, right) = (i / (float)SliceCount, (i + 1f) / SliceCount);
            var slice = cloth.GetPart(new(left, 0), new(right, 1));
            var (leftLift, rightLift) = (GetLift(left), GetLift(right));
            slice.UpperLeft.Y += leftLift;
            slice.LowerLeft.Y += leftLift;
            slice.UpperRight.Y += rightLift;
            slice.LowerRight.Y += rightLift;
            painter.Add([slice], Vector2.Zero, GetTint(left));
        }
    }

    /// <summary>Returns how far the cloth is above its place at rest, for a fraction of the width from the pole.</summary>
    float GetLift(float fraction) =>
        MathF.Sin(GetPhase(fraction)) * pole.Alpha * WaveHeight * Height * MathF.Sqrt(fraction);

    /// <summary>Returns the light on the cloth, for a fraction of the width from the pole.</summary>
    Colour GetTint(float fraction)
    {
        var turnFromLight = (1 - MathF.Cos(GetPhase(fraction))) / 2 * Math.Min(1, 3 * fraction);
        return Colour.White.Darker(turnFromLight * FoldShade * pole.Alpha);
    }

    static float GetPhase(float fraction) =>
        (fraction * WavesPerWidth - Clock.UnscaledTime * WavesPerSecond) * MathF.Tau;
}
