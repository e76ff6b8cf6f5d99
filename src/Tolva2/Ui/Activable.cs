namespace Tolva2.Ui;

/// <summary>A part of the screen of a match, which switches it on as it opens and off as it closes.</summary>
public abstract class Activable : Element
{
    public virtual void Activate() { }

    public virtual void Deactivate() { }
}
