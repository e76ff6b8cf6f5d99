using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>
/// A small cube that looks where it goes: the body stays upright and tilted towards the viewer, the eyes and a little lean follow
/// the heading.
/// </summary>
public sealed class CharacterView : Visual
{
    /// <summary>In units of the world.</summary>
    const float Width = 72 / ArenaScale.UnitsPerWorldUnit;
    const float Tilt = 20;
    const float Lean = 9;
    const float LookAhead = 0.06f;

    /// <summary>Where it looks; the length says how much.</summary>
    public Vector2 Heading { get; set; }

    public bool HasCrown { get; set; }

    /// <summary>Shown by itself and from all sides: without a shadow on the ground.</summary>
    public bool IsFigure { get; init; }

    public override Bounds Bounds => Bounds.Around(Position.XY(), Width * 1.5f);

    protected override void Draw(DrawList list)
    {
        // A character's object turns with its heading, but only a figure is there to be turned.
        var ground = IsFigure
            ? Object.ToWorldMatrix
            : Matrix4x4.CreateScale(Object.WorldScale) * Matrix4x4.CreateTranslation(Position);
        var place =
            Matrix4x4.CreateFromQuaternion(
                Maths.Turn(Tilt + Heading.Y * Lean / 2, -Heading.X * Lean, -Heading.X * Lean / 3)
            )
            * Matrix4x4.CreateScale(Width)
            * ground;
        if (!IsFigure)
            list.AddPicture(Shadow, new(Width * 1.7f), ground, Tint.WithAlpha(1));
        list.Use(IsFigure ? Toy.Solid : Toy.Flat);
        list.Add(Toy.Body, place, Tint);
        var look = Heading.WithZ(0) * LookAhead;
        list.Add(Toy.Eyes, Matrix4x4.CreateTranslation(look) * place, Colour.White);
        list.Add(Toy.Pupils, Matrix4x4.CreateTranslation(look * 1.8f) * place, Colour.White);
        list.Use(null);
        if (HasCrown)
            list.AddPicture(
                Crown,
                new(Width * 0.8f),
                Matrix4x4.CreateTranslation(0, Width * 0.62f, 0) * ground,
                Colour.White
            );
    }

    static Picture Shadow =>
        Picture.Of("Shadow of a cube", 120, 120, drawing =>
            drawing.Shadow(Shape.Ellipse(69, 94, 38, 16), Palette.Ink.WithAlpha(0.32f), 7, 0)
        );

    static Picture Crown => Picture.Of("Crown", 100, 100, drawing =>
        {
            var crown = Shape.Polygon(
                new(12, 84),
                new(8, 40),
                new(32, 58),
                new(50, 22),
                new(68, 58),
                new(92, 40),
                new(88, 84)
            );
            drawing.Line(crown, "#B26A00", 11);
            drawing.Fill(crown, "#FFCB2E");
        });
}
