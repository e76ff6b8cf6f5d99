namespace Tolva2.Ui;

/// <summary>Darkens the whole window as far as it is faded in, so that one looks at what stands on it.</summary>
public sealed class DarkOverlay : FullWidthElement
{
    public static DarkOverlay Make()
    {
        var veil = New<DarkOverlay>("Veil");
        (veil.Alpha, veil.IgnoresPointer) = (0, true);
        return veil;
    }

    /// <summary>As high as the canvas, whatever it stands in.</summary>
    protected override void OnExtraWidthChanged(float extraPerSide) =>
        SetSize(Camera.CanvasSize + new Vector2(2 * extraPerSide, 0));

    protected override void Draw(Painter painter) => painter.Fill(LocalArea, Palette.Ink);
}
