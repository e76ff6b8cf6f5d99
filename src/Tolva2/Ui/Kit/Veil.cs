namespace Tolva2.Ui;

/// <summary>Darkens the whole window as far as it is faded in, so that one looks at what stands on it.</summary>
public sealed class Veil : WindowFrame
{
    public static Veil Make()
    {
        var veil = New<Veil>("Veil");
        (veil.Alpha, veil.IsPassedThrough) = (0, true);
        return veil;
    }

    /// <summary>As high as the canvas, whatever it stands in.</summary>
    protected override void Reach(float beyond) =>
        SetSize(Camera.Canvas + new Vector2(2 * beyond, 0));

    protected override void Draw(Painter painter) => painter.Fill(Inside, Palette.Ink);
}
