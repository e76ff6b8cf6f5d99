using System.Numerics;

namespace Tolva2.Engine;

/// <summary>Chooses a value from 0 to 1 by the place of the pointer on it.</summary>
public sealed class Slider : Element
{
    const float ArrowStep = 0.1f;

    public Slider() => TakesPointer = true;

    /// <summary>The player moves it.</summary>
    public event Action<float>? Changed;

    /// <summary>The player let it go.</summary>
    public event Action<float>? Chosen;

    /// <summary>The slider stands at another value, whoever moved it.</summary>
    public event Action<float>? Moved;

    /// <summary>Stands at the value, and wholly on the slider.</summary>
    public Element? Knob { get; set; }

    public float Value
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, 1);
            Knob?.AnchoredPosition = new((field - 0.5f) * Way, 0);
            Safely.Raise(Moved, field);
        }
    }

    protected internal override bool TakesFocus => true;

    protected internal override bool TakesDrag(Vector2 movement) =>
        MathF.Abs(movement.X) > MathF.Abs(movement.Y);

    protected internal override void OnPointerDown(Vector2 place) => Follow(place);

    protected internal override void OnDrag(Vector2 place, Vector2 by) => Follow(place);

    protected internal override void OnPointerUp(Vector2 place, bool isInside) =>
        Safely.Raise(Chosen, Value);

    protected internal override bool OnArrow(Vector2 direction)
    {
        if (direction.X == 0)
            return false;
        MoveTo(Value + direction.X * ArrowStep);
        Safely.Raise(Chosen, Value);
        return true;
    }

    protected override void OnResized() => Value = Value;

    /// <summary>How far the knob can be pushed.</summary>
    float Way => Size.X - (Knob?.Width ?? 0);

    void Follow(Vector2 place)
    {
        if (Way > 0)
            MoveTo((FromCanvas(place).X - Inside.Centre.X) / Way + 0.5f);
    }

    void MoveTo(float value)
    {
        Value = value;
        Safely.Raise(Changed, Value);
    }
}
