namespace Tolva2.Engine;

/// <summary>Reaches from side to side of the window, also where that is wider than the canvas. What is in it may stand there.</summary>
public class WindowFrame : Element
{
    float? _beyond;

    /// <summary>How wide the window is, in units of the canvas.</summary>
    public static float WindowWidth => GraphicsCard.Room.X * Camera.Canvas.X;

    /// <summary>
    /// How much larger things are than on a phone, whose sizes look lost in a wide window: as much as that is wider than high, up to
    /// a limit.
    /// </summary>
    public static float GrowthUpTo(float most) =>
        Math.Clamp(WindowWidth / Camera.Canvas.Y, 1, most);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Fit();
    }

    protected override void OnUpdate() => Fit();

    /// <summary>The window shows so much beside the canvas, on each side.</summary>
    protected virtual void Reach(float beyond) => Stretch(new(-beyond, 0, -beyond, 0));

    /// <summary>Follows the window. What is made ready before it is seen asks for that by itself.</summary>
    protected void Fit()
    {
        var beyond = (WindowWidth - Camera.Canvas.X) / 2;
        if (beyond == _beyond)
            return;
        _beyond = beyond;
        Reach(beyond);
    }
}
