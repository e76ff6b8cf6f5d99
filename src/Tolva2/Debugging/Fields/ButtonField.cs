using Tolva2.Ui;

namespace Tolva2.Debugging;

/// <summary>Field of the debug menu that is a button.</summary>
public sealed class ButtonField(string name, Action click, Func<bool>? isEnabled) : TolvaField(name)
{
    /// <summary>Size of a short button. Two of them fit into a row.</summary>
    internal static readonly Vector2 Size = new((Width - Gap) / 2, 96);

    internal const float Gap = 20;

    /// <summary>Number of characters. A button with a longer name takes up a whole row.</summary>
    const int MaxHalfWidthNameLength = 24;

    RaisedButton? _button;

    internal bool NeedsFullWidth => Name.Length > MaxHalfWidthNameLength;

    bool IsEnabled => isEnabled is null || isEnabled();

    public override bool TrySimulateInput(string? value = null)
    {
        if (!IsEnabled)
            return false;
        click();
        return true;
    }

    protected internal override Element RuntimeDraw(UiKit kit)
    {
        var size = NeedsFullWidth ? Size with { X = Width } : Size;
        _button = new RaisedButton(Name, size, Palette.PlayerBlue, click).With(
            kit.PlainText(Name, TextStyles.Strong with { Size = 34, Wraps = false })
        );
        Refresh();
        return _button;
    }

    protected internal override void Refresh()
    {
        if (_button is not null && _button.IsLocked == IsEnabled)
            _button.IsLocked = !IsEnabled;
    }
}
