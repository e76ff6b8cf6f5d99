namespace Tolva2.Ui;

/// <summary>Pictures of panels, cells and plates, on which other elements stand.</summary>
static partial class ControlPictures
{
    /// <summary>Height of the visible side of a thick panel.</summary>
    public const float ThickPanelDepth = 14;
    public const float PanelDepth = 8;

    /// <summary>Width of the white rim around a <see cref="HudPlate"/>.</summary>
    public const float HudRimWidth = 4;

    /// <summary>Height of the light line along the upper edge of a header or cell.</summary>
    const float EdgeLightHeight = 5;
    const float CellLipHeight = 7;

    /// <summary>Height of the gradient in a picture that is stretched to the height of its element.</summary>
    const float StretchedGradientHeight = 60;

    static readonly Memoizer<(Colour Colour, float Corner), Picture> ThickPanels = new(static key =>
        DrawThickPanel(key.Colour, key.Corner)
    );
    static readonly Memoizer<(Colour Left, Colour Right, Vector2 Size), Picture> GradientBands =
        new(static key => DrawGradientBand(key.Left, key.Right, key.Size));
    static readonly Memoizer<(Colour Colour, float Corner), Picture> Cells = new(static key =>
        DrawCell(key.Colour, key.Corner)
    );

    /// <summary>Returns the background of a card or panel, which looks slightly raised.</summary>
    public static Picture Panel(Colour colour, float cornerRadius) =>
        RaisedBox(
            colour,
            cornerRadius,
            PanelDepth,
            colour == Colour.White ? WhiteSideColour : colour.Darker(0.3f)
        );

    /// <summary>Returns a panel that is thicker than the usual one, for cards with an item or an offer.</summary>
    public static Picture ThickPanel(Colour colour, float cornerRadius) =>
        ThickPanels[(colour, cornerRadius)];

    static Picture DrawThickPanel(Colour colour, float cornerRadius)
    {
        var border = cornerRadius + 6;
        return Picture.GetOrMake(
            $"Thick {colour.ToHex()} {cornerRadius}",
            border * 2 + 12,
            border * 2 + StretchedGradientHeight + ThickPanelDepth,
            drawing =>
            {
                var side = colour.Darker(0.35f);
                DrawRaisedBox(drawing, cornerRadius, ThickPanelDepth, colour, colour, side);
                var body = Shape.Box(
                    0,
                    0,
                    drawing.Width,
                    drawing.Height - ThickPanelDepth,
                    cornerRadius
                );
                FillWithStretchedGradient(drawing, body, border, colour.Lighter(0.2f), colour);
            },
            sliceBorder: new(border, border, border, border + ThickPanelDepth),
            overhang: ShadowOverhang
        );
    }

    /// <summary>Returns a raised plate of shiny metal. It cannot be stretched, because a gleam runs across it.</summary>
    public static Picture MetalPlate(Colour colour, float cornerRadius, Vector2 size) =>
        Picture.GetOrMake(
            $"Metal {colour.ToHex()} {cornerRadius} {size}",
            size.X,
            size.Y,
            drawing =>
            {
                var height = size.Y - PanelDepth;
                var light = colour.Lighter(0.35f);
                DrawRaisedBox(
                    drawing,
                    cornerRadius,
                    PanelDepth,
                    light,
                    colour,
                    colour.Darker(0.4f)
                );
                var body = Shape.Box(0, 0, size.X, height, cornerRadius);
                drawing.DrawInside(body, () =>
                {
                    var lowerHalf = Shape.Box(0, height / 2, size.X, height / 2);
                    drawing.Fill(lowerHalf, colour.Darker(0.1f), colour.Lighter(0.12f));
                    DrawGleam(size.X * 0.56f, 70);
                    DrawGleam(size.X * 0.56f + 92, 22);
                });
                drawing.Fill(
                    body.Without(body.Transformed(0, EdgeLightHeight)),
                    Colour.White.WithAlpha(0.6f)
                );

                void DrawGleam(float x, float width) =>
                    drawing.Fill(
                        Shape.Polygon(
                            new(x + 50, 0),
                            new(x + 50 + width, 0),
                            new(x - 50 + width, height),
                            new(x - 50, height)
                        ),
                        Colour.White.WithAlpha(0.22f)
                    );
            },
            overhang: ShadowOverhang
        );

