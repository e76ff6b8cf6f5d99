namespace Tolva2.Ui;

/// <summary>Draws the parts of a chest. Like the characters, they get their light from the upper left.</summary>
static class ChestPictures
{
    internal const float BodyWidth = 440;
    internal const float BodyHeight = 250;
    internal const float LidHeight = 200;

    /// <summary>How far the closed lid covers the body.</summary>
    internal const float LidOverlap = 64;

    /// <summary>How far the hinges, at the back of the opening, are above the top of the body.</summary>
    internal const float HingeHeight = 30;

    /// <summary>Size of the open lid's inner side, seen from the front.</summary>
    internal static readonly Vector2 LidInsideSize = new(436, 200);

    internal const float CrownSize = 176;

    internal const float LidWidth = BodyWidth + 24;

    /// <summary>Height of the closed lid's top face, which the player sees from slightly above.</summary>
    internal const float LidTopHeight = 92;

    internal const float LidFrontHeight = LidHeight - LidTopHeight;

    /// <summary>Radius of the corners between the top and the front of the lid. They are visible only if the top is not.</summary>
    const float LidEdgeRadius = 24;

    /// <summary>Distance from the top of the lid to the lower edge of the crown's picture.</summary>
    const float CrownFoot = 88;

    /// <summary>How much narrower the lid looks at its back edge, as a fraction of its width.</summary>
    const float LidTaper = 0.14f;

    /// <summary>Top of the front wall, which the closed lid covers.</summary>
    const float FrontTop = 50;

    const float BandWidth = 44;

    /// <summary>Distance of the metal bands from the sides of the body.</summary>
    const float BandInset = 54;

    static readonly Colour Metal = "#FFC928";
    static readonly Colour MetalLight = "#FFF0A0";
    static readonly Colour MetalShade = "#C97800";

    /// <summary>Light behind an open chest.</summary>
    internal static Picture Light =>
        Picture.GetOrMake(
            "Light of a chest",
            300,
            300,
            drawing => drawing.DrawShadow(Shape.Circle(150, 150, 70), "#FFE27AE6", 36, 0),
            resolutionScale: 0.35f
        );

    /// <summary>Light from the bottom of an open chest. It covers the opening only.</summary>
    internal static Picture InteriorGlow =>
        Picture.GetOrMake(
            "Light in a chest",
            BodyWidth,
            BodyHeight,
            drawing => drawing.DrawInside(Hollow, () =>
                {
                    drawing.DrawShadow(
                        Shape.Ellipse(BodyWidth / 2, FrontTop + 4, 200, 44),
                        "#FFB21E",
                        14,
                        0
                    );
                    drawing.DrawShadow(
                        Shape.Ellipse(BodyWidth / 2, FrontTop + 8, 150, 26),
                        "#FFF6C4",
                        9,
                        0
                    );
                }),
            overhang: 60
        );

    /// <summary>Rays that rise from an open chest and fade towards the top.</summary>
    internal static Picture Beams => Picture.GetOrMake("Rays from a chest", 600, 420, drawing =>
        {
            foreach (
                var (bottom, top, width) in (ReadOnlySpan<(float, float, float)>)
                    [(180, 60, 44), (244, 196, 34), (304, 318, 60), (366, 430, 30), (420, 545, 46)]
            )
                drawing.Fill(
                    Shape.Polygon(
                        new(top - width * 0.8f, 0),
                        new(top + width * 0.8f, 0),
                        new(bottom + width / 2, 420),
                        new(bottom - width / 2, 420)
                    ),
                    "#FFE27A00",
                    "#FFE88C90"
                );
        });

    /// <summary>Light that shines through the gap under the lid, brightest in the gap itself.</summary>
    internal static Picture GapLight =>
        Picture.GetOrMake(
            "Light under the lid of a chest",
            BodyWidth,
            60,
            drawing =>
            {
                drawing.DrawShadow(Shape.Box(10, -6, BodyWidth - 20, 72, 36), "#FFD95ACC", 24, 0);
                drawing.DrawShadow(Shape.Box(24, 10, BodyWidth - 48, 40, 20), "#FFDF7E", 9, 0);
            },
            overhang: 90,
            resolutionScale: 0.5f
        );

