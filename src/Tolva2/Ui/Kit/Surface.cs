namespace Tolva2.Ui;

/// <summary>The bodies of controls, drawn once for each colour and height and stretched to their width.</summary>
static class Surface
{
    public const float ButtonSide = 14;
    public const float PanelSide = 8;

    const float Shade = 26;

    /// <summary>A button with its side, gloss and shadow; pressed, it has sunk onto its side.</summary>
    public static Picture Button(Colour colour, float height, bool isPressed)
    {
        var corner = height * 0.32f;
        var width = corner * 2 + 24;
        return Picture.Of(
            $"Button {colour.ToHex()} {height} {isPressed}",
            width,
            height,
            drawing =>
            {
                if (isPressed)
                {
                    drawing.Fill(
                        Shape.Box(0, ButtonSide, width, height - ButtonSide, corner),
                        colour.Darker(0.14f)
                    );
                    return;
                }
                var body = Shape.Box(0, 0, width, height - ButtonSide, corner);
                drawing.Shadow(body.Moved(0, ButtonSide), Palette.Ink.WithAlpha(0.3f), 8, 6);
                drawing.Fill(body.Moved(0, ButtonSide), colour.Darker(0.38f));
                drawing.Fill(body, colour.Lighter(0.22f), colour);
                var gloss = Shape.Box(
                    height * 0.16f,
                    height * 0.08f,
                    width - height * 0.32f,
                    height * 0.18f,
                    height * 0.09f
                );
                drawing.Fill(gloss, Colour.White.WithAlpha(0.28f));
            },
            border: new(corner + 6, 0, corner + 6, 0),
            overhang: Shade
        );
    }

    /// <summary>A card or a bar with its side below.</summary>
    public static Picture Panel(Colour colour, float corner) =>
        Picture.Of(
            $"Panel {colour.ToHex()} {corner}",
            corner * 2 + 24,
            corner * 2 + 24,
            drawing =>
            {
                var body = Shape.Box(0, 0, drawing.Width, drawing.Height - PanelSide, corner);
                drawing.Shadow(body.Moved(0, PanelSide), Palette.Ink.WithAlpha(0.24f), 9, 6);
                drawing.Fill(
                    body.Moved(0, PanelSide),
                    colour == Colour.White ? "#C9D3EA" : colour.Darker(0.3f)
                );
                drawing.Fill(body, colour);
            },
            border: corner + 10,
            overhang: Shade
        );

    /// <summary>A plain shape with round ends.</summary>
    public static Picture Pill(Colour colour, float height) =>
        Picture.Of(
            $"Pill {colour.ToHex()} {height}",
            height + 8,
            height,
            drawing => drawing.Fill(Shape.Box(0, 0, height + 8, height, height / 2), colour),
            border: new(height / 2 + 3, 0, height / 2 + 3, 0)
        );

    /// <summary>The filled part of a bar, with a gloss line.</summary>
    public static Picture BarFill(Colour colour, float height) =>
        Picture.Of(
            $"BarFill {colour.ToHex()} {height}",
            height + 8,
            height,
            drawing =>
            {
                drawing.Fill(Shape.Box(0, 0, height + 8, height, height / 2), colour);
                var gloss = Shape.Box(
                    height * 0.3f,
                    height * 0.17f,
                    height * 0.4f + 8,
                    height * 0.22f,
                    height * 0.11f
                );
                drawing.Fill(gloss, Colour.White.WithAlpha(0.35f));
            },
            border: new(height / 2 + 3, 0, height / 2 + 3, 0)
        );

    public static Picture Badge => Picture.Of("Badge", 62, 62, drawing =>
        {
            drawing.Fill(Shape.Circle(31, 31, 31), Colour.White);
            drawing.Fill(Shape.Circle(31, 31, 25), "#FF4D5E");
        });

    public static Picture Knob =>
        Picture.Of(
            "Knob",
            64,
            64,
            drawing =>
            {
                drawing.Shadow(Shape.Circle(32, 32, 30), Palette.Ink.WithAlpha(0.35f), 5, 5);
                drawing.Fill(Shape.Circle(32, 32, 32), Colour.White);
            },
            overhang: 14
        );
}
