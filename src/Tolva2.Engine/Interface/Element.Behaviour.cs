namespace Tolva2.Engine;

/// <summary>The look and the input handling of an element, with the methods that subclasses can override.</summary>
public partial class Element
{
    static readonly Dictionary<Type, bool> OverridesDrawByClass = [];

    /// <summary>Cached triangles from the last call of <see cref="Draw"/>, or null if the element does not cache them.</summary>
    internal DrawCache? DrawCache;

    /// <summary>Whether the class overrides <see cref="Draw"/>. Many elements draw nothing and only group others.</summary>
    internal bool OverridesDraw { get; }

    /// <summary>
    /// Creates an element with its own scene object. Hooks such as OnEnabled run only after the element was added to an active
    /// parent, so a constructor can first create all children.
    /// </summary>
    /// <param name="name">Name of the scene object, or null for the name of the class.</param>
    public Element(string? name = null)
    {
        var type = GetType();
        if (!OverridesDrawByClass.TryGetValue(type, out var isDrawn))
            OverridesDrawByClass[type] = isDrawn =
                ((Action<Painter>)Draw).Method.DeclaringType != typeof(Element);
        OverridesDraw = isDrawn;
        _ = new SceneObject(this, name ?? type.Name);
    }

    /// <summary>Opacity of the element and its children, from 0 to 1. At 0, they cannot be clicked.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>Whether the element and its children react to clicks. If false, they still block elements behind them.</summary>
    public bool IsInteractive { get; set; } = true;

    /// <summary>Whether the element receives pointer events, instead of leaving them to the elements behind it.</summary>
    public bool IsPointerTarget { get; set; }

    /// <summary>Whether clicks pass through the element and its children to the elements behind them.</summary>
    public bool IgnoresPointer { get; set; }

    public bool ClipsChildren { get; set; }

    /// <summary>
    /// Whether the element is a mask. The shape that it draws is then invisible, and its children, including meshes and
    /// particles, are visible only within that shape.
    /// </summary>
    public bool MasksChildren { get; set; }

    /// <summary>Whether the element is left out when its parent, such as a <see cref="StackPanel"/>, arranges its children.</summary>
    public bool IgnoresLayout
    {
        get;
        set
        {
            field = value;
            UserInterface.NeedsLayout = true;
        }
    }

    /// <summary>Whether the element takes up the remaining space of the <see cref="StackPanel"/> that contains it.</summary>
    public bool FillsRemainingSpace { get; set; }

    /// <summary>
    /// Drawing order of the layer that the element and its children form, or null if the element is drawn together with its
    /// parent. A layer covers all layers with a lower order, and no parent clips it.
    /// </summary>
    public int? Order
    {
        get;
        set
        {
            field = value;
            UserInterface.UpdateLayerPosition(this);
        }
    }

    /// <summary>Whether the element can get the focus, so that the player can press it by keyboard or gamepad.</summary>
    protected internal virtual bool IsFocusable => false;

    /// <summary>The area around which a frame is drawn while the element has the focus, in canvas coordinates.</summary>
    protected internal virtual Rect FocusFrameArea => CanvasArea;

    /// <summary>Whether the element covers the focus frame of a parent. Useful for labels on the edge of a button.</summary>
    public bool CoversFocusFrame { get; set; }

    /// <summary>
    /// Whether pressing the element costs the player something. Enter then works only if the player has seen before that the
    /// element has the focus, so that nobody pays by accident.
    /// </summary>
    public virtual bool IsCostlyToPress { get; set; }

    /// <summary>Whether the result of <see cref="Draw"/> is reused until the element moves, fades or changes.</summary>
    protected internal virtual bool UsesDrawCache => false;

    /// <summary>Whether the element's colours are added to what is behind it, like light. Set this before it is shown.</summary>
    public bool IsAdditive { get; set; }

    /// <summary>Whether what is behind the element is multiplied by its colours, like light through coloured glass.</summary>
    public bool IsMultiplied { get; init; }

    /// <summary>Draws the element. The painter already applies the element's position, opacity and clipping.</summary>
    protected internal virtual void Draw(Painter painter) { }

    /// <summary>Called to place the children. Each child has placed its own children before, so its size is known.</summary>
    protected internal virtual void OnLayout() { }

    protected internal virtual void OnPointerDown(Vector2 canvasPosition) { }

    /// <summary>Called when the pointer is released after pressing the element, even if the release is outside.</summary>
    protected internal virtual void OnPointerUp(Vector2 canvasPosition, bool isInside) { }

    /// <summary>Called when the pointer moves while it presses the element, with the distance since the last frame.</summary>
    protected internal virtual void OnDrag(Vector2 canvasPosition, Vector2 movement) { }

    /// <summary>
    /// Called instead of <see cref="OnPointerUp"/> if a parent takes over the drag, the element is disabled or the window loses
    /// the focus.
    /// </summary>
    protected internal virtual void OnPointerCancelled() { }

    /// <summary>Whether the element handles a drag that began on it or on a child. Inner elements are asked first.</summary>
    protected internal virtual bool HandlesDrag(Vector2 movement) => false;

    /// <summary>Called when the mouse wheel turns over the element. Return false to pass the event on to the parent.</summary>
    protected internal virtual bool OnMouseWheel(float notches) => false;

    /// <summary>Called for an arrow key while the element has the focus. Return false to move the focus elsewhere.</summary>
    protected internal virtual bool OnArrowKey(Vector2 direction) => false;

    /// <summary>Called when an arrow key would move the focus out of this parent element. Return true to prevent that.</summary>
    protected internal virtual bool TryKeepFocus(Vector2 direction) => false;

    /// <summary>Called when Enter, or A on a gamepad, is pressed or released while the element has the focus.</summary>
    protected internal virtual void OnEnter(bool isDown) { }

    protected virtual void OnResized() { }

    /// <summary>Discards the cached triangles, so that <see cref="Draw"/> runs again in the next frame.</summary>
    protected void Redraw() => DrawCache?.Invalidate();

    /// <summary>
    /// Sets the field of a property that affects the look. If the value is new, draws the element again and returns true.
    /// </summary>
    protected bool SetAndRedraw<T>(ref T backingField, T value)
    {
        if (EqualityComparer<T>.Default.Equals(backingField, value))
            return false;
        backingField = value;
        Redraw();
        return true;
    }

    protected override void OnEnabled()
    {
        UserInterface.NeedsLayout = true;
        Redraw();
    }

    protected override void OnDisabled() => UserInterface.NeedsLayout = true;
}
