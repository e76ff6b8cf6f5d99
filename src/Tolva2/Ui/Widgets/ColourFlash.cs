namespace Tolva2.Ui;

/// <summary>Covers the whole window with a bright colour for a moment, for example when a chest bursts open.</summary>
public sealed class ColourFlash : FullWidthElement
{
    Colour _colour;

    public ColourFlash()
        : base("Flash") => (Alpha, IgnoresPointer) = (0, true);

    /// <summary>Shows the colour at once, and fades it out.</summary>
    /// <param name="strength">Opacity at the start, from 0 to 1.</param>
    public void Play(Colour colour, float strength, float seconds)
    {
        Tweens.Kill(this);
        SetAndRedraw(ref _colour, colour);
        Alpha = strength;
        _ = this.FadeTo(0, seconds).Ease(Ease.OutQuad);
    }

    /// <summary>Covers the canvas and the window beside it, even if the parent is smaller.</summary>
    protected override void OnExtraWidthChanged(float extraPerSide) =>
        SetSize(Camera.CanvasSize + new Vector2(2 * extraPerSide, 0));

    protected override void Draw(Painter painter) => painter.Fill(LocalArea, _colour);
}
