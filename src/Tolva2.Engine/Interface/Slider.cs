namespace Tolva2.Engine;

/// <summary>An element with a knob that the player drags to choose a value from 0 to 1.</summary>
public sealed class Slider : Element
{
    const float ArrowStep = 0.1f;

    public Slider(string? name = null)
        : base(name) => IsPointerTarget = true;

    /// <summary>Raised whenever the player moves the slider, even in the middle of a drag.</summary>
    public event Action<float>? Changed;

    /// <summary>Raised with the final value when a drag of the slider ends in any way, or when the player presses an arrow key.</summary>
    public event Action<float>? ChangeFinished;

    /// <summary>Raised whenever <see cref="Value"/> is set, whether by the player or by code.</summary>
    public event Action<float>? ValueSet;

    /// <summary>The part of the slider that moves with the value. It stays completely inside the slider.</summary>
    public Element? Knob { get; set; }

    public float Value
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, 1);
            Knob?.AnchoredPosition = new((field - 0.5f) * KnobRange, 0);
            Safely.Raise(ValueSet, field);
        }
    }

    protected internal override bool IsFocusable => true;

    protected internal override bool HandlesDrag(Vector2 movement) =>
        MathF.Abs(movement.X) > MathF.Abs(movement.Y);

    protected internal override void OnPointerDown(Vector2 canvasPosition) =>
        MoveKnobTo(canvasPosition);

    protected internal override void OnDrag(Vector2 canvasPosition, Vector2 movement) =>
        MoveKnobTo(canvasPosition);

    protected internal override void OnPointerUp(Vector2 canvasPosition, bool isInside) =>
        Safely.Raise(ChangeFinished, Value);

    /// <summary>Called when a list takes over the drag, or when the slider is hidden. The value has changed already.</summary>
    protected internal override void OnPointerCancelled() => Safely.Raise(ChangeFinished, Value);

    protected internal override bool OnArrowKey(Vector2 direction)
    {
        if (direction.X == 0)
            return false;
        ChangeValue(Value + direction.X * ArrowStep);
        Safely.Raise(ChangeFinished, Value);
        return true;
    }

    protected override void OnResized() => Value = Value;

    /// <summary>How far the knob can move, in canvas units.</summary>
    float KnobRange => Size.X - (Knob?.Width ?? 0);

    void MoveKnobTo(Vector2 canvasPosition)
    {
        if (KnobRange > 0)
            ChangeValue((CanvasToLocal(canvasPosition).X - LocalArea.Centre.X) / KnobRange + 0.5f);
    }

    void ChangeValue(float value)
    {
        Value = value;
        Safely.Raise(Changed, Value);
    }
}
