namespace Tolva2.Ui;

/// <summary>
/// Lights up everything behind it in the whole window for a moment, for example the sky when a chest bursts open. Put it behind
/// whatever the player should look at.
/// </summary>
public sealed class ColourFlash : FullCanvasElement
{
    /// <summary>Short enough that the player takes it for light, not for fog.</summary>
    const float Seconds = 0.15f;

    Colour _colour;

    public ColourFlash()
        : base("Flash") => (Alpha, IgnoresPointer, IsAdditive) = (0, true, true);

    /// <summary>Adds the colour at once, and fades it out.</summary>
    /// <param name="strength">How much of the colour is added at the start, from 0 to 1.</param>
    public void Play(Colour colour, float strength)
    {
        Tweens.Kill(this);
        SetAndRedraw(ref _colour, colour);
        Alpha = strength;
        _ = this.FadeTo(0, Seconds);
    }

    protected override void Draw(Painter painter) => painter.Fill(LocalArea, _colour);
}
