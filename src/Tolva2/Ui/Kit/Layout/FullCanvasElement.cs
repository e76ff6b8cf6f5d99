namespace Tolva2.Ui;

/// <summary>Base class for elements as wide as the window and as high as the canvas, even if their parent is smaller.</summary>
public abstract class FullCanvasElement(string? name = null) : FullWidthElement(name)
{
    protected override void OnExtraWidthChanged(float extraPerSide) =>
        SetSize(Camera.CanvasSize + new Vector2(2 * extraPerSide, 0));
}