    internal static Picture GetBody(ChestStyle style) =>
        Picture.GetOrMake(
            $"Chest body {style}",
            BodyWidth,
            BodyHeight,
            drawing => DrawBody(drawing, style),
            overhang: 60
        );

    internal static Picture GetLidTop(ChestStyle style) =>
        Picture.GetOrMake(
            $"Chest lid top {style}",
            LidWidth,
            LidTopHeight,
            drawing => DrawLid(drawing, style),
            overhang: new(0, 0, 0, LidEdgeRadius)
        );

    internal static Picture GetLidFront(ChestStyle style) =>
        Picture.GetOrMake(
            $"Chest lid front {style}",
            LidWidth,
            LidFrontHeight,
            drawing =>
                drawing.DrawInside(
                    Shape.Box(0, 0, LidWidth, LidFrontHeight + 2 * LidEdgeRadius, LidEdgeRadius),
                    () => drawing.DrawAt(new(0, -LidTopHeight), () => DrawLid(drawing, style))
                ),
            overhang: new(0, 0, 0, 20)
        );

    /// <summary>The crown that stands on the lid of the rarest chest.</summary>
    internal static Picture Crown =>
        Picture.GetOrMake("Crown of a chest", CrownSize, CrownSize, DrawCrown, overhang: 30);

    /// <summary>Returns the inner side of the lid, which faces the player while the chest is open.</summary>
    internal static Picture GetLidInside(ChestStyle style) =>
        Picture.GetOrMake(
            $"Chest lid from inside {style}",
            LidInsideSize.X,
            LidInsideSize.Y,
            drawing => DrawLidInside(drawing, style)
        );

    /// <summary>The hole in the top of the body, seen from slightly above.</summary>
    static Shape Hollow =>
        Shape.Parse(
            "M58 -16 H382 Q394 -16 397 -5 L410 32 Q414 44 400 44 H40 Q26 44 30 32 L43 -5 Q46 -16 58 -16 Z"
        );

    /// <summary>Draws a whole closed chest into an icon of 100 x 100 units.</summary>
    internal static void DrawIcon(DrawingContext drawing, ChestStyle style)
    {
        // The crown needs space above the lid.
        var (scale, lidY) = style.HasCrown ? (0.175f, 22) : (0.2f, 12);
        var lidCorner = new Vector2(50 - LidWidth / 2 * scale, lidY);
        var bodyOffset = new Vector2((LidWidth - BodyWidth) / 2, LidHeight - LidOverlap);
        drawing.DrawAt(lidCorner + bodyOffset * scale, () => DrawBody(drawing, style), scale);
        drawing.DrawAt(lidCorner, () => DrawLid(drawing, style), scale);
        if (style.HasCrown)
            drawing.DrawAt(
                lidCorner + new Vector2((LidWidth - CrownSize) / 2, CrownFoot - CrownSize) * scale,
                () => DrawCrown(drawing),
                scale
            );
    }

    static void DrawBody(DrawingContext drawing, ChestStyle style)
    {
        var front = Shape
            .Box(0, FrontTop, BodyWidth, BodyHeight - FrontTop, 40)
            .With(Shape.Box(0, FrontTop, BodyWidth, 100, 12));
        drawing.DrawShadow(
            Shape.Ellipse(BodyWidth / 2 + 16, BodyHeight - 6, BodyWidth / 2, 30),
            Palette.Ink.WithAlpha(0.55f),
            13,
            0
        );
        drawing.FillRounded(front, style.Colour.Darker(0.1f), 22, () =>
        {
            DrawSeam(drawing, 122);
            DrawSeam(drawing, 186);
            foreach (var x in (ReadOnlySpan<float>)[BandInset, BodyWidth - BandInset - BandWidth])
            {
                DrawBand(drawing, x, BodyHeight);
                DrawStuds(drawing, style, x + BandWidth / 2, 92, 154, 214);
            }
            // The lid shades the upper part of the body.
            drawing.DrawShadow(
                Shape.Box(-20, -60, BodyWidth + 40, 124),
                ToyDrawing.Shade.WithAlpha(0.5f),
                7,
                8
            );
        });
        DrawOpening(drawing);
    }

