using System.Globalization;
using Tolva2.Ui;

namespace Tolva2.Debugging;

/// <summary>A number or a text that is written first, and used when Enter or its button is pressed.</summary>
public sealed class InputField<T>(string name, T value, Action<T> entered, Func<T>? getValue = null)
    : TolvaField(name)
    where T : IParsable<T>
{
    const float InputWidth = 330;
    const int MaxTextLength = 80;

    /// <summary>Without groups of digits, for which "0,5" would be 5.</summary>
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

    /// <summary>What somebody writes stays there until the number changes elsewhere.</summary>
    protected internal override void Refresh()
    {
        if (getValue is null || getValue() is var value && value.Equals(Value))
            return;
        Value = value;
        _input?.SetText(Text);
    }

    /// <summary>Whoever only goes elsewhere has not asked for anything yet.</summary>
    void OnSubmitted(string text)
    {
        if (Input.WasPressed(Key.Enter))
            SubmitText();
    }

    /// <summary>What makes no sense gives way to what held before.</summary>
    void SubmitText()
    {
        TrySimulateInput(_input!.Text);
        _input.SetText(Text);
    }
}
