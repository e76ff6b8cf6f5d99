namespace Tolva2.Ui;

/// <summary>Element with the size of the canvas. Children that extend beyond the canvas stay visible in a wide window.</summary>
public class UnclippedCanvasElement(string? name = null) : FullWidthElement(name)
{
    protected override void OnExtraWidthChanged(float extraPerSide) => SetSize(Camera.CanvasSize);
}
