using System.Numerics;

namespace Tolva2.Engine;

/// <summary>Puts its elements one after another, as a row or a column, and takes their size if it is asked to.</summary>
public class Stack : Element
{
    static readonly List<Element> Parts = [];

    StackGlide? _glide;

    public bool IsRow { get; set; }

    /// <summary>Begins at the other end.</summary>
    public bool IsReversed { get; set; }

    /// <summary>A row begins on the right where the lines of the game's language do.</summary>
    public bool FollowsReading { get; set; }

    public float Spacing { get; set; }

    public Edges Padding { get; set; }

    /// <summary>Where the elements stand across the stack, and along it where there is room: 0 left or below, 1 right or above.</summary>
    public Vector2 Align { get; set; } = new(0.5f);

    /// <summary>Takes the size of what it holds, along and across.</summary>
    public (bool Width, bool Height) Fits { get; set; } = (true, true);

    /// <summary>
    /// How long everything takes to its new place when a part appears, goes or changes its size. Without this, that happens at
    /// once.
    /// </summary>
    public float GlideSeconds
    {
        get;
        set
        {
            field = value;
            _glide = value > 0 ? new(this) : null;
        }
    }

    protected internal override void Arrange()
    {
        CollectParts(this, Parts);
        _glide?.BeginRound();
        var padding = new Vector2(Padding.Left + Padding.Right, Padding.Top + Padding.Bottom);
        var wanted = Measure() + padding;
        var size = new Vector2(Fits.Width ? wanted.X : Size.X, Fits.Height ? wanted.Y : Size.Y);
        SetSize(_glide?.Towards(this, size) ?? size);
        var room = size - padding;
        ShareRest(Along(size - wanted));
        // Columns run downwards, so their start is the upper end.
        var at = Along(room - Measure()) * (IsRow ? Align.X : 1 - Align.Y);
        var isReversed = IsReversed != (FollowsReading && IsRow && Fonts.ReadsFromRight);
        for (var i = 0; i < Parts.Count; i++)
        {
            var part = Parts[isReversed ? Parts.Count - 1 - i : i];
            Put(part, at, room);
            at += Along(part.Size) + Spacing;
        }
        Parts.Clear();
    }

    /// <summary>The children that take part in the layout of their parent.</summary>
    internal static void CollectParts(Element parent, List<Element> parts)
    {
        parts.Clear();
        foreach (var child in parent.Object.ChildList)
            if (child.IsActive && child.Element is { IgnoresLayout: false } element)
                parts.Add(element);
    }

    float Along(Vector2 size) => IsRow ? size.X : size.Y;

    Vector2 Measure()
    {
        var (along, across) = (Math.Max(0, Parts.Count - 1) * Spacing, 0f);
        foreach (var part in Parts)
        {
            along += Along(part.Size);
            across = Math.Max(across, IsRow ? part.Size.Y : part.Size.X);
        }
        return IsRow ? new(along, across) : new(across, along);
    }

    /// <summary>Those that want the rest grow or shrink by equal parts of it.</summary>
    void ShareRest(float rest)
    {
        var count = 0;
        foreach (var part in Parts)
            count += part.FillsRest ? 1 : 0;
        if (count == 0)
            return;
        var by = IsRow ? new Vector2(rest / count, 0) : new(0, rest / count);
        foreach (var part in Parts)
            if (part.FillsRest)
                part.SetSize(Vector2.Max(Vector2.Zero, part.Size + by));
    }

    void Put(Element part, float at, Vector2 room)
    {
        var place = IsRow
            ? new Vector2(at, (room.Y - part.Size.Y) * Align.Y)
            : new((room.X - part.Size.X) * Align.X, room.Y - at - part.Size.Y);
        // From upper left corner to upper left corner: these stay where they are while sizes change.
        place += new Vector2(Padding.Left, part.Size.Y - room.Y - Padding.Top);
        place = _glide?.Towards(part, place) ?? place;
        var corner = new Vector2(Inside.X, Inside.Top - part.Size.Y);
        part.LocalPosition = (corner + place + part.Pivot * part.Size).WithZ(part.LocalPosition.Z);
    }
}
