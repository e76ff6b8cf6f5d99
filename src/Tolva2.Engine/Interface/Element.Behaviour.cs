using System.Numerics;

namespace Tolva2.Engine;

/// <summary>How an element is seen and reached, and what its classes can say to that.</summary>
public partial class Element
{
    static readonly Dictionary<Type, bool> DrawnClasses = [];

    /// <summary>What it drew last, while that holds.</summary>
    internal KeptLook? Look;

    /// <summary>Whether its class has a look at all; many only hold others together.</summary>
    internal bool IsDrawn { get; }

    public Element()
    {
        var type = GetType();
        if (!DrawnClasses.TryGetValue(type, out var isDrawn))
            DrawnClasses[type] = isDrawn =
                ((Action<Painter>)Draw).Method.DeclaringType != typeof(Element);
        IsDrawn = isDrawn;
    }

    /// <summary>How visible this and everything in it is. What cannot be seen cannot be pressed either.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>Whether this and what is in it answers to the pointer.</summary>
    public bool IsInteractive { get; set; } = true;

    /// <summary>Whether the pointer stops here and does not reach what lies below.</summary>
    public bool TakesPointer { get; set; }

    /// <summary>The pointer goes through this and everything in it.</summary>
    public bool IsPassedThrough { get; set; }

    /// <summary>Hides what sticks out of the rectangle.</summary>
    public bool Clips { get; set; }

    /// <summary>
    /// What it draws is not seen itself: everything in it is seen only there, bodies and particles too. A mask in a mask cuts
    /// further.
    /// </summary>
    public bool Masks { get; set; }

    /// <summary>The parent's layout leaves it alone.</summary>
    public bool IgnoresLayout
    {
        get;
        set
        {
            field = value;
            Interface.NeedsLayout = true;
        }
    }

    /// <summary>Takes the room that is left in its row or column.</summary>
    public bool FillsRest { get; set; }

    /// <summary>
    /// With an order, this and everything in it is a layer of its own: it lies over all layers with a smaller order, wherever
    /// it stands in the tree, and nothing around it clips it.
    /// </summary>
    public int? Order
    {
        get;
        set
        {
            field = value;
            Interface.Sort(this);
        }
    }

    /// <summary>Whether keys and pad can choose it.</summary>
    protected internal virtual bool TakesFocus => false;

    /// <summary>What their frame surrounds then, on the canvas.</summary>
    protected internal virtual Area FocusArea => CanvasArea;

    /// <summary>
    /// Whether pressing it costs the player something. Keys and pad then begin elsewhere, so that no press that was meant for
    /// something else pays.
    /// </summary>
    public virtual bool IsCostly { get; set; }

    /// <summary>
    /// Whether what it draws stays as it is until it moves, fades or calls <see cref="Redraw"/>. Without this it is drawn anew
    /// in each frame.
    /// </summary>
    protected internal virtual bool KeepsLook => false;

    /// <summary>Adds what it looks like; the painter knows place, visibility and clip.</summary>
    protected internal virtual void Draw(Painter painter) { }

    /// <summary>Puts the children where they belong, once all sizes in them are known.</summary>
    protected internal virtual void Arrange() { }

    protected internal virtual void OnPointerDown(Vector2 place) { }

    /// <summary>The pointer was let go; inside, if it still stood on the element.</summary>
    protected internal virtual void OnPointerUp(Vector2 place, bool isInside) { }

    /// <summary>The pointer moved by this much while it was held.</summary>
    protected internal virtual void OnDrag(Vector2 place, Vector2 by) { }

    /// <summary>The press turned into something else, or the element was switched off.</summary>
    protected internal virtual void OnPointerCancelled() { }

    /// <summary>Whether a movement of the pointer that began on something inside belongs to this element.</summary>
    protected internal virtual bool TakesDrag(Vector2 movement) => false;

    /// <summary>The wheel was turned over this element or something in it; true if that was of use.</summary>
    protected internal virtual bool OnWheel(float notches) => false;

    /// <summary>An arrow was pressed while the element is chosen; true if it means something to it.</summary>
    protected internal virtual bool OnArrow(Vector2 direction) => false;

    /// <summary>An arrow would lead from something inside to something outside; true if it means something else here.</summary>
    protected internal virtual bool OnArrowOut(Vector2 direction) => false;

    /// <summary>Enter or its like went down or up while the element is chosen.</summary>
    protected internal virtual void OnEnter(bool isDown) { }

    protected virtual void OnResized() { }

    /// <summary>What it draws is no longer what it drew before.</summary>
    protected void Redraw() => Look?.Forget();

    /// <summary>Sets something that can be seen.</summary>
    protected void Change<T>(ref T part, T value)
    {
        if (EqualityComparer<T>.Default.Equals(part, value))
            return;
        part = value;
        Redraw();
    }

    protected override void OnEnabled()
    {
        Interface.NeedsLayout = true;
        Redraw();
    }

    protected override void OnDisabled() => Interface.NeedsLayout = true;
}
