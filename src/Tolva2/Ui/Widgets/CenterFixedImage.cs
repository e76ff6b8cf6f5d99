namespace Tolva2.Ui;

/// <summary>An element that stretches a picture, except for its border and its middle.</summary>
[UnusedInGame(Reason = "no picture has a middle that must not be stretched")]
public sealed class CenterFixedImage(string? name = null) : Element(name)
{
    const int SliceCount = 5;

    public Picture? Picture
    {
        get;
        set => SetAndRedraw(ref field, value);
    }

    /// <summary>The middle part that is not stretched, from (0, 0) at the lower left of the picture to (1, 1).</summary>
    public Rect FixedCentre
    {
        get;
        set => SetAndRedraw(ref field, value);
    } = new(0.4f, 0.4f, 0.2f, 0.2f);

    public bool DrawsCentre
    {
        get;
        set => SetAndRedraw(ref field, value);
    } = true;

    protected override bool UsesDrawCache => true;

    protected override void Draw(Painter painter)
    {
        if (Picture is not { } picture)
            return;
        var (whole, corner) = (
            GetRegionWithoutShadow(picture),
            new Vector2(LocalArea.X, LocalArea.Y)
        );
        // A picture without a border is stretched as a whole.
        if (picture.SliceBorder == default)
        {
            painter.Add(
                [new Quad(whole, new(0, 0, Width, Height), Colour.White)],
                corner,
                Colour.White
            );
            return;
        }
        var (size, border, centre) = (picture.Size, picture.SliceBorder, FixedCentre);
        Span<float> x = stackalloc float[SliceCount + 1];
        Span<float> y = stackalloc float[SliceCount + 1];
        Span<float> u = stackalloc float[SliceCount + 1];
        Span<float> v = stackalloc float[SliceCount + 1];
        CalculateSliceEdges(
            x,
            u,
            Width,
            size.X,
            (border.Left, border.Right),
            (centre.X, centre.Right)
        );
        CalculateSliceEdges(
            y,
            v,
            Height,
            size.Y,
            (border.Bottom, border.Top),
            (centre.Y, centre.Top)
        );
        for (var column = 0; column < SliceCount; column++)
        for (var row = 0; row < SliceCount; row++)
        {
            if (!DrawsCentre && column == SliceCount / 2 && row == SliceCount / 2)
                continue;
            var region = whole.GetPart(u[column], 1 - v[row + 1], u[column + 1], 1 - v[row]);
            var area = new Rect(x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]);
            painter.Add([new Quad(region, area, Colour.White)], corner, Colour.White);
        }
    }

    /// <summary>Calculates the edges of the slices along one axis, on the element and as fractions of the picture.</summary>
    static void CalculateSliceEdges(
        Span<float> positions,
        Span<float> fractions,
        float length,
        float pictureLength,
        (float Start, float End) border,
        (float Start, float End) centre
    )
    {
        // If the element is too small for both borders, they shrink.
        var fit = Math.Min(1, length / Math.Max(1, border.Start + border.End));
        positions[1] = border.Start * fit;
        positions[2] = length / 2 - (0.5f - centre.Start) * pictureLength;
        positions[3] = length / 2 + (centre.End - 0.5f) * pictureLength;
        positions[4] = length - border.End * fit;
        positions[5] = length;
        fractions[1] = border.Start / pictureLength;
        fractions[2] = centre.Start;
        fractions[3] = centre.End;
        fractions[4] = 1 - border.End / pictureLength;
        fractions[5] = 1;
    }

    static TextureRegion GetRegionWithoutShadow(Picture picture)
    {
        var (size, around) = (picture.Size, picture.Overhang);
        var full = size + new Vector2(around.Left + around.Right, around.Top + around.Bottom);
        return picture
            .GetRegion()
            .GetPart(
                around.Left / full.X,
                around.Top / full.Y,
                1 - around.Right / full.X,
                1 - around.Bottom / full.Y
            );
    }
}
