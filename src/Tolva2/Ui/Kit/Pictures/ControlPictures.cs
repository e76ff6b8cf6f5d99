namespace Tolva2.Ui;

/// <summary>
/// Pictures of which controls are made, such as panels, pills and knobs. Each picture is drawn once per colour and size. Backgrounds
/// are drawn in a small size, and stretched to that of the control.
/// </summary>
static class ControlPictures
{
    /// <summary>Height of the visible side of a panel.</summary>
    public const float PanelDepth = 8;

    /// <summary>Height of the visible side of a thick panel.</summary>
    public const float ThickPanelDepth = 14;

    /// <summary>Width of the white rim around a <see cref="HudPlate"/>.</summary>
    public const float HudRimWidth = 4;

    /// <summary>How far a shadow may reach beyond the edges of a background.</summary>
    const float ShadowOverhang = 40;

    static readonly Colour WhiteSideColour = "#C9D3EA";

    /// <summary>Pictures of buttons and bars. They are cached, because cards change their colour while a list scrolls.</summary>
    static readonly Memoizer<
        (Colour Colour, float Height, float Corner, float Depth),
        Picture
    > GlossyBoxes = new(static key => DrawGlossyBox(key.Colour, key.Height, key.Corner, key.Depth));

    static readonly Memoizer<(Colour Colour, float Corner, float Depth), Picture> RaisedBoxes = new(
        static key => DrawRaisedBox(key.Colour, key.Corner, key.Depth)
    );

    static readonly Memoizer<(Colour Left, Colour Right, Vector2 Size), Picture> GradientBands =
        new(static key => DrawGradientBand(key.Left, key.Right, key.Size));

    /// <summary>Returns the background of a card or panel, which looks slightly raised.</summary>
    public static Picture Panel(Colour colour, float cornerRadius) =>
        RaisedBoxes[(colour, cornerRadius, PanelDepth)];

    /// <summary>Returns a panel that is thicker than the usual one, for cards with an item or an offer.</summary>
    public static Picture ThickPanel(Colour colour, float cornerRadius) =>
        RaisedBoxes[(colour, cornerRadius, ThickPanelDepth)];

    static Picture DrawRaisedBox(Colour colour, float cornerRadius, float depth)
    {
        var border = cornerRadius + 6;
        return Picture.GetOrMake(
            $"Panel {colour.ToHex()} {cornerRadius} {depth}",
            border * 2 + 12,
            border * 2 + 12 + depth,
            drawing =>
            {
                var body = Shape.Box(0, 0, drawing.Width, drawing.Height - depth, cornerRadius);
                var side = colour == Colour.White ? WhiteSideColour : colour.Darker(0.3f);
                DrawSide(drawing, body, depth, side);
                drawing.Fill(body, colour);
            },
            sliceBorder: new(border, border, border, border + depth),
            overhang: ShadowOverhang
        );
    }

    /// <summary>Draws the visible side below a body, and its shadow.</summary>
    static void DrawSide(DrawingContext drawing, Shape body, float depth, Colour colour)
    {
        drawing.DrawShadow(body, Palette.Ink.WithAlpha(0.3f), 13, depth + 5);
        drawing.Fill(body.Transformed(0, depth), colour);
    }

    /// <summary>Returns the background of a button. It looks raised, or flat while the button is pressed.</summary>
    public static Picture Button(Colour colour, float height, bool isPressed = false)
    {
        var depth = GetButtonDepth(height);
        var corner = (height - depth) * 0.32f;
        return isPressed
            ? GlossyBoxes[(colour.Darker(0.14f), height, corner, -depth)]
            : GlossyBoxes[(colour, height, corner, depth)];
    }

    /// <summary>Returns the height of a button's visible side. Large buttons are thicker than small ones.</summary>
    public static float GetButtonDepth(float buttonHeight) =>
        Math.Clamp(buttonHeight * 0.13f, 8, 18);

    /// <summary>Returns the background of a switch, which has round ends.</summary>
    public static Picture Switch(Colour colour, float height) =>
        GlossyBoxes[(colour, height, (height - PanelDepth) / 2, PanelDepth)];

