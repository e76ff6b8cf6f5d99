namespace Tolva2.Engine;

/// <summary>A button that each click switches on or off.</summary>
public class Toggle : Button
{
    public Toggle(string? name = null)
        : base(name) => Click += () => Set(!IsOn);

    public event Action<bool>? Changed;

    public bool IsOn { get; private set; }

    /// <summary>Switches the toggle on or off.</summary>
    /// <param name="silently">True to raise no <see cref="Changed"/> event, for a change that was made elsewhere.</param>
    public void Set(bool isOn, bool silently = false)
    {
        if (IsOn == isOn)
            return;
        IsOn = isOn;
        OnSwitched();
        if (!silently)
            Safely.Raise(Changed, isOn);
    }

    /// <summary>Called after <see cref="IsOn"/> has changed, so that a subclass can show the new state.</summary>
    protected virtual void OnSwitched() { }
}