    /// <summary>Returns a white panel with a coloured header, for a group of cells.</summary>
    public static Picture PanelWithHeader(Colour colour, float cornerRadius, float headerHeight) =>
        Picture.GetOrMake(
            $"Headed panel {colour.ToHex()} {cornerRadius} {headerHeight}",
            cornerRadius * 2 + 24,
            headerHeight + cornerRadius + 24 + PanelDepth,
            drawing =>
            {
                DrawRaisedBox(
                    drawing,
                    cornerRadius,
                    PanelDepth,
                    Colour.White,
                    Colour.White,
                    WhiteSideColour
                );
                var body = Shape.Box(
                    0,
                    0,
                    drawing.Width,
                    drawing.Height - PanelDepth,
                    cornerRadius
                );
                var header = body.Intersect(Shape.Box(0, 0, drawing.Width, headerHeight));
                // Filled twice, because the smooth edge of a single layer would let some white through at the corners.
                for (var i = 0; i < 2; i++)
                    drawing.Fill(header, colour.Lighter(0.2f), colour);
                drawing.Fill(
                    header.Without(header.Transformed(0, EdgeLightHeight)),
                    Colour.White.WithAlpha(0.4f)
                );
                drawing.Fill(
                    Shape.Box(0, headerHeight - EdgeLightHeight, drawing.Width, EdgeLightHeight),
                    colour.Darker(0.2f)
                );
            },
            sliceBorder: new(
                cornerRadius + 6,
                headerHeight + 6,
                cornerRadius + 6,
                cornerRadius + 6 + PanelDepth
            ),
            overhang: ShadowOverhang
        );

    /// <summary>Returns the ground behind an item: light at the top, and with a darker lip at the bottom.</summary>
    public static Picture Cell(Colour colour, float cornerRadius) => Cells[(colour, cornerRadius)];

    static Picture DrawCell(Colour colour, float cornerRadius)
    {
        var border = cornerRadius + CellLipHeight + 2;
        return Picture.GetOrMake(
            $"Cell {colour.ToHex()} {cornerRadius}",
            border * 2 + 8,
            border * 2 + StretchedGradientHeight,
            drawing =>
            {
                var (width, height) = (drawing.Width, drawing.Height);
                drawing.Fill(Shape.Box(0, 0, width, height, cornerRadius), colour.Darker(0.25f));
                var body = Shape.Box(0, 0, width, height - CellLipHeight, cornerRadius);
                FillWithStretchedGradient(drawing, body, border, colour.Lighter(0.5f), colour);
            },
            sliceBorder: border
        );
    }

    /// <summary>
    /// Fills the body of a picture that is stretched between its borders, with a light line at the upper edge. Only the part between
    /// the borders changes its colour, so that the gradient is stretched too.
    /// </summary>
    static void FillWithStretchedGradient(
        DrawingContext drawing,
        Shape body,
        float border,
        Colour top,
        Colour bottom
    )
    {
        drawing.Fill(body, bottom);
        drawing.Fill(body.Intersect(Shape.Box(0, 0, drawing.Width, border)), top);
        drawing.Fill(Shape.Box(0, border, drawing.Width, StretchedGradientHeight), top, bottom);
        drawing.Fill(
            body.Without(body.Transformed(0, EdgeLightHeight)),
            Colour.White.WithAlpha(0.5f)
        );
    }

    /// <summary>Returns the pale ground behind an item on a coloured card, with soft rays of light.</summary>
    public static Picture ItemWindow(Vector2 size, float cornerRadius) =>
        Picture.GetOrMake($"Item window {size} {cornerRadius}", size.X, size.Y, drawing =>
        {
            const int rayCount = 10;
            var window = Shape.Box(0, 0, size.X, size.Y, cornerRadius);
            drawing.Fill(window, Colour.White.WithAlpha(0.42f));
            var light = Shape.Circle(size.X / 2, size.Y / 2, size.X * 0.6f);
            drawing.DrawInside(window, () =>
            {
                for (var i = 0; i < rayCount; i++)
                {
                    var ray = Shape.Polygon(new(0, 0), GetRayEnd(i), GetRayEnd(i + 0.5f));
                    drawing.DrawInside(ray.Transformed(size.X / 2, size.Y / 2), () =>
                        drawing.FillRadialGradient(
                            light,
                            Colour.White.WithAlpha(0.6f),
                            Colour.Clear
                        )
                    );
                }
            });

            Vector2 GetRayEnd(float ray) => 2 * size.X * Maths.Direction(ray * 360 / rayCount);
        });

