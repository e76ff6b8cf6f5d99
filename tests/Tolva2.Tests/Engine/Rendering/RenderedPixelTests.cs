using SkiaSharp;

namespace Tolva2.Tests.Engine;

/// <summary>Tests that open a real window and check the colour of single pixels.</summary>
public class RenderedPixelTests : EngineTest
{
    const string Red = "#FF0000";
    const string Green = "#00FF00";
    const string Blue = "#0000FF";
    const string White = "#FFFFFF";
    const string HalfRed = "#800000";
    const string Black = "#000000";

    static readonly Lazy<SKBitmap?> SharedScreenshot = new(() => TestWindow.Draw(480, 480, Build));

    [Theory]
    [InlineData("beside everything", 0, 0, Black)]
    [InlineData("the later queue covers the earlier one", -4, 8, Green)]
    [InlineData("in one queue, what is nearer covers what is farther", 0, 8, Green)]
    [InlineData("of two bodies the nearer one is seen, whatever the order", 4, 8, Green)]
    [InlineData("a line that one can see through", -4.5f, 4, HalfRed)]
    [InlineData("stays the same where it crosses itself", -3.5f, 4, HalfRed)]
    [InlineData("a material with its own value", -4, -4, Red)]
    [InlineData("the same material with a value of this visual only", -2, -4, Blue)]
    [InlineData("after it, the same material has its own value again", 0, -4, Red)]
    [InlineData("light is added to what is behind", 4, -4, "#FFFF00")]
    [InlineData("yellow behind cyan glass", -8, -4, Green)]
    [InlineData("after the glass, others are drawn as usual", -8, -8, Blue)]
    [InlineData("a picture of another camera stands upright", -4, -7.6f, Green)]
    [InlineData("and shows its lower part below", -4, -8.4f, Red)]
    [InlineData("a visual below an element stands on the canvas", 4, -8, Blue)]
    [InlineData("a body where both masks around it are", -2.5f, 0.5f, Green)]
    [InlineData("where only the inner mask is", -1.5f, 0.5f, Black)]
    [InlineData("where only the outer mask is", -3.5f, 0.5f, Black)]
    [InlineData("after the inner mask, the outer one counts again", -3.5f, -0.5f, Blue)]
    [InlineData("and still cuts", -1.5f, -0.5f, Black)]
    [InlineData("the world goes on beside the canvas", 8, 0, Green)]
    public void Draw_order_and_masks_and_materials_are_respected_in_the_rendered_picture(
        string what,
        float x,
        float y,
        string colour
    )
    {
        if (SharedScreenshot.Value is not { } picture)
        {
            Assert.Skip("There is no screen to open a window on");
            return;
        }
        var pixel = picture.GetPixel(
            (int)((x / 10 + 1) / 2 * picture.Width),
            (int)((1 - y / 10) / 2 * picture.Height)
        );
        var expected = SKColor.Parse(colour);
        Assert.True(
            Math.Abs(pixel.Red - expected.Red)
                + Math.Abs(pixel.Green - expected.Green)
                + Math.Abs(pixel.Blue - expected.Blue)
                < 8,
            $"{what}: {pixel} instead of {expected}"
        );
    }

    /// <summary>In this window, the edges of the canvas lie between two pixels.</summary>
    [Fact]
    public void A_dark_overlay_has_no_visible_seam_at_the_edge_of_the_canvas()
    {
        if (TestWindow.Draw(481, 480, Build) is not { } picture)
        {
            Assert.Skip("There is no screen to open a window on");
            return;
        }
        var row = Enumerable.Range(0, picture.Width).Select(x => picture.GetPixel(x, 240));
        Assert.Single(row.Distinct());

        static void Build()
        {
            var canvas = UserInterface.AddCanvas("Canvas");
            canvas.Add(new RedBackground()).Height = Camera.CanvasSize.Y;
            DarkOverlay.AddTo(canvas);
        }
    }

