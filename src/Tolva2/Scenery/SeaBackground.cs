using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>Background of many screens: the sea, with waves that drift slowly.</summary>
public sealed class SeaBackground : FullWidthElement
{
    /// <summary>How far the sea continues above and below the canvas, for windows that are taller. In canvas units.</summary>
    const float ExtraHeight = 1200;

    public SeaBackground()
        : base("Sea") => Object.Add(new SeaSurfaceView(this, ExtraHeight));
}

/// <summary>Draws the sea in the area of an element.</summary>
/// <param name="extraHeight">How far the sea continues above and below the element, in canvas units.</param>
sealed class SeaSurfaceView(Element element, float extraHeight = 0) : Visual
{
    /// <summary>Size of the repeating wave texture in canvas units.</summary>
    const float WaveTileSize = 1100;

    /// <summary>How many tiles the waves drift per second.</summary>
    const float DriftSpeed = 0.006f;

    public override Bounds Bounds => GetBounds(extraHeight);

    protected override void OnCreated() => SeaView.SetWater(this, WaveTileSize, DriftSpeed);

    protected override void Draw(DrawList list)
    {
        var (sea, (min, max)) = (GetBounds(0), Bounds);
        SeaView.AddWater(list, sea, Palette.WaterTop, Palette.WaterBottom);
        if (extraHeight == 0)
            return;
        SeaView.AddWater(
            list,
            new(sea.Min with { Y = sea.Max.Y }, max),
            Palette.WaterTop,
            Palette.WaterTop
        );
        SeaView.AddWater(
            list,
            new(min, sea.Max with { Y = sea.Min.Y }),
            Palette.WaterBottom,
            Palette.WaterBottom
        );
    }

    Bounds GetBounds(float heightBeyondElement)
    {
        var area = element.CanvasArea;
        return new(
            UserInterface.CanvasToWorld(new(area.X, area.Y - heightBeyondElement)).XY(),
            UserInterface.CanvasToWorld(new(area.Right, area.Top + heightBeyondElement)).XY()
        );
    }
}
