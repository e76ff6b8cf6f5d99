using System.Numerics;

namespace Tolva2.Engine;

/// <summary>An element that arranges its children in a row or a column, and can resize itself to fit them.</summary>
public class Stack : Element
{
    static readonly List<Element> Parts = [];

    StackGlide? _glide;

    public bool IsRow { get; set; }

    public bool IsReversed { get; set; }

    /// <summary>Whether a row runs from right to left in languages that are written from right to left.</summary>
    public bool FollowsReading { get; set; }

    public float Spacing { get; set; }

    public Edges Padding { get; set; }

    /// <summary>Where the children stand if there is spare space: (0, 0) is the lower left, (1, 1) the upper right.</summary>
    public Vector2 Align { get; set; } = new(0.5f);

    /// <summary>Whether the stack adapts its width to its children, and whether it adapts its height.</summary>
    public (bool Width, bool Height) Fits { get; set; } = (true, true);

    /// <summary>How long children take to move to new places, for example after one was removed. With 0, they jump.</summary>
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
        // A column is filled from the top, where Align.Y is 1.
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

    /// <summary>Fills the list with the active children that take part in the parent's layout.</summary>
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

    /// <summary>Divides spare or missing space among the children with <see cref="Element.FillsRest"/>.</summary>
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
        // Measures the place between the upper left corners instead of the lower left ones, because a column grows downwards.
        place += new Vector2(Padding.Left, part.Size.Y - room.Y - Padding.Top);
        place = _glide?.Towards(part, place) ?? place;
        var corner = new Vector2(Inside.X, Inside.Top - part.Size.Y);
        part.LocalPosition = (corner + place + part.Pivot * part.Size).WithZ(part.LocalPosition.Z);
    }
}
