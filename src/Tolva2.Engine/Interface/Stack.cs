using System.Numerics;

namespace Tolva2.Engine;

/// <summary>Puts its elements one after another, as a row or a column, and takes their size if it is asked to.</summary>
public sealed class Stack : Element
{
    public bool IsRow { get; set; }

    /// <summary>Begins at the other end.</summary>
    public bool IsReversed { get; set; }

    public float Spacing { get; set; }

    public Edges Padding { get; set; }

    /// <summary>Where the elements stand across the stack, and along it where there is room: 0 left or below, 1 right or above.</summary>
    public Vector2 Align { get; set; } = new(0.5f);

    /// <summary>Takes the size of what it holds, along and across.</summary>
    public (bool Width, bool Height) Fits { get; set; } = (true, true);

    /// <summary>Elements become as wide as a column, or as high as a row.</summary>
    public bool Fills { get; set; }

    protected internal override void Arrange()
    {
        var (along, across, count) = Measure();
        var inner = new Vector2(Padding.Left + Padding.Right, Padding.Top + Padding.Bottom);
        var wanted = (IsRow ? new Vector2(along, across) : new(across, along)) + inner;
        SetSize(new(Fits.Width ? wanted.X : Size.X, Fits.Height ? wanted.Y : Size.Y));
        if (count == 0)
            return;
        var room = Size - inner;
        var spare = (IsRow ? room.X : room.Y) - along;
        // Columns run downwards, so their start is the upper end.
        var at = spare * (IsRow ? Align.X : 1 - Align.Y);
        for (var i = 0; i < Object.ChildCount; i++)
        {
            var child = Object.Children[IsReversed ? Object.ChildCount - 1 - i : i];
            if (child.Get<Element>() is not { } element || !IsPart(element))
                continue;
            if (Fills)
                element.SetSize(
                    IsRow ? element.Size with { Y = room.Y } : element.Size with { X = room.X }
                );
            at += Put(element, at, room) + Spacing;
        }
    }

    (float Along, float Across, int Count) Measure()
    {
        var (along, across, count) = (0f, 0f, 0);
        foreach (var child in Object.Children)
        {
            if (child.Get<Element>() is not { } element || !IsPart(element))
                continue;
            var size = element.Size * child.LocalScale.XY();
            along += IsRow ? size.X : size.Y;
            across = Math.Max(across, IsRow ? size.Y : size.X);
            count++;
        }
        return (along + Math.Max(0, count - 1) * Spacing, across, count);
    }

    /// <summary>Places an element and answers how much room it took.</summary>
    float Put(Element element, float at, Vector2 room)
    {
        var size = element.Size;
        var corner = new Vector2(Inside.X + Padding.Left, Inside.Y + Padding.Bottom);
        var place = IsRow
            ? new Vector2(at, (room.Y - size.Y) * Align.Y)
            : new((room.X - size.X) * Align.X, room.Y - at - size.Y);
        element.LocalPosition = (corner + place + element.Pivot * size).WithZ(0);
        return IsRow ? size.X : size.Y;
    }

    static bool IsPart(Element element) =>
        element is { IgnoresLayout: false, Object.IsActive: true };
}

/// <summary>Puts its elements into columns, row by row from the upper left corner.</summary>
public sealed class Grid : Element
{
    public int Columns { get; set; } = 3;

    public Vector2 Cell { get; set; } = new(300);

    public Vector2 Spacing { get; set; } = new(20);

    public Edges Padding { get; set; }

    protected internal override void Arrange()
    {
        var count = 0;
        var corner = new Vector2(Inside.X + Padding.Left, Inside.Top - Padding.Top);
        foreach (var child in Object.Children)
        {
            if (child.Get<Element>() is not { IgnoresLayout: false, Object.IsActive: true } element)
                continue;
            element.SetSize(Cell);
            var place = new Vector2(count % Columns, -(count / Columns)) * (Cell + Spacing);
            element.LocalPosition = (corner + place + (element.Pivot - Vector2.UnitY) * Cell).WithZ(
                0
            );
            count++;
        }
        var rows = (count + Columns - 1) / Columns;
        var size = new Vector2(Columns, rows) * (Cell + Spacing) - Spacing;
        SetSize(size + new Vector2(Padding.Left + Padding.Right, Padding.Top + Padding.Bottom));
    }
}