    [Fact]
    public void An_element_at_the_window_edge_is_not_darkened_by_an_overlay_beneath_it()
    {
        if (TestWindow.Draw(480, 480, Build) is not { } picture)
        {
            Assert.Skip("There is no screen to open a window on");
            return;
        }
        Assert.Equal(SKColor.Parse(Red), picture.GetPixel(5, 240));

        static void Build()
        {
            var canvas = UserInterface.AddCanvas("Canvas");
            DarkOverlay.AddTo(canvas);
            var frame = canvas.Add(new FullWidthElement("Frame"));
            var sign = new Image("Sign");
            sign.Picture = Tolva2.Engine.Picture.GetOrMake("Sign", 100, 100, drawing =>
                drawing.Fill(Shape.Box(0, 0, 100, 100), Red)
            );
            sign.SetSize(new(100));
            frame.Add(sign);
            sign.AnchorToParent(new(0, 0.5f));
        }
    }

    [Fact]
    public void A_window_wide_background_moves_as_one_piece_with_its_screen()
    {
        if (TestWindow.Draw(480, 480, Build) is not { } picture)
        {
            Assert.Skip("There is no screen to open a window on");
            return;
        }
        var (covered, free) = (SKColor.Parse(Red), picture.GetPixel(300, 240));
        Assert.NotEqual(covered, free);
        Assert.Equal([covered, covered], [picture.GetPixel(5, 240), picture.GetPixel(200, 240)]);
        Assert.Equal(free, picture.GetPixel(470, 240));

        static void Build()
        {
            var screen = UserInterface.AddCanvas("Canvas").Add(new Element("Screen"));
            screen.FillParent();
            screen.Add(new RedBackground());
            screen.AnchoredPosition = new(-FullWidthElement.WindowWidth / 2, 0);
        }
    }

    /// <summary>The camera of an image may draw its first frame after the image has appeared.</summary>
    [Fact]
    public void An_image_that_shows_a_camera_view_hides_no_other_elements_before_its_first_frame()
    {
        var target = new RenderTarget(900, 900);
        if (TestWindow.Draw(480, 480, Build) is not { } picture)
        {
            Assert.Skip("There is no screen to open a window on");
            return;
        }
        Assert.Equal(SKColor.Parse(Red), picture.GetPixel(240, 240));

        void Build()
        {
            var canvas = UserInterface.AddCanvas("Canvas");
            var film = canvas.Add(new Image("Film"));
            film.Target = target;
            film.FillParent();
            var sign = canvas.Add(new Image("Sign"));
            sign.Picture = Tolva2.Engine.Picture.GetOrMake("Sign over a film", 100, 100, drawing =>
                drawing.Fill(Shape.Box(0, 0, 100, 100), Red)
            );
            sign.SetSize(new(100));
        }
    }

    static void Build()
    {
        new SceneObject { LocalPosition = new(0, 0, -20) }.Add(
            new Camera
            {
                Size = 10,
                Background = Black,
                VisibleLayerMask = 1,
            }
        );
        AddSquare(Green, -4, 8, queue: 1);
        AddSquare(Red, -4, 8);
        AddSquare(Green, 0, 8, z: -1);
        AddSquare(Red, 0, 8);
        AddMeshSquare(Green, 4, 8, z: -1);
        AddMeshSquare(Red, 4, 8, z: 1);

        var line = new SceneObject().Add(new Tolva2.Engine.Line { Tint = Red });
        line.Tint = line.Tint.WithAlpha(0.5f);
        line.Set([new(-5, 4), new(-2.5f, 4), new(-2.5f, 5.5f), new(-3.5f, 5.5f), new(-3.5f, 2.5f)]);

        var painted = new Material(
            "uniform vec4 paint; vec4 colour(vec4 texel, vec4 tint) { return paint; }"
        );
        painted.Set("paint", (Colour)Red);
        foreach (var x in (ReadOnlySpan<float>)[-4, -2, 0])
            AddSquare(Green, x, -4, size: 1).Material = painted;
        Visual
            .All.Last(visual => visual.Bounds.Contains(new(-2, -4)))
            .MaterialOverrides.Set("paint", (Colour)Blue);

        AddSquare(Red, 4, -4);
        AddSquare(Green, 4, -4, queue: 1).Material = new() { IsAdditive = true };

        AddSquare("#FFFF00", -8, -4);
        AddSquare("#00FFFF", -8, -4, queue: 1).Material = new() { IsMultiplied = true };
        AddSquare(Blue, -8, -8, queue: 1);

        AddSquare(Green, 8, 0);

        AddPictureOfOtherCamera();
        var holder = UserInterface.AddCanvas("Canvas").Add(new Element("Holder"));
        new SceneObject("Square", holder.Object) { Position = new(2, -4, 0) }.Add(
            new Square { Tint = Blue, Size = 0.5f }
        );
        AddNestedMasks(holder);
    }

