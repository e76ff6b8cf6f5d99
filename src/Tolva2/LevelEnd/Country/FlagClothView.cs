using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.LevelEnd;

/// <summary>A flag that waves in the wind. Its left edge stays at the pole.</summary>
sealed class FlagClothView() : Element("Cloth")
{
    const int SliceCount = 24;

    /// <summary>How far the free end of the flag moves up and down, as a fraction of the height.</summary>
    const float WaveHeight = 0.07f;
    const float WavesPerWidth = 1.1f;
    const float WavesPerSecond = 0.8f;

    /// <summary>How dark the folds are that face away from the light, from 0 to 1.</summary>
    const float FoldShade = 0.3f;

    /// <summary>Thickness of the cloth, as a fraction of the height.</summary>
    const float Thickness = 0.05f;

    static readonly Colour BackColour = Palette.GroundSide;

    public Picture? Picture { get; set; }

    protected override void Draw(Painter painter)
    {
        if (Picture is null)
            return;
        var cloth = Picture.MakeQuad(LocalArea, Colour.White, painter.PictureResolution);
        DrawSlices(painter, cloth, new(0, -Thickness * Height), isBack: true);
        DrawSlices(painter, cloth, Vector2.Zero, isBack: false);
    }

    void DrawSlices(Painter painter, in Quad cloth, Vector2 offset, bool isBack)
    {
        for (var i = 0; i < SliceCount; i++)
        {
            var (left, right) = (i / (float)SliceCount, (i + 1f) / SliceCount);
            var slice = cloth.GetPart(new(left, 0), new(right, 1));
            var (leftLift, rightLift) = (GetLift(left), GetLift(right));
            slice.UpperLeft.Y += leftLift;
            slice.LowerLeft.Y += leftLift;
            slice.UpperRight.Y += rightLift;
            slice.LowerRight.Y += rightLift;
            var shade = (1 - MathF.Cos(GetPhase(left))) / 2 * FoldShade * Math.Min(1, 3 * left);
            painter.Add(
                new ReadOnlySpan<Quad>(in slice),
                offset,
                isBack ? BackColour : Colour.White.Darker(shade)
            );
        }
    }

    /// <summary>Returns how far the cloth is above its place at rest, for a fraction of the width from the pole.</summary>
    float GetLift(float fraction) =>
        MathF.Sin(GetPhase(fraction)) * WaveHeight * Height * MathF.Sqrt(fraction);

    static float GetPhase(float fraction) =>
        (fraction * WavesPerWidth - Clock.UnscaledTime * WavesPerSecond) * MathF.Tau;
}
