namespace Tolva2.Engine;

/// <summary>An element that arranges its children in a row or a column, and can resize itself to fit them.</summary>
public class StackPanel(string? name = null) : Element(name)
{
    static readonly List<Element> LayoutChildren = [];

    StackPanelAnimator? _glide;

    public bool IsHorizontal { get; set; }

    /// <summary>Whether a row runs from right to left in languages that are written from right to left.</summary>
    public bool FollowsTextDirection { get; set; }

    public float Spacing { get; set; }

    public Insets Padding { get; set; }

    /// <summary>Where the children stand if there is spare space: (0, 0) is the lower left, (1, 1) the upper right.</summary>
    public Vector2 ChildAlignment { get; set; } = new(0.5f);

    /// <summary>Whether the panel adapts its width to its children, and whether it adapts its height.</summary>
    public (bool Width, bool Height) ResizesToChildren { get; set; } = (true, true);

    /// <summary>How long children take to move to new places, for example after one was removed. With 0, they jump.</summary>
    public float LayoutAnimationSeconds
    {
        get;
        set
        {
            field = value;
            _glide = value > 0 ? new(this) : null;
        }
    }

    protected internal override void OnLayout()
    {
        CollectLayoutChildren(this, LayoutChildren);
        _glide?.BeginLayoutPass();
        var padding = new Vector2(Padding.Left + Padding.Right, Padding.Top + Padding.Bottom);
        var wanted = MeasureChildren() + padding;
        var size = new Vector2(
            ResizesToChildren.Width ? wanted.X : Size.X,
            ResizesToChildren.Height ? wanted.Y : Size.Y
        );
        SetSize(_glide?.AnimateTowards(this, size) ?? size);
        var room = size - padding;
        DistributeSpace(MainAxisLength(size - wanted));
        // A column is filled from the top, where ChildAlignment.Y is 1.
        var at =
            MainAxisLength(room - MeasureChildren())
            * (IsHorizontal ? ChildAlignment.X : 1 - ChildAlignment.Y);
        var isReversed = FollowsTextDirection && IsHorizontal && Fonts.IsRightToLeft;
        for (var i = 0; i < LayoutChildren.Count; i++)
        {
            var part = LayoutChildren[isReversed ? LayoutChildren.Count - 1 - i : i];
            PlaceChild(part, at, room);
            at += MainAxisLength(part.Size) + Spacing;
        }
        LayoutChildren.Clear();
    }

    /// <summary>Fills the list with the active children that take part in the parent's layout.</summary>
    internal static void CollectLayoutChildren(Element parent, List<Element> children)
    {
        children.Clear();
        foreach (var child in parent.Object.ChildList)
            if (child.IsActive && child.Element is { IgnoresLayout: false } element)
                children.Add(element);
    }

    float MainAxisLength(Vector2 size) => IsHorizontal ? size.X : size.Y;

    Vector2 MeasureChildren()
    {
        var (along, across) = (Math.Max(0, LayoutChildren.Count - 1) * Spacing, 0f);
        foreach (var part in LayoutChildren)
        {
            along += MainAxisLength(part.Size);
            across = Math.Max(across, IsHorizontal ? part.Size.Y : part.Size.X);
        }
        return IsHorizontal ? new(along, across) : new(across, along);
    }

    /// <summary>Divides spare or missing space among the children with <see cref="Element.FillsRemainingSpace"/>.</summary>
    void DistributeSpace(float remainingSpace)
    {
        var count = 0;
        foreach (var part in LayoutChildren)
            count += part.FillsRemainingSpace ? 1 : 0;
        if (count == 0)
            return;
        var by = IsHorizontal
            ? new Vector2(remainingSpace / count, 0)
            : new(0, remainingSpace / count);
        foreach (var part in LayoutChildren)
            if (part.FillsRemainingSpace)
                part.SetSize(Vector2.Max(Vector2.Zero, part.Size + by));
    }

    void PlaceChild(Element child, float mainAxisOffset, Vector2 availableSize)
    {
        var place = IsHorizontal
            ? new Vector2(mainAxisOffset, (availableSize.Y - child.Size.Y) * ChildAlignment.Y)
            : new(
                (availableSize.X - child.Size.X) * ChildAlignment.X,
                availableSize.Y - mainAxisOffset - child.Size.Y
            );
        // Measures the place between the upper left corners instead of the lower left ones, because a column grows downwards.
        place += new Vector2(Padding.Left, child.Size.Y - availableSize.Y - Padding.Top);
        place = _glide?.AnimateTowards(child, place) ?? place;
        var corner = new Vector2(LocalArea.X, LocalArea.Top - child.Size.Y);
        child.LocalPosition = (corner + place + child.Pivot * child.Size).WithZ(
            child.LocalPosition.Z
        );
    }
}
