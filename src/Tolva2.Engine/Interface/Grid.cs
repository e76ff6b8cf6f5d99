namespace Tolva2.Engine;

/// <summary>A grid of child elements, filled row by row from the upper left. It resizes itself to fit them.</summary>
public sealed class Grid(string? name = null) : Element(name)
{
    static readonly List<Element> LayoutChildren = [];

    public int Columns { get; set; } = 3;

    public Vector2 CellSize { get; set; } = new(300);

    public Vector2 Spacing { get; set; } = new(20);

    protected internal override void OnLayout()
    {
        StackPanel.CollectLayoutChildren(this, LayoutChildren);
        var rows = (LayoutChildren.Count + Columns - 1) / Columns;
        var cells = Vector2.Max(
            Vector2.Zero,
            new Vector2(Columns, rows) * (CellSize + Spacing) - Spacing
        );
        SetSize(cells);
        var start = new Vector2(LocalArea.X, LocalArea.Top - CellSize.Y);
        for (var i = 0; i < LayoutChildren.Count; i++)
        {
            var part = LayoutChildren[i];
            part.SetSize(CellSize);
            var corner = start + new Vector2(i % Columns, -(i / Columns)) * (CellSize + Spacing);
            part.LocalPosition = (corner + part.Pivot * CellSize).WithZ(part.LocalPosition.Z);
        }
        LayoutChildren.Clear();
    }
}