    /// <summary>Returns the filled part of a progress bar.</summary>
    public static Picture ProgressBarFill(Colour colour, float height) =>
        GlossyBoxes[(colour, height, height / 2, 0)];

    /// <summary>Draws a box with a light upper part. Only its width can be stretched.</summary>
    /// <param name="depth">Height of the visible side, or minus the distance by which a pressed button has sunk.</param>
    static Picture DrawGlossyBox(Colour colour, float height, float cornerRadius, float depth) =>
        Picture.GetOrMake(
            $"Glossy {colour.ToHex()} {height} {cornerRadius} {depth}",
            cornerRadius * 2 + 24,
            height,
            drawing =>
            {
                var top = Math.Max(0, -depth);
                var bodyHeight = height - Math.Abs(depth);
                var body = Shape.Box(0, top, drawing.Width, bodyHeight, cornerRadius);
                if (depth > 0)
                    DrawSide(drawing, body, depth, colour.Darker(0.35f));
                drawing.Fill(body, colour.Lighter(0.2f), colour);
                var gloss = Shape.Box(0, top, drawing.Width, bodyHeight * 0.4f);
                drawing.Fill(body.Intersect(gloss), Colour.White.WithAlpha(0.2f));
            },
            sliceBorder: new(cornerRadius + 6, 0, cornerRadius + 6, 0),
            overhang: ShadowOverhang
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
                var size = drawing.Width;
                var innerSize = size - 2 * HudRimWidth;
                drawing.Fill(Shape.Box(0, 0, size, size, cornerRadius), Colour.White);
                drawing.Fill(
                    Shape.Box(
                        HudRimWidth,
                        HudRimWidth,
                        innerSize,
                        innerSize,
                        cornerRadius - HudRimWidth
                    ),
                    Palette.Ink
                );
            },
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
                DrawSide(drawing, body, PanelDepth, left.Mix(right, 0.5f).Darker(0.35f));
                // Gradients run from top to bottom, so the band is drawn upright and then rotated.
                var upright = Shape.Box(0, 0, height, size.X, corner);
                drawing.DrawAt(
                    new(0, height),
                    () => drawing.Fill(upright, left, right),
                    degrees: -90
                );
            },
            overhang: ShadowOverhang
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
    /// The frame around the element that has the focus. White stands out from the sea, and gold from white cards.
    /// </summary>
    public static Picture Focus
    {
        get
        {
            const float size = 110;
            const float cornerRadius = 48;
            return Picture.GetOrMake(
                "Focus",
                size,
                size,
                drawing =>
                {
                    drawing.Fill(MakeBox(21).Without(MakeBox(2)), "#FFB000");
                    drawing.Fill(MakeBox(12).Without(MakeBox(2)), Colour.White);
                },
                sliceBorder: size / 2 - 1,
                overhang: 24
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

    /// <summary>A soft white light behind something that the player has won.</summary>
    public static Picture Glow =>
        Picture.GetOrMake("Glow", 400, 400, drawing =>
            drawing.FillRadialGradient(
                Shape.Circle(200, 200, 200),
                Colour.White.WithAlpha(0.8f),
                Colour.White.WithAlpha(0)
            )
        );

    /// <summary>Rays of white light around a centre, which fade towards their ends.</summary>
    public static Picture LightRays => Picture.GetOrMake("Light rays", 400, 400, drawing =>
        {
            const int rayCount = 12;
            for (var i = 0; i < rayCount; i++)
            {
                var ray = Shape.Polygon(new(0, 0), GetRayEnd(i), GetRayEnd(i + 0.5f));
                drawing.DrawInside(ray.Transformed(200, 200), () =>
                    drawing.FillRadialGradient(
                        Shape.Circle(200, 200, 200),
                        Colour.White.WithAlpha(0.6f),
                        Colour.Clear
                    )
                );
            }

            static Vector2 GetRayEnd(float ray) => 400 * Maths.Direction(ray * 360 / rayCount);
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
}
