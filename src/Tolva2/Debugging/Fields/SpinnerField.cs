using System.Globalization;
using Tolva2.Ui;

namespace Tolva2.Debugging;

/// <summary>Field of the debug menu for a whole number. The tester can type it, or use buttons to change it by one.</summary>
public sealed class SpinnerField(string name, int value, Action<int> changed, Func<int>? getValue)
    : TolvaField(name)
{
    const float InputWidth = 190;

    TextField? _input;

    public int Value { get; private set; } = value;

    public override bool TrySimulateInput(string? value = null)
    {
        if (!int.TryParse(value, CultureInfo.InvariantCulture, out var number))
            return false;
        Set(number);
        return true;
    }

    protected internal override Element RuntimeDraw(UiKit kit)
    {
        _input = kit.TextField(Name, $"{Value}", OnSubmitted, InputWidth);
        return MakeRow(kit, BetweenStepButtons(kit, _input, by => Set(Value + by)));
    }

    protected internal override void Refresh()
    {
        Value = getValue?.Invoke() ?? Value;
        if (_input is { IsBeingEdited: false })
            _input.SetText($"{Value}");
    }

    /// <summary>Applies the text only if the tester has changed it.</summary>
    void OnSubmitted(string text)
    {
        if (text != $"{Value}")
            TrySimulateInput(text);
    }

    void Set(int number)
    {
        Value = number;
        changed(number);
    }
}
