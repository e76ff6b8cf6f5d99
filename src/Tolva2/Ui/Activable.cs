namespace Tolva2.Ui;

/// <summary>Base class for HUD elements that a screen activates when it opens and deactivates when it closes.</summary>
public abstract class Activable(string? name = null) : Element(name)
{
    public virtual void Activate() { }

    public virtual void Deactivate() { }
}
