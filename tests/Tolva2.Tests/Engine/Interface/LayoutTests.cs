namespace Tolva2.Tests.Engine;

public sealed class LayoutTests : InterfaceTest
{
    static readonly Vector2[] ElementSizes = [new(100, 50), new(40, 80), new(60, 20)];

    [Theory]
    [InlineData("row", "0,15 110,0 160,30")]
    [InlineData("row low", "0,0 110,0 160,0")]
    [InlineData("column", "0,120 30,30 20,0")]
    [InlineData("column left", "0,120 0,30 0,0")]
    [InlineData("wide row", "40,15 150,0 200,30")]
    [InlineData("wide row right", "80,15 190,0 240,30")]
    [InlineData("wide row rest", "0,15 110,0 240,30")]
    [InlineData("wide row padded", "57,15 167,0 217,30")]
    [InlineData("grid", "0,90 110,90 0,0")]
    public void Rows_and_columns_and_grids_place_their_elements_by_alignment_and_spacing_and_padding(
        string kind,
        string expected
    )
    {
        var layout = AddLayout(kind);
        for (var i = 0; i < ElementSizes.Length; i++)
            AddElement(layout, new Element($"{i}"), 0, 0, ElementSizes[i].X, ElementSizes[i].Y);
        AddElement(layout, new Element("free"), 7, 7, 500, 500).IgnoresLayout = true;
        AddElement(layout, new Element("off"), 0, 0, 500, 500).Object.IsActive = false;
        if (kind.Contains("rest"))
            layout.Object.Children[1].Get<Element>()!.FillsRemainingSpace = true;

        UserInterface.UpdateLayout();

        var corner = new Vector2(layout.CanvasArea.X, layout.CanvasArea.Y);
        var places = layout
            .Object.Children.Take(3)
            .Select(child => child.Get<Element>()!.CanvasArea)
            .Select(area => $"{area.X - corner.X:0},{area.Y - corner.Y:0}");
        Assert.Equal(expected, string.Join(' ', places));
    }

    [Fact]
    public void Nested_layouts_adapt_to_a_changed_text_within_one_layout_pass()
    {
        var card = new StackPanel("Card");
        Canvas.Add(card);
        var row = new StackPanel("Row");
        row.IsHorizontal = true;
        card.Add(row);
        var label = new Label("Label");
        label.ResizesToText = true;
        row.Add(label);
        UserInterface.UpdateLayout();
        Assert.Equal(0, card.Width);

        label.Text = "Some words";
        UserInterface.UpdateLayout();

        Assert.InRange(label.Width, 150, 400);
        Assert.Equal(label.Width, card.Width);
    }

    [Theory]
    [InlineData("0,0 0,0", "150,100 50x50")] // stays at the lower left corner
    [InlineData("1,1 1,1", "550,500 50x50")] // stays at the upper right corner
    [InlineData("0,0 1,0", "150,100 450x50")] // stretches along the lower edge
    [InlineData("0,0 1,1", "150,100 450x450")] // stretches in both directions
    public void Child_elements_follow_their_anchors_as_soon_as_the_parent_is_resized(
        string anchors,
        string expected
    )
    {
        var parent = AddElement(Canvas, new Element("Parent"), 100, 100, 100, 100);
        var child = AddElement(parent, new Element("Child"), 50, 0, 50, 50);
        var corners = anchors.Split(' ', ',').Select(float.Parse).ToArray();
        var place = child.LocalPosition;
        child.Anchors = (new(corners[0], corners[1]), new(corners[2], corners[3]));
        child.LocalPosition = place;

        parent.SetSize(new(500, 500));

        var area = child.CanvasArea;
        Assert.Equal(expected, $"{area.X:0},{area.Y:0} {area.Width:0}x{area.Height:0}");
    }

    [Fact]
    public void An_element_can_be_animated_to_the_position_of_another_element()
    {
        var coin = AddElement(Canvas, new Element("Coin"), 100, 100, 50, 50);
        var counter = AddElement(Canvas, new Element("Counter"), 900, 1800, 100, 50);
        coin.Pivot = counter.Pivot = new(0.5f);

        coin.MoveTo(counter.Position, 0.1f);
        RunFrames(10);

        Assert.Equal(counter.CanvasCentre.X, coin.CanvasCentre.X, 0.01f);
        Assert.Equal(counter.CanvasCentre.Y, coin.CanvasCentre.Y, 0.01f);
    }

    Element AddLayout(string kind)
    {
        if (kind == "grid")
        {
            var grid = new Grid("Grid");
            (grid.Columns, grid.CellSize, grid.Spacing) = (2, new(100, 80), new(10));
            Canvas.Add(grid);
            return grid;
        }
        var stack = new StackPanel("Stack");
        Canvas.Add(stack);
        stack.IsHorizontal = kind.Contains("row");
        stack.Spacing = 10;
        stack.ChildAlignment = new(
            kind.Contains("left") ? 0
                : kind.Contains("right") ? 1
                : 0.5f,
            kind.Contains("low") ? 0 : 0.5f
        );
        if (kind.Contains("wide"))
        {
            stack.ResizesToChildren = (false, true);
            stack.SetSize(new(300, 0));
        }
        if (kind.Contains("padded"))
            stack.Padding = new(40, 0, 6, 0);
        return stack;
    }
}
