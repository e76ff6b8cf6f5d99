namespace Tolva2.Ui;

/// <summary>Draws chests. All look the same but for their colour.</summary>
public static class ChestPictures
{
    internal const float BodyWidth = 440;
    internal const float BodyHeight = 250;
    internal const float LidWidth = BodyWidth + 24;
    internal const float LidHeight = 170;

    /// <summary>How far the closed lid covers the body.</summary>
    internal const float LidOverlap = 64;

    /// <summary>Height of the visible side below the body and the lid.</summary>
    const float Depth = 22;
    const float BandWidth = 42;
    const float BandInset = 58;

    static readonly Colour MetalShade = Palette.Gold.Darker(0.35f);

    /// <summary>Light behind an open chest.</summary>
    internal static Picture Light =>
        Picture.GetOrMake(
            "Light of a chest",
            300,
            300,
            drawing => drawing.DrawShadow(Shape.Circle(150, 150, 70), "#FFE27AE6", 36, 0),
            resolutionScale: 0.35f
        );

    /// <summary>The bright inside of a chest, which is visible while the lid is up.</summary>
    internal static Picture Inside =>
        Picture.GetOrMake("Inside of a chest", BodyWidth - 32, 44, drawing =>
            drawing.Fill(Shape.Box(0, 0, drawing.Width, 44, 18), "#FFF6C8", Palette.Gold)
        );

    /// <summary>Returns the colour by which the player recognises a type of chest.</summary>
    public static Colour GetColour(ChestType type) =>
        type switch
        {
            ChestType.Gems => "#22C08A",
            ChestType.Skin => "#A65BFF",
            ChestType.Rare or ChestType.RareNewChar => "#22B877",
            ChestType.Epic or ChestType.EpicNewChar => "#9B4DF5",
            ChestType.Legendary or ChestType.LegendaryNewChar => "#E8395A",
            _ => "#C97A2B",
        };

    internal static Picture GetBody(Colour colour) =>
        Picture.GetOrMake(
            $"Chest body {colour.ToHex()}",
            BodyWidth,
            BodyHeight,
            drawing => DrawBody(drawing, colour),
            overhang: 40
        );

    internal static Picture GetLid(Colour colour) =>
        Picture.GetOrMake($"Chest lid {colour.ToHex()}", LidWidth, LidHeight, drawing =>
            DrawLid(drawing, colour)
        );

    /// <summary>Draws a whole closed chest into an icon of 100 x 100 units.</summary>
    internal static void DrawIcon(DrawingContext drawing, Colour colour)
    {
        const float scale = 0.2f;
        var lidCorner = new Vector2(50 - LidWidth / 2 * scale, 14);
        var bodyOffset = new Vector2((LidWidth - BodyWidth) / 2, LidHeight - LidOverlap);
        drawing.DrawAt(lidCorner + bodyOffset * scale, () => DrawBody(drawing, colour), scale);
        drawing.DrawAt(lidCorner, () => DrawLid(drawing, colour), scale);
    }

    static void DrawBody(DrawingContext drawing, Colour colour)
    {
        var front = Shape.Box(0, 0, BodyWidth, BodyHeight - Depth, 34);
        drawing.DrawShadow(front, Palette.Ink.WithAlpha(0.35f), 12, Depth + 10);
        drawing.Fill(front.Transformed(0, Depth), colour.Darker(0.5f));
        drawing.Fill(front, colour.Darker(0.12f));
        drawing.Fill(Shape.Box(16, 10, BodyWidth - 32, 44, 18), Palette.Ink.WithAlpha(0.75f));
        DrawBands(drawing, BodyWidth, LidOverlap, BodyHeight);
    }

    static void DrawLid(DrawingContext drawing, Colour colour)
    {
        var lid = Shape.Box(0, 0, LidWidth, LidHeight - Depth, 56);
        drawing.Fill(lid.Transformed(0, Depth), colour.Darker(0.32f));
        drawing.Fill(lid, colour.Lighter(0.25f), colour);
        DrawBands(drawing, LidWidth, 0, LidHeight);
        var plate = Shape.Box(LidWidth / 2 - 46, LidHeight - 92, 92, 82, 22);
        drawing.Fill(plate.Transformed(0, 10), MetalShade);
        drawing.Fill(plate, Palette.Gold);
        drawing.Fill(Shape.Circle(LidWidth / 2, LidHeight - 60, 14), "#8A5A00");
        drawing.Fill(Shape.Box(LidWidth / 2 - 7, LidHeight - 60, 14, 32, 4), "#8A5A00");
    }

    /// <summary>Draws a metal band at each side of the chest.</summary>
    static void DrawBands(DrawingContext drawing, float width, float top, float bottom)
    {
        foreach (var x in (ReadOnlySpan<float>)[BandInset, width - BandInset - BandWidth])
        {
            drawing.Fill(Shape.Box(x, top, BandWidth, bottom - top, 4), MetalShade);
            drawing.Fill(Shape.Box(x, top, BandWidth, bottom - top - Depth, 4), Palette.Gold);
        }
    }
}
