using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>
/// An island in the sea with a round stage, on which a prize or a character stands. It is seen from above at an angle, so that the
/// middle of the stage is the centre of this element.
/// </summary>
public sealed class IslandView : Element
{
    const float Thickness = 44;

    /// <summary>Height of a circle on the ground, as a fraction of its width.</summary>
    const float Tilt = 0.46f;

    static readonly Vector2 PictureSize = new(1080, 660);

    readonly Image _image = new("Island");

    /// <summary>Makes an element that is empty until <see cref="Show"/> is called.</summary>
    public IslandView()
    {
        SetSize(PictureSize);
        Add(_image);
        _image.FillParent();
    }

    /// <summary>Shows the island with a stage in this colour.</summary>
    public void Show(Colour stage) =>
        _image.Picture = Picture.GetOrMake(
            $"Island {stage.ToHex()}",
            PictureSize.X,
            PictureSize.Y,
            drawing => Draw(drawing, stage),
            overhang: 40
        );

    static void Draw(DrawingContext drawing, Colour stage)
    {
        var (meadow, palm) = (Grounds.Meadow, DecorationPictures.Palm());
        var foam = MakeDisc(470).Transformed(0, Thickness);
        drawing.Stroke(foam, Colour.White.WithAlpha(0.4f), 50);
        DrawSlab(470, Thickness, meadow.Top, meadow.Side);
        DrawSlab(340, 16, stage, stage.Darker(0.35f));
        foreach (var x in (float[])[108, 768])
            drawing.DrawAt(new(x, -20), () => drawing.Draw(palm), scale: 1.6f);

        void DrawSlab(float radius, float thickness, Colour top, Colour side)
        {
            var disc = MakeDisc(radius);
            drawing.DrawSide(disc, thickness, side);
            drawing.Fill(disc, top);
            drawing.Stroke(disc, Colour.White.WithAlpha(0.7f), 6);
        }
    }

    static Shape MakeDisc(float radius) =>
        Shape.Ellipse(PictureSize.X / 2, PictureSize.Y / 2, radius, radius * Tilt);
}
