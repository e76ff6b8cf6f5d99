namespace Tolva2.Ui;

/// <summary>
/// Pictures of which controls are made, such as backgrounds and knobs. Each picture is drawn once per colour and size. Most
/// backgrounds are drawn in a small width, and stretched to the width of the control.
/// </summary>
static class ControlPictures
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

    /// <summary>Width of the light line along the upper edge of buttons and other glossy controls.</summary>
    const float LightLineWidth = 4;

    /// <summary>Height of the gloss as a fraction of the control's height.</summary>
    const float GlossHeight = 0.4f;

    /// <summary>How far the gloss fades out below, as a fraction of the control's height.</summary>
    const float GlossBlur = 0.08f;

    /// <summary>How far a shadow may reach beyond the edges of a background.</summary>
    const float ShadowOverhang = 40;

    static readonly Colour Locked = "#AEB9D6";
    static readonly Colour WhiteSideColour = "#C9D3EA";

    /// <summary>Pictures of buttons. They are cached, because buttons change their colour while a list scrolls.</summary>
    static readonly Memoizer<(Colour Colour, float Height, bool IsPressed), Picture> Buttons = new(
        static key => DrawButton(key.Colour, key.Height, key.IsPressed)
    );
    static readonly Memoizer<float, Picture> LockedButtons = new(static height =>
        DrawLockedButton(height)
    );
    static readonly Memoizer<(Colour Colour, float Corner), Picture> ThickPanels = new(static key =>
        DrawThickPanel(key.Colour, key.Corner)
    );
    static readonly Memoizer<(Colour Left, Colour Right, Vector2 Size), Picture> GradientBands =
        new(static key => DrawGradientBand(key.Left, key.Right, key.Size));
    static readonly Memoizer<(Colour Colour, float Corner), Picture> Cells = new(static key =>
        DrawCell(key.Colour, key.Corner)
    );
    static readonly Memoizer<(Colour Colour, float Height), Picture> MatteButtons = new(
        static key => DrawMatteButton(key.Colour, key.Height)
    );
    static readonly Memoizer<(Colour Colour, float Height), Picture> ProgressBarFills = new(
        static key => DrawProgressBarFill(key.Colour, key.Height)
    );

    /// <summary>Returns the background of a button, which looks raised, or flat while the button is pressed.</summary>
    public static Picture Button(Colour colour, float height, bool isPressed) =>
        Buttons[(colour, height, isPressed)];

    static Picture DrawButton(Colour colour, float height, bool isPressed)
    {
        var (depth, corner) = (GetButtonDepth(height), GetButtonCornerRadius(height));
        return ButtonPicture(
            $"Button {colour.ToHex()} {height} {isPressed}",
            height,
            corner,
            drawing =>
            {
                if (isPressed)
                {
                    var sunk = Shape.Box(0, depth, drawing.Width, height - depth, corner);
                    drawing.Fill(sunk, colour.Darker(0.14f));
                }
                else
                    DrawGlossyBox(drawing, corner, depth, colour);
            }
        );
    }

    /// <summary>Returns the background of a raised button without gloss.</summary>
    public static Picture MatteButton(Colour colour, float height) =>
        MatteButtons[(colour, height)];

    static Picture DrawMatteButton(Colour colour, float height) =>
        ButtonPicture(
            $"Matte {colour.ToHex()} {height}",
            height,
            GetButtonCornerRadius(height),
            drawing =>
                DrawRaisedBox(
                    drawing,
                    GetButtonCornerRadius(height),
                    GetButtonDepth(height),
                    colour,
                    colour,
                    colour.Darker(0.25f)
                )
        );

    /// <summary>Returns the background of a switch, which has round ends.</summary>
    public static Picture Switch(Colour colour, float height)
    {
        var corner = (height - PanelDepth) / 2;
        return ButtonPicture($"Switch {colour.ToHex()} {height}", height, corner, drawing =>
            DrawGlossyBox(drawing, corner, PanelDepth, colour)
        );
    }

    /// <summary>Returns the grey background of a locked button.</summary>
    public static Picture LockedButton(float height) => LockedButtons[height];

    static Picture DrawLockedButton(float height) =>
        ButtonPicture($"Locked {height}", height, GetButtonCornerRadius(height), drawing =>
            DrawRaisedBox(
                drawing,
                GetButtonCornerRadius(height),
                GetButtonDepth(height),
                Locked,
                Locked,
                Locked.Darker(0.25f)
            )
        );

    /// <summary>Returns the background of a card or panel, which looks slightly raised.</summary>
    public static Picture Panel(Colour colour, float cornerRadius) =>
        RaisedBox(
            colour,
            cornerRadius,
            PanelDepth,
            colour == Colour.White ? WhiteSideColour : colour.Darker(0.3f)
        );

    /// <summary>Returns a panel that looks as thick as a button, for cards with an item or an offer.</summary>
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

    /// <summary>Returns a flat dark plate in a frame of the given colour.</summary>
    public static Picture FramedPlate(Colour frameColour, float cornerRadius) =>
        Picture.GetOrMake(
            $"Framed plate {frameColour.ToHex()} {cornerRadius}",
            cornerRadius * 2 + 8,
            cornerRadius * 2 + 8,
            drawing =>
            {
                const float frameWidth = 9;
                var frame = Shape.Box(0, 0, drawing.Width, drawing.Height, cornerRadius);
                var plate = Shape.Box(
                    frameWidth,
                    frameWidth,
                    drawing.Width - 2 * frameWidth,
                    drawing.Height - 2 * frameWidth,
                    cornerRadius - frameWidth
                );
                drawing.Fill(frame.Without(plate), frameColour.Lighter(0.15f));
                drawing.Fill(plate, Palette.Ink.WithAlpha(0.55f));
            },
            sliceBorder: cornerRadius + 2
        );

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
        Picture.GetOrMake(
            $"HUD plate {cornerRadius}",
            cornerRadius * 2 + 8,
            cornerRadius * 2 + 8,
            drawing =>
            {
                var (width, height) = (drawing.Width, drawing.Height);
                drawing.Fill(Shape.Box(0, 0, width, height, cornerRadius), Colour.White);
                drawing.Fill(
                    Shape.Box(
                        HudRimWidth,
                        HudRimWidth,
                        width - 2 * HudRimWidth,
                        height - 2 * HudRimWidth,
                        cornerRadius - HudRimWidth
                    ),
                    Palette.Ink
                );
            },
            sliceBorder: cornerRadius + 2
        );

    /// <summary>Returns the filled part of a progress bar, which is as glossy as a button.</summary>
    public static Picture ProgressBarFill(Colour colour, float height) =>
        ProgressBarFills[(colour, height)];

    static Picture DrawProgressBarFill(Colour colour, float height) =>
        Picture.GetOrMake(
            $"BarFill {colour.ToHex()} {height}",
            height + 8,
            height,
            drawing =>
                FillGlossy(
                    drawing,
                    Shape.Box(0, 0, height + 8, height, height / 2),
                    height,
                    colour
                ),
            sliceBorder: new(height / 2 + 3, 0, height / 2 + 3, 0)
        );

    /// <summary>Returns a ring. Its <paramref name="size"/> is the outer diameter.</summary>
    public static Picture Circle(Colour colour, float size, float lineWidth) =>
        Picture.GetOrMake($"Circle {colour.ToHex()} {size} {lineWidth}", size, size, drawing =>
            drawing.Stroke(
                Shape.Circle(size / 2, size / 2, (size - lineWidth) / 2),
                colour,
                lineWidth
            )
        );

    /// <summary>
    /// The glowing frame around the element that has the focus. White stands out from the sea, and gold from white cards.
    /// </summary>
    public static Picture Focus
    {
        get
        {
            const float size = 110;
            const float cornerRadius = 48;
            const float gap = 2;
            const float whiteWidth = 10;
            const float goldWidth = 9;
            const float glowWidth = 22;
            const float overhang = gap + whiteWidth + goldWidth + glowWidth;
            return Picture.GetOrMake(
                "Focus glow",
                size,
                size,
                drawing => drawing.DrawInside(MakeBox(overhang).Without(MakeBox(gap)), () =>
                    {
                        const int glowSteps = 8;
                        for (var i = glowSteps; i > 0; i--)
                            drawing.Fill(
                                MakeBox(overhang - glowWidth + i * glowWidth / glowSteps),
                                Palette.Gold.Lighter(0.4f).WithAlpha(0.12f)
                            );
                        drawing.Fill(MakeBox(overhang - glowWidth), "#FFB000");
                        drawing.Fill(MakeBox(gap + whiteWidth), Colour.White);
                    }),
                sliceBorder: size / 2 - 1,
                overhang: overhang
            );

            static Shape MakeBox(float margin) =>
                Shape.Box(
                    -margin,
                    -margin,
                    size + 2 * margin,
                    size + 2 * margin,
                    cornerRadius + margin
                );
        }
    }

    /// <summary>The red disc behind the number or exclamation mark of a badge.</summary>
    public static Picture Badge => RimmedDisc("#FF4D5E");

    /// <summary>Returns a small disc with a white rim.</summary>
    public static Picture RimmedDisc(Colour colour) =>
        Picture.GetOrMake($"Disc {colour.ToHex()}", 62, 62, drawing =>
        {
            drawing.Fill(Shape.Circle(31, 31, 31), Colour.White);
            drawing.Fill(Shape.Circle(31, 31, 25), colour);
        });

    /// <summary>Rays of white light around a centre, which fade towards their ends.</summary>
    public static Picture LightRays => Picture.GetOrMake("Light rays", 400, 400, drawing =>
        {
            const int rayCount = 12;
            FillWithLight(0.3f);
            for (var i = 0; i < rayCount; i++)
            {
                var ray = Shape.Polygon(new(0, 0), GetRayEnd(i), GetRayEnd(i + 0.5f));
                drawing.DrawInside(ray.Transformed(200, 200), () => FillWithLight(0.36f));
            }

            // The light fades fast at first and then slowly, so that nobody sees where it ends.
            void FillWithLight(float alpha)
            {
                foreach (var radius in (ReadOnlySpan<float>)[200, 150, 90])
                    drawing.FillRadialGradient(
                        Shape.Circle(200, 200, radius),
                        Colour.White.WithAlpha(alpha),
                        Colour.Clear
                    );
            }

            static Vector2 GetRayEnd(float ray) => 400 * Maths.Direction(ray * 360 / rayCount);
        });

    /// <summary>Round stage in the sea, with a red floor and a golden edge.</summary>
    public static Picture PrizeStage => Picture.GetOrMake("Prize stage", 300, 300, drawing =>
        {
            drawing.Fill(Shape.Ellipse(150, 176, 148, 120), Colour.White.WithAlpha(0.35f));
            drawing.Fill(Shape.Ellipse(150, 172, 132, 100), Colour.White.WithAlpha(0.6f));
            drawing.DrawSide(Shape.Ellipse(150, 124, 118, 88), 48, "#D1801B");
            drawing.Fill(
                Shape.Ellipse(150, 124, 118, 88),
                Palette.Gold.Lighter(0.4f),
                Palette.Gold
            );
            drawing.Fill(
                Shape.Ellipse(150, 124, 98, 68),
                Palette.Danger.Darker(0.2f),
                Palette.Danger
            );
            drawing.FillRadialGradient(
                Shape.Ellipse(150, 128, 74, 48),
                Palette.Ink.WithAlpha(0.4f),
                Palette.Ink.WithAlpha(0)
            );
        });

    /// <summary>Two slanted beams of light that move across an element to make it shine.</summary>
    public static Picture Light => Picture.GetOrMake("Light", 100, 100, drawing =>
        {
            drawing.Fill(MakeSlantedBeam(12, 34), Colour.White.WithAlpha(0.6f));
            drawing.Fill(MakeSlantedBeam(56, 12), Colour.White.WithAlpha(0.4f));

            static Shape MakeSlantedBeam(float x, float width) =>
                Shape.Polygon(
                    new(x + 20, 0),
                    new(x + 20 + width, 0),
                    new(x - 20 + width, 100),
                    new(x - 20, 100)
                );
        });

    /// <summary>Returns the white knob of a slider or switch. It is also used as a background for icons.</summary>
    /// <param name="dotColour">Colour of a dot in the middle of the knob, or null for a plain knob.</param>
    public static Picture Knob(float size, Colour? dotColour = null) =>
        Picture.GetOrMake(
            $"Knob {size} {dotColour?.ToHex()}",
            size,
            size,
            drawing =>
            {
                var knob = Shape.Circle(size / 2, size / 2, size / 2);
                drawing.DrawShadow(knob, Palette.Ink.WithAlpha(0.35f), 5, 6);
                drawing.Fill(knob.Transformed(0, dotColour is null ? 0 : 5), WhiteSideColour);
                drawing.Fill(knob, Colour.White);
                if (dotColour is { } colour)
                    drawing.Fill(Shape.Circle(size / 2, size / 2, size * 0.2f), colour);
            },
            overhang: 20
        );

    /// <summary>Returns the height of a button's visible side. Large buttons are thicker than small ones.</summary>
    public static float GetButtonDepth(float buttonHeight) =>
        Math.Clamp(buttonHeight * 0.13f, 8, 18);

    static float GetButtonCornerRadius(float buttonHeight) =>
        (buttonHeight - GetButtonDepth(buttonHeight)) * 0.32f;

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

    /// <summary>Returns the background of a button. Only its width can be stretched, so it needs the button's height.</summary>
    static Picture ButtonPicture(
        string name,
        float height,
        float cornerRadius,
        Action<DrawingContext> draw
    ) =>
        Picture.GetOrMake(
            name,
            cornerRadius * 2 + 24,
            height,
            draw,
            sliceBorder: new(cornerRadius + 6, 0, cornerRadius + 6, 0),
            overhang: ShadowOverhang
        );

    static void DrawGlossyBox(
        DrawingContext drawing,
        float cornerRadius,
        float depth,
        Colour colour
    )
    {
        var side = colour.Shaded(1.8f).Darker(0.34f);
        DrawRaisedBox(drawing, cornerRadius, depth, colour, colour, side);
        var height = drawing.Height - depth;
        var body = Shape.Box(0, 0, drawing.Width, height, cornerRadius);
        FillGlossy(drawing, body, height, colour);
    }

    /// <summary>Fills a shape with a gradient, a light line along its upper edge, and a gloss that fades out below.</summary>
    static void FillGlossy(DrawingContext drawing, Shape body, float height, Colour colour)
    {
        drawing.Fill(body, colour.Shaded(0.52f), colour.Shaded(1.45f));
        var blur = height * GlossBlur;
        var gloss = Shape.Box(
            -height,
            -height,
            drawing.Width + 2 * height,
            height * (1 + GlossHeight)
        );
        drawing.DrawInside(body, () =>
            drawing.DrawShadow(gloss, Colour.White.WithAlpha(0.2f), blur, 0)
        );
        drawing.Fill(
            body.Without(body.Transformed(0, Math.Min(LightLineWidth, height * 0.1f))),
            Colour.White.WithAlpha(0.6f)
        );
    }

    static void DrawRaisedBox(
        DrawingContext drawing,
        float cornerRadius,
        float depth,
        Colour topColour,
        Colour bottomColour,
        Colour sideColour
    )
    {
        var body = Shape.Box(0, 0, drawing.Width, drawing.Height - depth, cornerRadius);
        drawing.DrawShadow(body, Palette.Ink.WithAlpha(0.3f), 13, depth + 5);
        drawing.Fill(body.Transformed(0, depth), sideColour);
        drawing.Fill(body, topColour, bottomColour);
    }
}