    /// <summary>Draws the metal rim and the dark interior, which are visible while the lid is up.</summary>
    static void DrawOpening(DrawingContext drawing)
    {
        var rim = Shape.Parse(
            "M46 -30 H394 Q410 -30 414 -16 L437 46 Q440 60 426 60 H14 Q0 60 3 46 L26 -16 Q30 -30 46 -30 Z"
        );
        drawing.Fill(rim, MetalShade, Metal);
        drawing.Fill(Shape.Box(14, 46, BodyWidth - 28, 5, 2.5f), MetalLight);
        drawing.Fill(Hollow, "#1B0D26", "#4A2238");
    }

    static void DrawLidInside(DrawingContext drawing, ChestStyle style)
    {
        var (width, height) = (LidInsideSize.X, LidInsideSize.Y);
        var edge = Shape.Parse("M0 0 H436 L422 180 Q420 200 402 200 H34 Q16 200 14 180 Z");
        drawing.FillRounded(edge, Metal, 8);
        var lining = Shape.Parse("M16 10 H420 L408 174 Q407 188 393 188 H43 Q29 188 28 174 Z");
        drawing.Fill(lining, style.Colour.Darker(0.72f), style.Colour.Darker(0.45f));
        drawing.DrawInside(lining, () =>
        {
            // The rim shades the lining, and the light of the chest reaches its lower part.
            drawing.DrawShadow(Shape.Box(0, -20, width, 52), "#12061CB0", 10, 0);
            drawing.DrawShadow(Shape.Ellipse(width / 2, height, 170, 46), "#FFB83ACC", 24, 0);
        });
    }

    static void DrawLid(DrawingContext drawing, ChestStyle style)
    {
        var lid = Shape.Parse(
            "M66 0 H398 Q424 0 432 22 L458 80 Q464 94 464 108 V174 Q464 200 438 200 H26 Q0 200 0 174 V108 Q0 94 6 80 L32 22 Q40 0 66 0 Z"
        );
        float[] bandPositions = [BandInset + 12, LidWidth - BandInset - 12 - BandWidth];
        drawing.FillRounded(lid, style.Colour, 20, () =>
        {
            foreach (var x in bandPositions)
            {
                DrawBand(drawing, x, LidHeight);
                DrawStuds(drawing, style, x + BandWidth / 2, 146);
            }
            DrawLidTop(drawing, style, bandPositions);
        });
        DrawLock(drawing, style, LidWidth / 2);
    }

    /// <summary>Draws the top face of the lid. It is lighter than the front, and its metal bands converge towards the back.</summary>
    static void DrawLidTop(DrawingContext drawing, ChestStyle style, float[] bandPositions)
    {
        var colour = style.Colour;
        drawing.Fill(
            Shape.Box(0, -20, LidWidth, LidTopHeight + 20),
            colour.Lighter(0.2f),
            colour.Lighter(0.36f)
        );
        foreach (var x in bandPositions)
        {
            var (left, right) = (x, x + BandWidth);
            drawing.Fill(
                Shape.Polygon(
                    new(GetXAtBack(left), 0),
                    new(GetXAtBack(right), 0),
                    new(right, LidTopHeight),
                    new(left, LidTopHeight)
                ),
                Metal.Lighter(0.2f),
                MetalLight
            );
        }
        drawing.Fill(
            Shape.Box(8, LidTopHeight - 3, LidWidth - 16, 6, 3),
            Colour.White.WithAlpha(0.5f)
        );

        static float GetXAtBack(float x) => x + (LidWidth / 2 - x) * LidTaper;
    }

