namespace Tolva2.Engine;

/// <summary>Reaches from side to side of the window, also where that is wider than the canvas. What is in it may stand there.</summary>
public sealed class WindowFrame : Element
{
    float? _beyond;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Fit();
    }

    protected override void OnUpdate() => Fit();

    void Fit()
    {
        var beyond = (GraphicsCard.Room.X - 1) * Camera.Canvas.X / 2;
        if (beyond == _beyond)
            return;
        _beyond = beyond;
        Stretch(new(-beyond, 0, -beyond, 0));
    }
}
