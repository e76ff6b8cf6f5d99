namespace Tolva2.Ui;

/// <summary>
/// Pictures of which controls are made, such as backgrounds and knobs. Each picture is drawn once per colour and size. Most
/// backgrounds are drawn in a small width, and stretched to the width of the control.
/// </summary>
static partial class ControlPictures
{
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
