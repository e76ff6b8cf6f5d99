namespace Tolva2.Engine;

/// <summary>A button that stays on or off.</summary>
public class Toggle : Button
{
    public Toggle() => Click += () => Set(!IsOn);

    public event Action<bool>? Changed;

    public bool IsOn { get; private set; }

    /// <summary>Of all toggles with the same group, one is on; the player cannot switch that one off.</summary>
    public ToggleGroup? Group { get; set; }

    /// <param name="silently">Nobody hears of it: the toggle only follows what happened elsewhere.</param>
    public void Set(bool isOn, bool silently = false)
    {
        if (IsOn == isOn)
            return;
        IsOn = isOn;
        if (isOn)
            Group?.Choose(this, silently);
        OnSwitched();
        if (!silently)
            Safely.Raise(Changed, isOn);
    }

    protected override bool CanClick => Group is null || !IsOn;

    /// <summary>Shows the new state.</summary>
    protected virtual void OnSwitched() { }
}

/// <summary>Lets one toggle be on at a time.</summary>
public sealed class ToggleGroup
{
    public Toggle? Chosen { get; private set; }

    internal void Choose(Toggle toggle, bool silently)
    {
        var before = Chosen;
        Chosen = toggle;
        before?.Set(false, silently);
    }
}
