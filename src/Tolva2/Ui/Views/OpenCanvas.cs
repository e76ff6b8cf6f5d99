namespace Tolva2.Ui;

/// <summary>As large as the canvas, but light and whatever else sticks out of it goes on beside it.</summary>
public class OpenCanvas : WindowFrame
{
    protected override void Reach(float beyond) => SetSize(Camera.Canvas);
}
