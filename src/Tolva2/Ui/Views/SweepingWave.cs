namespace Tolva2.Ui;

/// <summary>
/// A wave of water along the left edge of a view that fills the window. While the view slides out, the wave seems to wash it away.
/// </summary>
sealed class SweepingWave() : FullWidthElement("Wave")
{
    public const float WaveWidth = 560;

    /// <summary>Height of the picture. It is stretched to the height of the window.</summary>
    const float PictureHeight = 1920;
    const float StepHeight = 16;

    /// <summary>Distance between the edge of the foam and the end of the picture, in the middle of its swings.</summary>
    const float FoamMargin = 60;
    const float FoamWidth = 26;
    const float RippleWidth = 60;

    static Picture WavePicture =>
        Picture.GetOrMake("Sweeping wave", WaveWidth, PictureHeight, drawing =>
        {
            drawing.Fill(MakeBand(0), Colour.White);
            drawing.Fill(MakeBand(FoamWidth), Palette.WaterTop, Palette.WaterBottom);
            drawing.Fill(MakeBand(FoamWidth + RippleWidth), Colour.White.WithAlpha(0.25f));
            drawing.Fill(MakeBand(FoamWidth + 2 * RippleWidth), Colour.White.WithAlpha(0.25f));
        });

    protected override void Draw(Painter painter) =>
        painter.Add(
            WavePicture,
            new(LocalArea.X - WaveWidth / 2, LocalArea.Y, WaveWidth, LocalArea.Height),
            Colour.White
        );

    /// <summary>Returns the area between the two uneven edges of the wave.</summary>
    /// <param name="inset">Distance from the outer edges of the foam.</param>
    static Shape MakeBand(float inset)
    {
        var (left, right) = (new List<Vector2>(), new List<Vector2>());
        for (var y = 0f; y <= PictureHeight; y += StepHeight)
        {
            left.Add(new(FoamMargin + inset + GetSwing(y), y));
            right.Add(new(WaveWidth - FoamMargin - inset + GetSwing(y + PictureHeight / 3), y));
        }
        right.Reverse();
        return Shape.Polygon([.. left, .. right]);
    }

    static float GetSwing(float y) => 34 * MathF.Sin(y / 130) + 18 * MathF.Sin(y / 47 + 1);
}
