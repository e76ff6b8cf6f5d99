namespace Tolva2.Engine;

/// <summary>
/// Base class for everything that cameras show. A visual below an element of the interface is drawn on the canvas instead.
/// Visuals add their triangles anew in each frame in which they are in view.
/// </summary>
public abstract class Visual : Component
{
    static readonly List<Visual> AllVisuals = [];
    static int _lastNumber;
    static int _countOnCanvas;

    int _creationNumber;
    Properties? _materialOverrides;

    /// <summary>Visuals with a lower number are drawn first. If the numbers are equal, the farther one is first.</summary>
    public int RenderQueue { get; set; }

    public Colour Tint { get; set; } = Colour.White;

    /// <summary>How the triangles are coloured, or null for the default. Several visuals can share a material.</summary>
    public Material? Material { get; set; }

    /// <summary>Values that replace those of the <see cref="Material"/>, for this visual only.</summary>
    public Properties MaterialOverrides => _materialOverrides ??= new();

    /// <summary>The area that the visual covers in the world. It is drawn only if a camera sees a part of this area.</summary>
    public abstract Bounds Bounds { get; }

    /// <summary>All enabled visuals in the world. Those on the canvas are not included.</summary>
    internal static List<Visual> All => AllVisuals;

    internal static bool HasVisualsOnCanvas => _countOnCanvas > 0;

    internal Properties? MaterialOverridesOrNull => _materialOverrides;

    /// <summary>Whether the visual is drawn among the elements of the interface, where no camera sees it.</summary>
    internal bool IsOnCanvas { get; private set; }

    /// <summary>The object's z coordinate, stored before a camera sorts its visuals.</summary>
    internal float Depth { get; set; }

    /// <summary>Adds the visual's triangles to the list, in world coordinates.</summary>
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
