using System.Numerics;

namespace Tolva2.Engine;

/// <summary>Reaches from edge to edge of the window, also where that shows more than the canvas. What is in it may stand there.</summary>
public sealed class WindowFrame : Element
{
    Vector2? _beyond;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Fit();
    }

    protected override void OnUpdate() => Fit();

    void Fit()
    {
        var beyond = (GraphicsCard.Room - Vector2.One) * Camera.Canvas / 2;
        if (beyond == _beyond)
            return;
        _beyond = beyond;
        Stretch(new(-beyond.X, -beyond.Y, -beyond.X, -beyond.Y));
    }
}
