using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>The shadow on the ground where a character is about to land.</summary>
public sealed class LandingShadowView : Visual
{
    /// <summary>In units of the canvas.</summary>
    const float Size = 110;

    public Vector2 Place { get; set; }

    public override Bounds Bounds => Bounds.Around(Place, Size / 2 / ArenaScale.UnitsPerWorldUnit);

    static Picture Shadow =>
        Picture.Of("Landing shadow", Size, Size, drawing =>
            drawing.Glow(
                Shape.Circle(Size / 2, Size / 2, Size / 2),
                Palette.Ink.WithAlpha(0.45f),
                Palette.Ink.WithAlpha(0)
            )
        );

    protected override void Draw(DrawList list) =>
        list.Add(
            [Shadow.QuadIn(new(-Size / 2, -Size / 2, Size, Size), Colour.White)],
            Matrix3x2.CreateScale(1 / ArenaScale.UnitsPerWorldUnit)
                * Matrix3x2.CreateTranslation(Place),
            Colour.White
        );
}
