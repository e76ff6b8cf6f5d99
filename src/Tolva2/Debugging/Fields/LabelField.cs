using Tolva2.Ui;

namespace Tolva2.Debugging;

/// <summary>Field of the debug menu that only shows a text.</summary>
public sealed class LabelField(string name, Func<string> value) : TolvaField(name)
{
    const float ValueWidth = 480;

    Label? _value;

    public string Value => value();

    public override bool TrySimulateInput(string? value = null) => false;

    protected internal override Element RuntimeDraw(UiKit kit)
    {
        var width = Name == "" ? Width : ValueWidth;
        var align = Name == "" ? TextAlign.Centre : TextAlign.Right;
        _value = kit.PlainText(Value, TextStyles.BodyText with { Size = 36, Align = align }, width);
        return Name == "" ? _value : MakeRow(kit, _value);
    }

    protected internal override void Refresh() => _value?.Text = Value;
}
