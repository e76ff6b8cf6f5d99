namespace Tolva2.Engine;

/// <summary>A button that each click switches on or off.</summary>
public class Toggle : Button
{
    public Toggle(string? name = null)
        : base(name) => Click += () => Set(!IsOn);

    public event Action<bool>? Changed;

    public bool IsOn { get; private set; }

    /// <summary>Optional group in which only one toggle can be on. A click on that toggle does not turn it off.</summary>
    public ToggleGroup? Group { get; set; }

    /// <summary>Switches the toggle on or off. In a <see cref="Group"/>, switching on turns off all other toggles.</summary>
    /// <param name="silently">True to raise no <see cref="Changed"/> event, for a change that was made elsewhere.</param>
    public void Set(bool isOn, bool silently = false)
    {
        if (IsOn == isOn)
            return;
        IsOn = isOn;
        if (isOn)
            Group?.Select(this, silently);
        OnSwitched();
        if (!silently)
            Safely.Raise(Changed, isOn);
    }

    protected override bool IsClickable => Group is null || !IsOn;

    /// <summary>Called after <see cref="IsOn"/> has changed, so that a subclass can show the new state.</summary>
    protected virtual void OnSwitched() { }
}

/// <summary>A group of toggles of which only one can be on at a time, like radio buttons.</summary>
public sealed class ToggleGroup
{
    public Toggle? SelectedToggle { get; private set; }

    internal void Select(Toggle toggle, bool silently)
    {
        var before = SelectedToggle;
        SelectedToggle = toggle;
        before?.Set(false, silently);
    }
}
