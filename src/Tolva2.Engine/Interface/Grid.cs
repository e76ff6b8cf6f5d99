using System.Numerics;

namespace Tolva2.Engine;

/// <summary>A grid of child elements, filled row by row from the upper left. It resizes itself to fit them.</summary>
public sealed class Grid : Element
{
    static readonly List<Element> Parts = [];

    public int Columns { get; set; } = 3;

    public Vector2 Cell { get; set; } = new(300);

    public Vector2 Spacing { get; set; } = new(20);

    public Edges Padding { get; set; }

    protected internal override void Arrange()
    {
        Stack.CollectParts(this, Parts);
        var rows = (Parts.Count + Columns - 1) / Columns;
        var cells = Vector2.Max(
            Vector2.Zero,
            new Vector2(Columns, rows) * (Cell + Spacing) - Spacing
        );
        SetSize(cells + new Vector2(Padding.Left + Padding.Right, Padding.Top + Padding.Bottom));
        var start = new Vector2(Inside.X + Padding.Left, Inside.Top - Padding.Top - Cell.Y);
        for (var i = 0; i < Parts.Count; i++)
        {
            var part = Parts[i];
            part.SetSize(Cell);
            var corner = start + new Vector2(i % Columns, -(i / Columns)) * (Cell + Spacing);
            part.LocalPosition = (corner + part.Pivot * Cell).WithZ(part.LocalPosition.Z);
        }
        Parts.Clear();
    }
}
