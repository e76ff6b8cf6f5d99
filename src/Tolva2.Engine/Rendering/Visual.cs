namespace Tolva2.Engine;

/// <summary>Something that cameras see. It adds its triangles anew in each frame in which it is in view.</summary>
public abstract class Visual : Component
{
    static readonly List<Visual> AllVisuals = [];
    static int _lastNumber;

    int _number;

    /// <summary>Smaller ones draw first; within a queue, what is farther away.</summary>
    public int Queue { get; set; }

    public Colour Tint { get; set; } = Colour.White;

    public Material? Material { get; set; }

    /// <summary>What it covers; nothing is drawn when that is out of view.</summary>
    public abstract Bounds Bounds { get; }

    internal static IReadOnlyList<Visual> All => AllVisuals;

    /// <summary>Adds the triangles, in places of the world.</summary>
    protected internal abstract void Draw(DrawList list);

    protected override void OnCreated() => _number = ++_lastNumber;

    protected override void OnEnabled() => AllVisuals.Add(this);

    protected override void OnDisabled() => AllVisuals.Remove(this);

    internal static void Reset()
    {
        AllVisuals.Clear();
        _lastNumber = 0;
    }

    internal static readonly Comparison<Visual> DrawingOrder = static (a, b) =>
    {
        if (a.Queue != b.Queue)
            return a.Queue - b.Queue;
        var depth = b.Object.Position.Z.CompareTo(a.Object.Position.Z);
        return depth != 0 ? depth : a._number - b._number;
    };
}
