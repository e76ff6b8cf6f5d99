using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>A gold ribbon below the splat, behind the text about a new record.</summary>
sealed class RecordRibbonView : Element
{
    const float RibbonHeight = 124;

    /// <summary>Width of a tail and of the fold beside it. The ribbon is stretched only between them.</summary>
    const float TailWidth = 120;
    const float PictureWidth = 2 * TailWidth + 60;

    /// <summary>How much longer than the text the ribbon is.</summary>
    const float ExtraWidth = 210;

    const float RimWidth = 7;

    static readonly Colour Shade = Palette.Amber.Darker(0.2f);

    public RecordRibbonView()
        : base("Ribbon")
    {
        Add(new Image("Gold") { Picture = Gold }).FillParent();
        Object.IsActive = false;
    }

    /// <summary>Unrolls the ribbon behind a text of this width.</summary>
    public void Show(float textWidth, float delay)
    {
        SetSize(new(textWidth + ExtraWidth, RibbonHeight));
        this.PopIn().Delay(delay);
    }

    static Picture Gold =>
        Picture.GetOrMake(
            "Record ribbon",
            PictureWidth,
            RibbonHeight,
            drawing =>
            {
                var band = Shape.Box(62, 10, PictureWidth - 124, 88, 12);
                Shape[] tails = [MakeTail(0, 1), MakeTail(PictureWidth, -1)];
                foreach (var part in (Shape[])[.. tails, band])
                    drawing.Stroke(part, Colour.White, 2 * RimWidth);
                foreach (var tail in tails)
                    drawing.Fill(tail, Shade);
                drawing.Stroke(band, Colour.White, RimWidth);
                drawing.Fill(band, Palette.Gold, Palette.Amber);
            },
            sliceBorder: new(TailWidth, 0, TailWidth, 0)
        );

    /// <summary>Returns an end of the ribbon with a notch, which begins at this edge of the picture.</summary>
    static Shape MakeTail(float edge, int side) =>
        Shape.Polygon(
            new(edge + side * 10, 34),
            new(edge + side * 100, 34),
            new(edge + side * 100, 114),
            new(edge + side * 10, 114),
            new(edge + side * 38, 74)
        );
}
