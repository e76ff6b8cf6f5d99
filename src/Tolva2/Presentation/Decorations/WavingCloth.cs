using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>A picture that waves like a flag in the wind. Its left edge stays at the pole.</summary>
sealed class WavingCloth() : Element("Cloth")
{
    const int SliceCount = 32;

    /// <summary>How far the free end moves up and down, as a fraction of the cloth's height.</summary>
    const float WaveHeight = 0.08f;
    const float WavesPerWidth = 1.1f;
    const float WavesPerSecond = 0.8f;

    /// <summary>How dark the folds are that face away from the light, from 0 to 1.</summary>
    const float FoldShade = 0.24f;

    /// <summary>Thickness of the cloth, as a fraction of its height.</summary>
    const float Thickness = 0.05f;

    static readonly Colour BackColour = Palette.GroundSide;

    public Picture? Picture { get; set; }

    /// <summary>How strongly the cloth waves, from 0 (flat) to 1.</summary>
    public float WaveStrength { get; set; } = 1;

    protected override void Draw(Painter painter)
    {
        if (Picture is null)
            return;
        var cloth = Picture.MakeQuad(LocalArea, Colour.White, painter.PictureResolution);
        DrawSlices(painter, cloth, -Thickness * Height * WaveStrength, isBack: true);
        DrawSlices(painter, cloth, 0, isBack: false);
    }

    void DrawSlices(Painter painter, in Quad cloth, float offsetY, bool isBack)
    {
        for (var i = 0; i < SliceCount; i++)
        {
            var (left, right) = (i / (float)SliceCount, (i + 1f) / SliceCount);
            var slice = cloth.GetPart(new(left, 0), new(right, 1));
            var (leftLift, rightLift) = (GetLift(left) + offsetY, GetLift(right) + offsetY);
            slice.UpperLeft.Y += leftLift;
            slice.LowerLeft.Y += leftLift;
            slice.UpperRight.Y += rightLift;
            slice.LowerRight.Y += rightLift;
            if (isBack)
                painter.Add(slice, BackColour, BackColour);
            else
                painter.Add(slice, GetTint(left), GetTint(right));
        }
    }

    /// <summary>Returns how far the cloth is above its place at rest, for a fraction of the width from the pole.</summary>
    float GetLift(float fraction) =>
        MathF.Sin(GetPhase(fraction)) * WaveStrength * WaveHeight * Height * MathF.Sqrt(fraction);

    /// <summary>Returns the light on the cloth, for a fraction of the width from the pole.</summary>
    Colour GetTint(float fraction)
    {
        var turnFromLight = (1 - MathF.Cos(GetPhase(fraction))) / 2 * Math.Min(1, 3 * fraction);
        return Colour.White.Darker(turnFromLight * FoldShade * WaveStrength);
    }

    static float GetPhase(float fraction) =>
        (fraction * WavesPerWidth - Clock.UnscaledTime * WavesPerSecond) * MathF.Tau;
}
