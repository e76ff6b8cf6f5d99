using Tolva2.Ui;

namespace Tolva2.Debugging;

/// <summary>One line of a testers' page.</summary>
public abstract class TolvaField(string name)
{
    internal const float Width = 900;

    protected const float ControlHeight = 84;

    static readonly TextStyle NameStyle = TextStyles.Strong with { Size = 38 };

    public string Name => name;

    /// <summary>Makes what shows the field and lets a hand change it.</summary>
    protected internal abstract Element RuntimeDraw(UiKit kit);

    /// <summary>Shows what holds now. Called in each frame while the field is seen.</summary>
    protected internal virtual void Refresh() { }

    /// <summary>
    /// Does what a tester would do by hand: writes the value and uses it, or only presses where there is none. False when
    /// that means nothing here.
    /// </summary>
    public abstract bool TrySimulateInput(string? value = null);

    /// <summary>The name, and what belongs to it at the other end.</summary>
    protected Element MakeRow(UiKit kit, Element control) =>
        kit.LabelledRow(kit.PlainText(name, NameStyle, width: 1), control, Width);

    /// <summary>Something between two buttons that lead to what comes before and after it.</summary>
    protected StackPanel Steps(UiKit kit, Element middle, Action<int> step)
    {
        return kit.Row(Button("<", -1), middle, Button(">", 1));

        Element Button(string sign, int by) =>
            RaisedButton
                .Make<RaisedButton>(name + sign, new(ControlHeight), Palette.PlayerBlue, () =>
                    step(by)
                )
                .With(kit.PlainText(sign, TextStyles.Strong with { Size = 44 }));
    }
}
