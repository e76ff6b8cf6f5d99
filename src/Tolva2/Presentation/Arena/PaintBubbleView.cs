using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>One layer of a paint bubble around a small character: the paint or its white rim.</summary>
public sealed class PaintBubbleView(Picture layer) : Visual
{
    const float Diameter = 62;
    const float RimWidth = 5;

    static readonly Vector2 Middle = new(Diameter / 2);

    /// <summary>Size of the bubble, from 0 (invisible) to 1.</summary>
    public float Scale { get; set; } = 1;

    public override Bounds Bounds => Bounds.Around(Position.XY(), 1);

    protected override void Draw(DrawList list) =>
        list.Add(
            [layer.MakeQuad(new(-Middle.X, -Middle.Y, Diameter, Diameter), Colour.White)],
            Matrix3x2.CreateScale(Scale / ArenaScale.CanvasUnitsPerWorldUnit)
                * Matrix3x2.CreateTranslation(Position.XY()),
            Tint
        );

    public static Picture Paint =>
        Picture.GetOrMake("Bubble Paint", Diameter, Diameter, drawing =>
            drawing.Fill(MakeCircle(0), Colour.White)
        );

    public static Picture Rim =>
        Picture.GetOrMake("Bubble Rim", Diameter, Diameter, drawing =>
            drawing.Fill(MakeCircle(0).Without(MakeCircle(RimWidth)), Colour.White)
        );

    static Shape MakeCircle(float distanceFromEdge) =>
        Shape.Circle(Middle.X, Middle.Y, Middle.X - distanceFromEdge);
}
