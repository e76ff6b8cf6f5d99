using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>Background of many screens: the sea, with waves that drift slowly.</summary>
public class SeaBackground : FullWidthElement
{
    /// <summary>How far the sea continues above and below the canvas, for windows that are taller. In canvas units.</summary>
    const float ExtraHeight = 1200;

    readonly SeaSurfaceView _surface;

    public SeaBackground()
        : this(Palette.WaterTop, Palette.WaterBottom) { }

    /// <summary>Makes a sea in other colours, from the top of the window to its bottom.</summary>
    protected SeaBackground(Colour top, Colour bottom)
        : base("Sea") =>
        _surface = Object.Add(new SeaSurfaceView(this, ExtraHeight) { Colours = (top, bottom) });

    /// <summary>Colours of the water at the top and at the bottom of the window.</summary>
    public (Colour Top, Colour Bottom) Colours
    {
        set => _surface.Colours = value;
    }
}

/// <summary>Draws the sea in the area of an element.</summary>
/// <param name="extraHeight">How far the sea continues above and below the element, in canvas units.</param>
sealed class SeaSurfaceView(Element element, float extraHeight = 0) : Visual
{
    /// <summary>Size of the repeating wave texture in canvas units.</summary>
    const float WaveTileSize = 1100;

    /// <summary>How many tiles the waves drift per second.</summary>
    const float DriftSpeed = 0.006f;

    /// <summary>Colours of the water at the top and at the bottom of the element.</summary>
    public (Colour Top, Colour Bottom) Colours { get; set; } =
        (Palette.WaterTop, Palette.WaterBottom);

    public override Bounds Bounds => GetBounds(extraHeight);

    protected override void OnCreated() => Material = Material.PatternOverTint;

    protected override void Draw(DrawList list)
    {
        var (sea, (min, max)) = (GetBounds(0), Bounds);
        AddWater(sea, Colours.Top, Colours.Bottom);
        if (extraHeight == 0)
            return;
        AddWater(new(sea.Min with { Y = sea.Max.Y }, max), Colours.Top, Colours.Top);
        AddWater(new(min, sea.Max with { Y = sea.Min.Y }), Colours.Bottom, Colours.Bottom);

        void AddWater(Bounds area, Colour top, Colour bottom) =>
            SeaView.AddWater(
                list,
                area,
                (top, bottom),
                WaveTileSize / list.CanvasUnitsPerWorldUnit,
                Clock.Time * DriftSpeed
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
