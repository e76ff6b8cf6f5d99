using System.Globalization;
using Tolva2.Ui;

namespace Tolva2.Debugging;

/// <summary>
/// Text field of the debug menu. The callback runs when the tester presses Enter or the button beside the field.
/// </summary>
public sealed class InputField<T>(string name, T value, Action<T> entered, Func<T>? getValue = null)
    : TolvaField(name)
    where T : IParsable<T>
{
    const float InputWidth = 330;
    const int MaxTextLength = 80;

    /// <summary>Number format without thousands separators. Otherwise, "0,5" would be read as 5.</summary>
    static readonly NumberFormatInfo Format = new() { NumberGroupSeparator = "" };

    TextField? _input;

    public T Value { get; private set; } = value;

    string Text => string.Create(CultureInfo.InvariantCulture, $"{Value}");

    public override bool TrySimulateInput(string? value = null)
    {
        if (!T.TryParse(value ?? Text, Format, out var parsed))
            return false;
        Value = parsed;
        entered(parsed);
        return true;
    }

    protected internal override Element RuntimeDraw(UiKit kit)
    {
        _input = kit.TextField(Name, "", OnSubmitted, InputWidth);
        _input.MaxLength = MaxTextLength;
        _input.SetText(Text);
        return MakeRow(
            kit,
            kit.Row(
                _input,
                kit.IconButton(
                    $"{Name} OK",
                    Icons.CheckMark,
                    Palette.PlayerBlue,
                    SubmitText,
                    ControlHeight
                )
            )
        );
    }

    /// <summary>Updates the text only if the value has changed, so that a text that is being typed is not overwritten.</summary>
    protected internal override void Refresh()
    {
        if (getValue is null || getValue() is var value && value.Equals(Value))
            return;
        Value = value;
        _input?.SetText(Text);
    }

    /// <summary>Applies the text only after Enter, and not if the text field loses the focus in another way.</summary>
    void OnSubmitted(string text)
    {
        if (Input.WasPressed(Key.Enter))
            SubmitText();
    }

    /// <summary>Applies the text. If it is invalid, the field shows the old value again.</summary>
    void SubmitText()
    {
        TrySimulateInput(_input!.Text);
        _input.SetText(Text);
    }
}
