namespace Tolva2.Ui;

/// <summary>
/// Draws the cube that is the body of every character into a picture of 100 x 100 units, with the same soft light as its 3D
/// model.
/// </summary>
public static class CharacterCubePicture
{
    static readonly Vector2 Middle = new(50, 50);
    static readonly Vector2 HalfSize = new(35, 36);

    /// <summary>Area that is larger than any picture of a character.</summary>
    static readonly Shape Everything = Shape.Box(-100, -100, 300, 300);

    /// <summary>Outline of the cube, for example for a white edge around it.</summary>
    internal static readonly Shape Outline = Shape.Polygon([
        .. Enumerable.Range(0, 96).Select(i => GetOutlinePoint(Maths.Direction(i * 360f / 96))),
    ]);

    /// <summary>Width of the line of a <see cref="Smile"/>.</summary>
    public const float SmileWidth = 3.5f;

    public static readonly Shape Smile = Shape.Parse("M 41 63.5 Q 50 71.5 59 63.5");
    public static readonly Shape LeftCheek = Shape.Ellipse(25.5f, 62, 6, 4.2f);

    static readonly Shape OutsideCube = Everything.Without(Outline);

    /// <summary>Like <see cref="OutsideCube"/>, but farther away from the sides of the cube, which get no light.</summary>
    static readonly Shape AboveAndBelowCube = OutsideCube
        .Without(Outline.Transformed(-8, 0))
        .Without(Outline.Transformed(8, 0));

    /// <summary>Draws the cube without eyes. The callback can paint on it, below the light.</summary>
    public static void DrawCube(this DrawingContext drawing, Colour colour, Action? paint = null)
    {
        drawing.Fill(Outline, colour.Lighter(0.06f), colour.Darker(0.12f));
        drawing.DrawInside(Outline, () =>
        {
            paint?.Invoke();
            drawing.DrawShadow(AboveAndBelowCube, Colour.White.WithAlpha(0.42f), 2.4f, 5);
            drawing.DrawShadow(OutsideCube, Palette.Ink.WithAlpha(0.44f), 3.4f, -5);
        });
        drawing.FillRadialGradient(
            Shape.Ellipse(0, 0, 8, 3.6f).Transformed(28, 22, degrees: -24),
            Colour.White.WithAlpha(0.5f),
            Colour.White.WithAlpha(0)
        );
    }

    /// <summary>Draws the eyes, the cheeks and the smile of a cube that wears nothing.</summary>
    public static void DrawCubeFace(this DrawingContext drawing, Colour body)
    {
        drawing.DrawCubeEyes();
        drawing.Fill(LeftCheek, GetCheekColour(body));
        drawing.Fill(LeftCheek.Mirrored(Middle.X), GetCheekColour(body));
        drawing.Stroke(Smile, Palette.Ink, SmileWidth);
    }

    public static Colour GetCheekColour(Colour body) => body.Mix("#FF8FB0", 0.6f);

    public static void DrawCubeEyes(this DrawingContext drawing)
    {
        foreach (var x in (ReadOnlySpan<float>)[36.4f, 63.6f])
        {
            // The shade sets the eyes off from a white face.
            drawing.Fill(Shape.Ellipse(x, 45.6f, 11.4f, 14.2f), Palette.Ink.WithAlpha(0.14f));
            drawing.Fill(Shape.Ellipse(x, 45, 9.8f, 12.5f), Colour.White);
            drawing.Fill(Shape.Ellipse(x + 1.5f, 46.5f, 5.4f, 7.8f), Palette.Ink);
            drawing.Fill(Shape.Circle(x - 0.3f, 43, 1.9f), Colour.White);
        }
    }

    /// <summary>Draws the shadow on the ground. Call this before drawing the cube itself.</summary>
    public static void DrawCubeShadow(this DrawingContext drawing) =>
        drawing.DrawShadow(Shape.Ellipse(55, 86, 34, 9), Palette.Ink.WithAlpha(0.3f), 5, 0);

    /// <summary>Fills a shape that looks round, because its lower edge is darker.</summary>
    /// <param name="depth">How far the shade reaches into the shape.</param>
    public static void FillCushion(
        this DrawingContext drawing,
        Shape shape,
        Colour colour,
        float depth
    )
    {
        drawing.Fill(shape, colour.Lighter(0.16f), colour);
        drawing.DrawInside(shape, () =>
            drawing.DrawShadow(
                Everything.Without(shape),
                Palette.Ink.WithAlpha(0.44f),
                depth / 2,
                -depth
            )
        );
    }

    /// <summary>Returns the point of the outline in this direction from the middle. The sides are slightly curved.</summary>
    static Vector2 GetOutlinePoint(Vector2 direction)
    {
        var square = direction * direction;
        return Middle + direction / MathF.Sqrt(square.Length()) * HalfSize;
    }
}
