using Tolva2.Ui;

namespace Tolva2.Debugging;

/// <summary>Base class for the fields on a page of the debug menu.</summary>
public abstract class TolvaField(string name)
{
    internal const float Width = 900;

    protected const float ControlHeight = 84;

    static readonly TextStyle NameStyle = TextStyles.Strong with { Size = 38 };

    public string Name => name;

    /// <summary>Creates the elements that show the field and let the tester change it.</summary>
    protected internal abstract Element RuntimeDraw(UiKit kit);

    /// <summary>Shows the current value. Called in each frame while the section of the field is open.</summary>
    protected internal virtual void Refresh() { }

    /// <summary>
    /// Does what a tester would do by hand, so that scripts can use the field: enters and confirms the value, or clicks the
    /// button. Returns false if the value is invalid or the field cannot be used.
    /// </summary>
    public abstract bool TrySimulateInput(string? value = null);

    /// <summary>Makes a row with the name of the field on one side and the control on the other.</summary>
    protected Element MakeRow(UiKit kit, Element control) =>
        kit.LabelledRow(kit.PlainText(name, NameStyle, width: 1), control, Width);

    /// <summary>Places the element between two buttons, which call step with -1 and 1.</summary>
    protected StackPanel BetweenStepButtons(UiKit kit, Element middle, Action<int> step)
    {
        return kit.Row(Button("<", -1), middle, Button(">", 1));

        Element Button(string sign, int by) =>
            new RaisedButton(name + sign, new(ControlHeight), Palette.PlayerBlue, () =>
                step(by)
            ).With(kit.PlainText(sign, TextStyles.Strong with { Size = 44 }));
    }
}
