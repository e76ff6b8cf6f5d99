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

    public override Bounds Bounds
    {
        get
        {
            var area = element.CanvasArea;
            return new(
                UserInterface.CanvasToWorld(new(area.X, area.Y - extraHeight)).XY(),
                UserInterface.CanvasToWorld(new(area.Right, area.Top + extraHeight)).XY()
            );
        }
    }

    protected override void OnCreated() => Material = Material.PatternOverTint;

    protected override void Draw(DrawList list)
    {
        // Above and below the element, the gradient goes on as if it were longer.
        var length = 1 + extraHeight / element.CanvasArea.Height;
        SeaView.AddWater(
            list,
            Bounds,
            Palette.WaterBottom.Mix(Palette.WaterTop, length),
            Palette.WaterTop.Mix(Palette.WaterBottom, length),
            WaveTileSize / list.CanvasUnitsPerWorldUnit,
            Clock.Time * DriftSpeed
        );
    }
}
