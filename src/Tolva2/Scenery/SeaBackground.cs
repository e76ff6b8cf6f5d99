using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>Background of many screens: the sea, with waves that drift slowly.</summary>
public sealed class SeaBackground : FullWidthElement
{
    public SeaBackground()
        : base("Sea")
    {
        var waves = new SeaWaves();
        waves.FillParent();
        Add(waves);
    }

    protected override void Draw(Painter painter)
    {
        painter.Add(
            [new Quad(Atlas.WhiteRegion, LocalArea, Palette.WaterTop, Palette.WaterBottom)],
            Vector2.Zero,
            Colour.White
        );
        painter.FillOutsideCanvas(LocalArea, Palette.WaterTop, Palette.WaterBottom);
    }
}

sealed class SeaWaves() : Element("Waves")
{
    const float WaveTileSize = 1100;

    /// <summary>How far the waves drift per second, as a fraction of the repeating wave texture.</summary>
    const float ScrollSpeed = 0.006f;

    protected override void Draw(Painter painter)
    {
        var drift = Clock.UnscaledTime * ScrollSpeed % 1;
        var waves = new TextureRegion(
            SeaView.Waves,
            new(drift, 0),
            new Vector2(drift, 0) + Size / WaveTileSize
        );
        painter.Add([new Quad(waves, LocalArea, Colour.White)], Vector2.Zero, Colour.White);
    }
}
