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
    const float TileSize = 1100;

    /// <summary>How far the waves drift per second, in canvas units.</summary>
    const float DriftSpeed = 6.6f;

    /// <summary>
    /// How the wave texture is mirrored in successive tiles of a row: horizontally, vertically. Otherwise the player would see
    /// that it repeats.
    /// </summary>
    static readonly (bool X, bool Y)[] Mirrorings =
    [
        (false, false),
        (true, true),
        (true, false),
        (false, true),
    ];

    protected override void Draw(Painter painter)
    {
        var drift = Clock.UnscaledTime * DriftSpeed % (TileSize * Mirrorings.Length);
        for (var row = 0; row * TileSize < Height; row++)
        {
            var offset = drift + row * TileSize * 0.6f;
            var lastColumn = (int)((offset + Width) / TileSize);
            for (var column = (int)(offset / TileSize); column <= lastColumn; column++)
                DrawTile(
                    painter,
                    LocalArea.X + column * TileSize - offset,
                    LocalArea.Top - row * TileSize,
                    Mirrorings[(column + 2 * row) % Mirrorings.Length]
                );
        }
    }

    /// <summary>Draws the part of a tile that lies in this element.</summary>
    void DrawTile(Painter painter, float left, float top, (bool X, bool Y) isMirrored)
    {
        var area = LocalArea;
        var (minX, maxX) = (Math.Max(left, area.X), Math.Min(left + TileSize, area.Right));
        var minY = Math.Max(top - TileSize, area.Y);
        // The shown part of the texture, as fractions from its upper left corner.
        var part = new Rect(
            (minX - left) / TileSize,
            0,
            (maxX - minX) / TileSize,
            (top - minY) / TileSize
        );
        if (isMirrored.X)
            part = part with { X = 1 - part.X, Width = -part.Width };
        if (isMirrored.Y)
            part = part with { Y = 1, Height = -part.Height };
        painter.Add(SeaView.Waves, new(minX, minY, maxX - minX, top - minY), Colour.White, part);
    }
}
