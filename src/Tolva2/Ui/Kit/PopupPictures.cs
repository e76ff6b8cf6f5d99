namespace Tolva2.Ui;

/// <summary>Backgrounds of popups: a thick card, and the coloured plate above it that carries the title.</summary>
static class PopupPictures
{
    /// <summary>Height of the card's side, which is visible below the card.</summary>
    public const float CardDepth = 14;

    /// <summary>Distance from the card's top to the lower edge of the title plate.</summary>
    public const float HeaderHeight = PlateHeight + ControlPictures.ThickPanelDepth - PlateRise;

    /// <summary>Height of the upper part with the title plate and its shadow, which is not stretched.</summary>
    const float HeaderPartHeight = HeaderHeight + 36;

    /// <summary>Distance from the card's top to the middle of the title plate.</summary>
    public const float TitleY = PlateHeight / 2 - PlateRise;

    /// <summary>Height of the title plate without its side.</summary>
    const float PlateHeight = 138;

    /// <summary>How far the title plate rises above the card.</summary>
    const float PlateRise = 30;

    /// <summary>How far the title plate reaches beyond the card at the left and right.</summary>
    const float PlateOverhang = 20;
    const float PlateCorner = 42;
    const float RimWidth = 7;

    /// <summary>Height of the part that is stretched to the height of the card.</summary>
    const float StretchedHeight = 48;

    /// <summary>Free space around the picture for the title plate and its shadow.</summary>
    const float Overhang = 60;

    static readonly Colour BottomColour = "#DFE9FF";
    static readonly Colour SideColour = "#9DB4EE";

    /// <summary>Returns the background of a card without a title.</summary>
    public static Picture Card(float cornerRadius) =>
        Picture.GetOrMake(
            $"Popup card {cornerRadius}",
            cornerRadius * 2 + 24,
            GetHeight(cornerRadius, cornerRadius),
            drawing => DrawCard(drawing, cornerRadius, cornerRadius),
            MakeSliceBorder(cornerRadius, cornerRadius),
            Overhang
        );

    /// <summary>Returns the background of a card with a title plate in this colour.</summary>
    public static Picture CardWithHeader(Colour colour, float cornerRadius) =>
        Picture.GetOrMake(
            $"Popup {colour.ToHex()} {cornerRadius}",
            cornerRadius * 2 + 24,
            GetHeight(cornerRadius, HeaderPartHeight),
            drawing =>
            {
                DrawCard(drawing, cornerRadius, HeaderPartHeight);
                DrawTitlePlate(drawing, colour);
            },
            MakeSliceBorder(cornerRadius, HeaderPartHeight),
            Overhang
        );

    static float GetHeight(float cornerRadius, float topHeight) =>
        topHeight + StretchedHeight + cornerRadius + CardDepth;

    static Insets MakeSliceBorder(float cornerRadius, float topHeight) =>
        new(cornerRadius + 6, topHeight, cornerRadius + 6, cornerRadius + CardDepth);

    /// <summary>Draws the card. Its colour changes only in the part that is stretched, so that the change is even.</summary>
    static void DrawCard(DrawingContext drawing, float cornerRadius, float topHeight)
    {
        var (width, height) = (drawing.Width, drawing.Height - CardDepth);
        var card = Shape.Box(0, 0, width, height, cornerRadius);
        drawing.DrawShadow(card, Palette.Ink.WithAlpha(0.35f), 15, CardDepth + 8);
        drawing.Fill(card.Transformed(0, CardDepth), SideColour);
        drawing.Fill(card, Colour.White);
        var innerWidth = width - 2 * RimWidth;
        var face = Shape.Box(
            RimWidth,
            RimWidth,
            innerWidth,
            height - 2 * RimWidth,
            cornerRadius - RimWidth
        );
        // Begins slightly above the end of the gradient, so that there is no white line between them.
        var foot = Shape.Box(0, topHeight + StretchedHeight - 2, width, height);
        drawing.Fill(face.Intersect(foot), BottomColour);
        drawing.Fill(
            Shape.Box(RimWidth, topHeight, innerWidth, StretchedHeight),
            Colour.White,
            BottomColour
        );
    }

    static void DrawTitlePlate(DrawingContext drawing, Colour colour)
    {
        const float glossMargin = 26;
        const float glossHeight = 24;
        var width = drawing.Width + 2 * PlateOverhang;
        var plate = Shape.Box(-PlateOverhang, -PlateRise, width, PlateHeight, PlateCorner);
        drawing.DrawShadow(
            plate,
            Palette.Ink.WithAlpha(0.3f),
            9,
            ControlPictures.ThickPanelDepth + 6
        );
        drawing.Fill(plate.Transformed(0, ControlPictures.ThickPanelDepth), colour.Darker(0.4f));
        drawing.Fill(plate, colour.Lighter(0.25f), colour);
        drawing.Fill(
            Shape.Box(
                glossMargin - PlateOverhang,
                12 - PlateRise,
                width - 2 * glossMargin,
                glossHeight,
                glossHeight / 2
            ),
            Colour.White.WithAlpha(0.28f)
        );
    }
}
