namespace Tolva2.Tests.Engine;

public sealed class ElementDrawingTests : InterfaceTest
{
    readonly DrawList _drawList = new();
    int _drawCount;

    [Fact]
    public void Unchanged_elements_are_not_redrawn_and_allocate_no_memory()
    {
        for (var i = 0; i < 50; i++)
            AddImage(i * 20);
        var label = AddElement(Canvas, new Label("Label"), 0, 0, 500, 100);
        label.Text = "Some words";
        Draw(frames: 3);
        _drawCount = 0;

        var before = GC.GetAllocatedBytesForCurrentThread();
        Draw(frames: 100);
        var allocated = GC.GetAllocatedBytesForCurrentThread() - before;

        Assert.Equal((0, 0), (_drawCount, allocated));
        Assert.True(_drawList.Vertices.Length > 200);
    }

    [Theory]
    [InlineData("tint", 1)]
    [InlineData("size", 1)]
    [InlineData("place", 1)]
    [InlineData("place of the parent", 2)]
    [InlineData("fading of the parent", 2)]
    [InlineData("clip of the parent", 2)]
    public void Changing_an_element_redraws_it_and_changing_its_parent_redraws_all_children(
        string change,
        int expectedDraws
    )
    {
        var parent = AddElement(Canvas, new Element("Parent"), 100, 100, 100, 100);
        var image = AddImage(0, parent);
        AddImage(50, parent);
        Draw();
        _drawCount = 0;

        _ = change switch
        {
            "tint" => image.Tint = "#FF0000",
            "size" => image.Width = 7,
            "place" => image.AnchoredPosition = new(1, 1),
            "place of the parent" => parent.AnchoredPosition = new(1, 1),
            "fading of the parent" => parent.Alpha = 0.5f,
            _ => (object)(parent.ClipsChildren = true),
        };
        Draw(frames: 2);

        Assert.Equal(expectedDraws, _drawCount);
    }

    [Fact]
    public void A_picture_is_drawn_again_in_a_higher_resolution_once_if_its_element_grows()
    {
        var drawings = 0;
        var image = AddElement(Canvas, new Image("Growing"), 0, 0, 10, 10);
        image.Picture = Picture.GetOrMake("A picture that grows", 10, 10, drawing =>
        {
            drawings++;
            drawing.Fill(Shape.Circle(5, 5, 5), Colour.White);
        });
        Draw();
        Assert.Equal(1, drawings);

        for (var scale = 1f; scale < 2; scale += 0.1f)
        {
            image.Object.LocalScale = new(scale);
            Draw();
        }

        Assert.Equal(2, drawings);
    }

    [Fact]
    public void An_element_with_a_higher_Order_value_is_drawn_on_top_of_all_others()
    {
        var panel = AddElement(Canvas, new Element("Panel"), 0, 0, 500, 500);
        (panel.ClipsChildren, panel.Alpha) = (true, 0.5f);
        var raised = AddImage(700, panel);
        raised.Order = 5;
        AddImage(0);
        Assert.Equal(700, LastX());
        Assert.Equal(0x80u, _drawList.Vertices[^1].Rgba & 0xFF);

        float LastX()
        {
            Draw();
            return MathF.Round(_drawList.Vertices[^4].Position.X);
        }
    }

    [Fact]
    public void Elements_outside_a_clipped_area_are_not_drawn()
    {
        var window = AddElement(Canvas, new Element("Window"), 0, 0, 100, 100);
        window.ClipsChildren = true;
        AddImage(0, window);
        AddImage(120, window); // just outside, but its shadow may reach into the window
        AddImage(300, window);

        Draw();

        Assert.Equal(2, _drawCount);
    }

    [Fact]
    public void A_letter_that_is_moved_is_drawn_at_its_new_position()
    {
        var label = AddElement(Canvas, new Label("Label"), 0, 0, 500, 100);
        label.Text = "ab";
        Draw();
        var before = _drawList.Vertices[^1].Position;

        label.Letters[1].Offset = new(0, 10);
        Draw();

        Assert.Equal(before.Y + 10, _drawList.Vertices[^1].Position.Y, 0.01f);
    }

    [Fact]
    public void An_element_that_throws_while_drawing_is_logged_and_the_others_are_still_drawn()
    {
        AddImage(0).QuadModifier = _ => throw new InvalidOperationException("no picture");
        AddImage(50);

        Draw(frames: 3);

        ExpectError("no picture");
        Assert.Equal(1, _drawCount);
    }

    Image AddImage(float x, Element? parent = null)
    {
        var image = AddElement(parent ?? Canvas, new Image("Image"), x, 0, 50, 50);
        image.Picture = Picture.GetOrMake("Test square", 50, 50, drawing =>
            drawing.Fill(Shape.Box(0, 0, 50, 50), Colour.White)
        );
        image.QuadModifier = _ => _drawCount++;
        return image;
    }

    void Draw(int frames = 1)
    {
        for (var i = 0; i < frames; i++)
        {
            RunFrames();
            _drawList.Clear();
            UserInterface.Draw(_drawList);
        }
    }
}
