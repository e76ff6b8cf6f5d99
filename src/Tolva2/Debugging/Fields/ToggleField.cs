using Tolva2.Ui;

namespace Tolva2.Debugging;

/// <summary>Field of the debug menu with an on/off switch.</summary>
public sealed class ToggleField(string name, bool value, Action<bool> changed, Func<bool>? getValue)
    : TolvaField(name)
{
    ToggleSwitch? _switch;

    public bool Value { get; private set; } = value;

    /// <summary>Turns the switch "on" or "off". Without a value, changes it to the other state.</summary>
    public override bool TrySimulateInput(string? value = null)
    {
        bool? wanted = value?.ToLowerInvariant() switch
        {
            null => !Value,
            "on" or "true" => true,
            "off" or "false" => false,
            _ => null,
        };
        if (wanted is not { } isOn)
            return false;
        Set(isOn);
        return true;
    }

    protected internal override Element RuntimeDraw(UiKit kit) =>
        MakeRow(kit, _switch = kit.ToggleSwitch(Name, Value, Set));

    protected internal override void Refresh()
    {
        Value = getValue?.Invoke() ?? Value;
        if (_switch is not null && _switch.IsOn != Value)
            _switch.Show(Value);
    }

    void Set(bool isOn)
    {
        Value = isOn;
        changed(isOn);
    }
}
