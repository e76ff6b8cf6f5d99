using System.Numerics;

namespace Tolva2.Engine;

/// <summary>Chooses a value from 0 to 1 by the place of the pointer on it.</summary>
public sealed class Slider : Element
{
    public Slider() => TakesPointer = true;

    public event Action<float>? Changed;

    /// <summary>Moved to the place of the value.</summary>
    public Element? Knob { get; set; }

    /// <summary>Filled up to the value.</summary>
    public Image? Bar { get; set; }

    public float Value
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, 1);
            if (Knob is not null)
                Knob.AnchoredPosition = new(field * Size.X, 0);
            if (Bar is not null)
                Bar.Width = field * Size.X;
        }
    }

    protected internal override bool TakesDrag(Vector2 movement) =>
        MathF.Abs(movement.X) > MathF.Abs(movement.Y);

    protected internal override void OnPointerDown(Vector2 place) => Follow(place);

    protected internal override void OnDrag(Vector2 place, Vector2 by) => Follow(place);

    protected override void OnResized() => Value = Value;

    void Follow(Vector2 place)
    {
        if (!Matrix3x2.Invert(ToCanvas, out var back) || Size.X <= 0)
            return;
        Value = (Vector2.Transform(place, back).X - Inside.X) / Size.X;
        Safely.Raise(Changed, Value, nameof(Changed));
    }
}

/// <summary>A line that the player can write in.</summary>
public sealed class TextField : Element
{
    public TextField() => TakesPointer = true;

    public event Action<string>? Changed;

    /// <summary>The player pressed Enter or went elsewhere.</summary>
    public event Action<string>? Submitted;

    public Label Label { get; set; } = null!;

    public int LongestText { get; set; } = 20;

    public bool IsFocused { get; private set; }

    public string Text { get; private set; } = "";

    public void SetText(string text)
    {
        Text = new string([.. text.Where(letter => !char.IsControl(letter))]);
        if (Text.Length > LongestText)
            Text = Text[..LongestText];
        Label.Text = IsFocused ? $"{Text}|" : Text;
    }

    protected internal override void OnPointerDown(Vector2 place)
    {
        IsFocused = true;
        SetText(Text);
    }

    protected override void OnUpdate()
    {
        if (!IsFocused)
            return;
        if (Input.WasPressed(Key.Enter) || (Input.WasPointerPressed && !Contains(Input.Pointer)))
        {
            Submit();
            return;
        }
        var text = Text + Input.Typed;
        if (Input.WasPressed(Key.Backspace) && text.Length > 0)
            text = text[..^1];
        if (text == Text)
            return;
        SetText(text);
        Safely.Raise(Changed, Text, nameof(Changed));
    }

    protected override void OnDisabled()
    {
        if (IsFocused)
            Submit();
        base.OnDisabled();
    }

    void Submit()
    {
        IsFocused = false;
        SetText(Text);
        Safely.Raise(Submitted, Text, nameof(Submitted));
    }
}