    /// <summary>Draws a crown with its shadow on the lid.</summary>
    static void DrawCrown(DrawingContext drawing)
    {
        drawing.DrawShadow(
            Shape.Ellipse(CrownSize / 2 + 12, CrownSize * 0.84f, CrownSize * 0.42f, 16),
            ToyDrawing.Shade.WithAlpha(0.6f),
            6,
            0
        );
        drawing.DrawAt(Vector2.Zero, drawing.DrawCrown, CrownSize / 100);
    }

    /// <summary>Draws the groove between two planks.</summary>
    static void DrawSeam(DrawingContext drawing, float y)
    {
        drawing.Fill(Shape.Box(0, y, BodyWidth, 5), ToyDrawing.Shade.WithAlpha(0.2f));
        drawing.Fill(Shape.Box(0, y + 5, BodyWidth, 3), Colour.White.WithAlpha(0.16f));
    }

    /// <summary>Draws a metal band from top to bottom, with a light left edge and a shadow to its right.</summary>
    static void DrawBand(DrawingContext drawing, float x, float height)
    {
        drawing.DrawShadow(
            Shape.Box(x + 6, -20, BandWidth, height + 40),
            ToyDrawing.Shade.WithAlpha(0.4f),
            4,
            0
        );
        drawing.Fill(Shape.Box(x, 0, BandWidth, height), Metal);
        drawing.Fill(Shape.Box(x, 0, 6, height), MetalLight);
        drawing.Fill(Shape.Box(x + BandWidth - 7, 0, 7, height), MetalShade);
    }

    static void DrawStuds(
        DrawingContext drawing,
        ChestStyle style,
        float x,
        params ReadOnlySpan<float> heights
    )
    {
        if (style.StudColour is not { } colour)
            return;
        foreach (var y in heights)
        {
            drawing.DrawShadow(Shape.Circle(x + 2, y, 11), MetalShade, 2, 5);
            drawing.Fill(Shape.Circle(x, y, 11), colour, Metal.Darker(0.12f));
            drawing.Fill(Shape.Circle(x - 3, y - 4, 3.5f), Colour.White);
        }
    }

    static void DrawLock(DrawingContext drawing, ChestStyle style, float x)
    {
        var plate = Shape.Box(x - 46, LidHeight - 92, 92, 96, 24);
        drawing.DrawShadow(plate.Transformed(4, 0), ToyDrawing.Shade.WithAlpha(0.5f), 5, 7);
        drawing.FillRounded(plate, Metal, 11);
        if (style.GemColour is { } gem)
        {
            DrawGem(drawing, new(x, LidHeight - 45), gem);
            return;
        }
        drawing.Fill(Shape.Circle(x, LidHeight - 54, 15), "#7A4A00");
        drawing.Fill(Shape.Box(x - 7, LidHeight - 54, 14, 34, 5), "#7A4A00");
    }

    /// <summary>Draws a gem with four facets, of which the upper left one is the lightest.</summary>
    static void DrawGem(DrawingContext drawing, Vector2 middle, Colour colour)
    {
        var (top, right, bottom, left) = (
            middle - new Vector2(0, 34),
            middle + new Vector2(31, 0),
            middle + new Vector2(0, 34),
            middle - new Vector2(31, 0)
        );
        drawing.DrawShadow(Shape.Polygon(top, right, bottom, left), MetalShade, 3, 5);
        drawing.Fill(Shape.Polygon(top, right, bottom, left), colour);
        drawing.Fill(Shape.Polygon(left, top, middle), colour.Lighter(0.65f));
        drawing.Fill(Shape.Polygon(top, right, middle), colour.Lighter(0.2f));
        drawing.Fill(Shape.Polygon(middle, right, bottom), colour.Darker(0.35f));
    }
}
