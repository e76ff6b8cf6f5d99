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

    /// <summary>Moved to the place of the value.</summary>
    public Element? Knob { get; set; }

    /// <summary>Filled up to the value.</summary>
    public Element? Bar { get; set; }

    public float Value
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, 1);
            Knob?.AnchoredPosition = new(field * Size.X, 0);
            Bar?.Width = field * Size.X;
        }
    }

    protected internal override bool TakesFocus => true;

    protected internal override bool TakesDrag(Vector2 movement) =>
        MathF.Abs(movement.X) > MathF.Abs(movement.Y);

    protected internal override void OnPointerDown(Vector2 place) => Follow(place);

    protected internal override void OnDrag(Vector2 place, Vector2 by) => Follow(place);

    protected internal override void OnPointerUp(Vector2 place, bool isInside) =>
        Safely.Raise(Chosen, Value, nameof(Chosen));

    protected internal override bool OnArrow(Vector2 direction)
    {
        if (direction.X == 0)
            return false;
        MoveTo(Value + direction.X * ArrowStep);
        Safely.Raise(Chosen, Value, nameof(Chosen));
        return true;
    }

    protected override void OnResized() => Value = Value;

    void Follow(Vector2 place)
    {
        if (Size.X > 0)
            MoveTo((FromCanvas(place).X - Inside.X) / Size.X);
    }

    void MoveTo(float value)
    {
        Value = value;
        Safely.Raise(Changed, Value, nameof(Changed));
    }
}
