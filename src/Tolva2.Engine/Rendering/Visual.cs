namespace Tolva2.Engine;

/// <summary>
/// Something that cameras see, or, below an element of the interface, something that stands on the canvas among the elements.
/// It adds its triangles anew in each frame in which it is in view.
/// </summary>
public abstract class Visual : Component
{
    static readonly List<Visual> AllVisuals = [];
    static int _lastNumber;
    static int _countOnCanvas;

    int _creationNumber;
    Properties? _materialOverrides;

    /// <summary>Smaller ones draw first; within a queue, what is farther away.</summary>
    public int RenderQueue { get; set; }

    public Colour Tint { get; set; } = Colour.White;

    /// <summary>May be shared with others; the plain look where there is none.</summary>
    public Material? Material { get; set; }

    /// <summary>Values that count for this visual instead of those of its material.</summary>
    public Properties MaterialOverrides => _materialOverrides ??= new();

    /// <summary>What it covers; nothing is drawn when that is out of view.</summary>
    public abstract Bounds Bounds { get; }

    /// <summary>Those in the world.</summary>
    internal static List<Visual> All => AllVisuals;

    internal static bool AnyOnCanvas => _countOnCanvas > 0;

    internal Properties? MaterialOverridesOrNull => _materialOverrides;

    /// <summary>Stands among the elements of the interface, so that no camera sees it.</summary>
    internal bool IsOnCanvas { get; private set; }

    /// <summary>Distance from the viewer, read once for each camera.</summary>
    internal float Depth { get; set; }

    /// <summary>Adds the triangles, in places of the world.</summary>
    protected internal abstract void Draw(DrawList list);

    protected override void OnEnabled()
    {
        if (_creationNumber == 0)
            _creationNumber = ++_lastNumber;
        IsOnCanvas = Object.GetInParents<Element>(includeInactive: true) is not null;
        if (IsOnCanvas)
            _countOnCanvas++;
        else
            AllVisuals.Add(this);
    }

    protected override void OnDisabled()
    {
        if (IsOnCanvas)
            _countOnCanvas--;
        else
            AllVisuals.Remove(this);
    }

    internal static void Reset()
    {
        AllVisuals.Clear();
        (_lastNumber, _countOnCanvas) = (0, 0);
    }

    internal static readonly Comparison<Visual> DrawingOrder = static (a, b) =>
    {
        if (a.RenderQueue != b.RenderQueue)
            return a.RenderQueue - b.RenderQueue;
        var depth = b.Depth.CompareTo(a.Depth);
        return depth != 0 ? depth : a._creationNumber - b._creationNumber;
    };
}