    /// <summary>Returns a flat box with rounded corners, without a shadow.</summary>
    public static Picture RoundedBox(Colour colour, float cornerRadius) =>
        Picture.GetOrMake(
            $"Box {colour.ToHex()} {cornerRadius}",
            cornerRadius * 2 + 8,
            cornerRadius * 2 + 8,
            drawing =>
                drawing.Fill(Shape.Box(0, 0, drawing.Width, drawing.Height, cornerRadius), colour),
            sliceBorder: cornerRadius + 2
        );

    /// <summary>Returns the background of a <see cref="TitleBand"/>, whose colour changes from left to right.</summary>
    public static Picture GradientBand(Colour left, Colour right, Vector2 size) =>
        GradientBands[(left, right, size)];

    static Picture DrawGradientBand(Colour left, Colour right, Vector2 size) =>
        Picture.GetOrMake(
            $"Band {left.ToHex()} {right.ToHex()} {size}",
            size.X,
            size.Y,
            drawing =>
            {
                var (height, corner) = (size.Y - PanelDepth, size.Y * 0.3f);
                var body = Shape.Box(0, 0, size.X, height, corner);
                drawing.DrawShadow(body, Palette.Ink.WithAlpha(0.3f), 13, PanelDepth + 5);
                // Gradients run from top to bottom, so the band is drawn upright and then rotated.
                var upright = Shape.Box(0, 0, height, size.X, corner);
                foreach (var (down, dark) in new[] { (PanelDepth, 0.35f), (0, 0) })
                    drawing.DrawAt(
                        new(0, height + down),
                        () => drawing.Fill(upright, left.Darker(dark), right.Darker(dark)),
                        degrees: -90
                    );
            },
            overhang: ShadowOverhang
        );

    /// <summary>Returns a box with round ends. With a <paramref name="depth"/> above 0, it looks raised.</summary>
    public static Picture Pill(Colour colour, float height, float depth = 0) =>
        Picture.GetOrMake(
            $"Pill {colour.ToHex()} {height} {depth}",
            height + 8,
            height,
            drawing =>
            {
                var body = Shape.Box(0, 0, height + 8, height - depth, (height - depth) / 2);
                if (depth > 0)
                    drawing.Fill(
                        body.Transformed(0, depth).Without(body),
                        colour.WithAlpha(colour.A * 0.45f)
                    );
                drawing.Fill(body, colour);
            },
            sliceBorder: new(height / 2 + 3, 0, height / 2 + 3, 0)
        );

    /// <summary>
    /// Returns an opaque dark plate with a white rim, for the HUD of a match. It stands out from land of any colour.
    /// </summary>
    public static Picture HudPlate(float cornerRadius) =>
        RimmedPlate(Colour.White, Palette.Ink, cornerRadius);

    /// <summary>Returns a plate with a rim in another colour, as wide as that of a <see cref="HudPlate"/>.</summary>
    public static Picture RimmedPlate(Colour rimColour, Colour colour, float cornerRadius) =>
        Picture.GetOrMake(
            $"Rimmed plate {rimColour.ToHex()} {colour.ToHex()} {cornerRadius}",
            cornerRadius * 2 + 8,
            cornerRadius * 2 + 8,
            drawing =>
            {
                var (width, height) = (drawing.Width, drawing.Height);
                drawing.Fill(Shape.Box(0, 0, width, height, cornerRadius), rimColour);
                drawing.Fill(
                    Shape.Box(
                        HudRimWidth,
                        HudRimWidth,
                        width - 2 * HudRimWidth,
                        height - 2 * HudRimWidth,
                        cornerRadius - HudRimWidth
                    ),
                    colour
                );
            },
            sliceBorder: cornerRadius + 2
        );

    static Picture RaisedBox(Colour colour, float cornerRadius, float depth, Colour sideColour) =>
        Picture.GetOrMake(
            $"Solid {colour.ToHex()} {cornerRadius} {depth}",
            cornerRadius * 2 + 24,
            cornerRadius * 2 + 24 + depth,
            drawing => DrawRaisedBox(drawing, cornerRadius, depth, colour, colour, sideColour),
            sliceBorder: new(
                cornerRadius + 6,
                cornerRadius + 6,
                cornerRadius + 6,
                cornerRadius + 6 + depth
            ),
            overhang: ShadowOverhang
        );
}
