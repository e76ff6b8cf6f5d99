using System.Runtime.InteropServices;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>
/// A small cube that looks where it goes: the body stays upright, the eyes and a little lean follow the heading. It can jump
/// and fall, and its shadow stays on the ground.
/// </summary>
public sealed class CharacterView : Visual
{
    /// <summary>Half the width of the body, in units of the canvas.</summary>
    const float Half = 40;
    const float LookAhead = 0.1f;
    const float Lean = 0.07f;
    const float Squash = 0.2f;
    const float SquashSeconds = 0.35f;

    static readonly Vector2 Size = new(Half * 3, Half * 3);

    /// <summary>On what the cube stands, about which it leans and is squashed.</summary>
    static readonly Vector2 Foot = new(0, -Half);

    readonly List<Quad> _quads = [];
    Picture? _body;
    Colour _bodyColour;
    float _squash;

    /// <summary>Where it looks; the length says how much.</summary>
    public Vector2 Heading { get; set; }

    /// <summary>How high it is above the ground, in units of the world.</summary>
    public float Lift { get; private set; }

    public override Bounds Bounds =>
        Engine.Bounds.Around(Position.XY(), 2).With(Position.XY() + new Vector2(0, Lift + 2));

    public void Jump(float height, float seconds)
    {
        Tweens.Kill(this);
        Tweens
            .Sequence()
            .Append(LiftTo(height, seconds / 2).Ease(Ease.OutQuad))
            .Append(LiftTo(0, seconds / 2).Ease(Ease.InQuad))
            .WithTarget(this)
            .OnComplete(Land);
    }

    public void FallIn(float height, float seconds)
    {
        Tweens.Kill(this);
        Lift = height;
        LiftTo(0, seconds).Ease(Ease.InQuad).On(Pace.Unscaled).WithTarget(this).OnComplete(Land);
    }

    protected override void Draw(DrawList list)
    {
        _quads.Clear();
        if (_body is null || _bodyColour != Tint)
            (_body, _bodyColour) = (Body(Tint), Tint);
        _quads.Add(_body.QuadIn(Around(Vector2.Zero, Size), Colour.White));
        var look = new Vector2(Heading.X, Heading.Y * 0.6f) * Half * LookAhead;
        AddEyes(Eye, new Vector2(0, Half * -0.05f) + look);
        AddEyes(Pupil, new Vector2(0, Half * -0.09f) + look * 2);
        var pose =
            Matrix3x2.CreateScale(1 + _squash, 1 - _squash, Foot)
            * Matrix3x2.CreateTranslation(-Foot)
            * Matrix3x2.CreateSkew(Heading.X * Lean, 0)
            * Matrix3x2.CreateTranslation(Foot);
        var place =
            pose
            * Matrix3x2.CreateScale(Object.WorldScale.X / ArenaScale.UnitsPerWorldUnit)
            * Matrix3x2.CreateTranslation(Position.XY() + new Vector2(0, Lift));
        list.Add(CollectionsMarshal.AsSpan(_quads), place, Colour.White);
    }

    ValueTween<float> LiftTo(float height, float seconds) =>
        Tweens.To(() => Lift, value => Lift = value, height, seconds);

    void Land() =>
        Tweens
            .Number(Squash, 0, SquashSeconds, value => _squash = value)
            .Ease(Ease.OutElastic)
            .WithTarget(this);

    void AddEyes(Picture part, Vector2 centre)
    {
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
            _quads.Add(
                part.QuadIn(
                    Around(centre + new Vector2(side * Half * 0.3f, 0), new(Half)),
                    Colour.White
                )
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
            drawing.Fill(Shape.Box(20, 28, 56, 48, 15), colour.Darker(0.3f));
            drawing.Fill(Shape.Box(20, 19, 56, 45, 15), colour);
            drawing.Fill(Shape.Box(25, 22, 46, 15, 7), colour.Lighter(0.45f).WithAlpha(0.75f));
        });
}
