using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>
/// A small cube that looks where it goes: the body stays upright, the eyes and a little lean follow the heading.
/// </summary>
public sealed class CharacterView : Visual
{
    /// <summary>Half the width of the body, in units of the canvas.</summary>
    const float Half = 40;
    const float LookAhead = 0.1f;

    static readonly Vector2 Size = new(Half * 3, Half * 3);

    readonly List<Quad> _quads = [];

    /// <summary>Where it looks; the length says how much.</summary>
    public Vector2 Heading { get; set; }

    public override Bounds Bounds => Engine.Bounds.Around(Position.XY(), 2);

    protected override void Draw(DrawList list)
    {
        _quads.Clear();
        _quads.Add(Body(Tint).QuadIn(Around(Vector2.Zero, Size), Colour.White));
        var look = new Vector2(Heading.X, Heading.Y * 0.6f) * Half * LookAhead;
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
            _quads.Add(
                Eye.QuadIn(
                    Around(new Vector2(side * Half * 0.3f, Half * -0.05f) + look, new(Half)),
                    Colour.White
                )
            );
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
            _quads.Add(
                Pupil.QuadIn(
                    Around(new Vector2(side * Half * 0.3f, Half * -0.09f) + look * 2, new(Half)),
                    Colour.White
                )
            );
        var scale = Object.WorldScale.X / ArenaScale.UnitsPerWorldUnit;
        var place = Matrix3x2.CreateScale(scale) * Matrix3x2.CreateTranslation(Position.XY());
        list.Add(
            System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_quads),
            place,
            Colour.White
        );
    }

    static Area Around(Vector2 centre, Vector2 size) =>
        new(centre.X - size.X / 2, centre.Y - size.Y / 2, size.X, size.Y);

    static Picture Eye =>
        Picture.Of("Eye", 64, 64, drawing =>
            drawing.Fill(Shape.Ellipse(32, 32, 13, 17), Colour.White)
        );

    static Picture Pupil => Picture.Of("Pupil", 64, 64, drawing =>
        {
            drawing.Fill(Shape.Ellipse(32, 32, 7, 10), Palette.Ink);
            drawing.Fill(Shape.Circle(30, 28, 2.4f), Colour.White);
        });

    static Picture Body(Colour colour) => Picture.Of($"Cube {colour.ToHex()}", 96, 96, drawing =>
        {
            drawing.Shadow(Shape.Ellipse(53, 76, 26, 11), Palette.Ink.WithAlpha(0.32f), 4, 0);
            drawing.Fill(Shape.Box(20, 28, 56, 48, 15), colour.Darker(0.3f));
            drawing.Fill(Shape.Box(20, 19, 56, 45, 15), colour);
            drawing.Fill(Shape.Box(25, 22, 46, 15, 7), colour.Lighter(0.45f).WithAlpha(0.75f));
        });
}
