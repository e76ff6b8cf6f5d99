namespace Tolva2.Ui;

/// <summary>As large as the canvas, but light and whatever else sticks out of it goes on beside it.</summary>
public class UnclippedCanvasElement : FullWidthElement
{
    protected override void OnExtraWidthChanged(float extraPerSide) => SetSize(Camera.CanvasSize);
}