    /// <summary>Adds a green body inside two overlapping masks, and a blue strip inside the outer mask only.</summary>
    static void AddNestedMasks(Element holder)
    {
        var outer = AddBox(holder, -288, 0, 200, White);
        var inner = AddBox(outer, 100, 0, 200, White);
        (outer.MasksChildren, inner.MasksChildren) = (true, true);
        new SceneObject("Body", inner.Object) { LocalScale = new(150) }.Add(
            new MeshRenderer
            {
                Mesh = MakeSquareMesh(),
                Tint = Green,
                Material = new() { UsesDepthTest = true },
            }
        );
        AddBox(outer, 0, -150, 300, Blue);

        static Image AddBox(Element parent, float x, float y, float size, string colour)
        {
            var box = new Image("Box");
            box.Picture = Tolva2.Engine.Picture.GetOrMake("Test box", 50, 50, drawing =>
                drawing.Fill(Shape.Box(0, 0, 50, 50), Colour.White)
            );
            box.Tint = colour;
            box.SetSize(new(size));
            parent.Add(box);
            box.AnchoredPosition = new(x, y);
            return box;
        }
    }

    /// <summary>Adds a mesh with the picture of a second camera, which sees a green square above a red one.</summary>
    static void AddPictureOfOtherCamera()
    {
        var target = new RenderTarget(200, 200);
        new SceneObject { LocalPosition = new(100, 0, -20) }.Add(
            new Camera
            {
                Size = 1,
                VisibleLayerMask = 2,
                Target = target,
            }
        );
        AddSquare(Green, 100, 1).Object.Layer = 1;
        AddSquare(Red, 100, -1).Object.Layer = 1;
        new SceneObject { LocalPosition = new(-4, -8, 0) }.Add(
            new MeshRenderer { Mesh = MakeSquareMesh(), Texture = target }
        );
    }

    static Square AddSquare(
        string colour,
        float x,
        float y,
        int queue = 0,
        float z = 0,
        float size = 2
    ) =>
        new SceneObject { LocalPosition = new(x, y, z) }.Add(
            new Square
            {
                Tint = colour,
                RenderQueue = queue,
                Size = size,
            }
        );

    static void AddMeshSquare(string colour, float x, float y, float z) =>
        new SceneObject { LocalPosition = new(x, y, z) }.Add(
            new MeshRenderer
            {
                Mesh = MakeSquareMesh(),
                Tint = colour,
                RenderQueue = (int)z,
                Material = new() { UsesDepthTest = true },
            }
        );

    static Mesh MakeSquareMesh()
    {
        var mesh = new Mesh();
        mesh.Set(
            [new(-1, -1, 0), new(-1, 1, 0), new(1, 1, 0), new(1, -1, 0)],
            [0, 1, 2, 0, 2, 3],
            uvs: [new(0, 0), new(0, 1), new(1, 1), new(1, 0)]
        );
        return mesh;
    }
}

/// <summary>Covers the whole window with one colour at half opacity.</summary>
sealed class DarkOverlay : Element
{
    public static void AddTo(Element canvas) => canvas.Add(new DarkOverlay()).FillParent();

    protected internal override void Draw(Painter painter)
    {
        var dark = Colour.White.WithAlpha(0.5f);
        painter.Fill(LocalArea, dark);
        painter.FillOutsideCanvas(LocalArea, dark, dark);
    }
}

sealed class RedBackground : FullWidthElement
{
    protected internal override void Draw(Painter painter)
    {
        Colour red = "#FF0000";
        painter.Fill(LocalArea, red);
        painter.FillOutsideCanvas(LocalArea, red, red);
    }
}

sealed class Square : Visual
{
    public float Size { get; init; } = 2;

    public override Bounds Bounds => Bounds.Around(Position.XY(), Size / 2);

    protected internal override void Draw(DrawList list)
    {
        var (min, max) = (Bounds.Min, Bounds.Max);
        list.AddPolygon([min, new(min.X, max.Y), max, new(max.X, min.Y)], [0, 1, 2, 0, 2, 3], Tint);
    }
}
