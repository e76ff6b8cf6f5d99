using Tolva2.Ui;

namespace Tolva2.Chests;

/// <summary>Background of the chest room: a wall of large bricks, lit by a warm light.</summary>
sealed class BrickWall : FullWidthElement
{
    const float BrickWidth = 330;
    const float BrickHeight = 150;
    const float Gap = 12;

    static readonly Colour Mortar = "#3B2A6E";
    static readonly Colour[] BrickColours = ["#5A4296", "#624A9F", "#543D8D"];
    static readonly Colour LightColour = "#FFB64A";
    static readonly Colour Darkness = Palette.Ink.WithAlpha(0.55f);

    readonly Picture[] _bricks = Array.ConvertAll(BrickColours, MakeBrick);

    public BrickWall()
        : base("Wall")
    {
        var light = new Image("Light")
        {
            Picture = LightRaysBackground.Glow,
            Tint = LightColour.WithAlpha(0.5f),
        };
        light.FillParent();
        Add(light);
    }

    protected override bool UsesDrawCache => true;

    protected override void Draw(Painter painter)
    {
        var area = LocalArea;
        painter.FillOutsideCanvas(area, Mortar, Mortar);
        painter.Fill(area, Mortar);
        for (var row = 0; row * BrickHeight < area.Height; row++)
        {
            var start = row % 2 * BrickWidth / 2 - BrickWidth / 2;
            for (var column = 0; start + column * BrickWidth < area.Width; column++)
                painter.Add(
                    _bricks[(row * 2 + column * column) % _bricks.Length],
                    new(
                        area.X + start + column * BrickWidth,
                        area.Top - (row + 1) * BrickHeight,
                        BrickWidth - Gap,
                        BrickHeight - Gap
                    ),
                    Colour.White
                );
        }
        painter.Add(
            [new Quad(Atlas.WhiteRegion, area, Colour.Clear, Darkness)],
            Vector2.Zero,
            Colour.White
        );
    }

    static Picture MakeBrick(Colour colour) =>
        Picture.GetOrMake($"Brick {colour.ToHex()}", BrickWidth - Gap, BrickHeight - Gap, drawing =>
            drawing.FillRounded(
                Shape.Box(0, 0, BrickWidth - Gap, BrickHeight - Gap, 22),
                colour,
                depth: 9
            )
        );
}
