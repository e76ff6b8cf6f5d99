namespace Tolva2.Ui;

/// <summary>Rays of light behind a moment of joy.</summary>
public sealed class RaysBackground : Element
{
    const int Rays = 12;

    /// <summary>Beyond the corners of the screen.</summary>
    const float Length = 2;

    /// <summary>So far from the sides, the rays give way to what the window shows beside them.</summary>
    const float SideWidth = 320;

    static readonly Colour Centre = "#4E7BE6";
    static readonly Colour Foot = "#2A3D8C";
    static readonly Colour Head = Foot.Mix(Centre, 0.55f);
    static readonly Colour Ray = Colour.White.WithAlpha(0.075f);

    /// <summary>Where the rays come from, in shares from the upper left corner.</summary>
    static readonly Vector2 Source = new(0.5f, 0.4f);

    static readonly Vector2[] Corners = MakeCorners();
    static readonly int[] Triangles =
    [
        .. Enumerable.Range(0, Rays).SelectMany(i => (int[])[0, i * 2 + 1, i * 2 + 2]),
    ];

    protected override void Draw(Painter painter)
    {
        var upper = new Area(
            Inside.X,
            Inside.Top - Inside.Height / 2,
            Inside.Width,
            Inside.Height / 2
        );
        var lower = new Area(Inside.X, Inside.Y, Inside.Width, Inside.Height / 2);
        painter.Add(
            [
                new Quad(Atlas.White, upper, Head, Centre),
                new Quad(Atlas.White, lower, Centre, Foot),
            ],
            Vector2.Zero,
            Colour.White
        );
        painter.AddPart(new Quad(Atlas.White, Inside, Colour.White), Corners, Triangles, Ray);
        painter.Add(
            [SideAt(Inside.X, SideWidth), SideAt(Inside.Right, -SideWidth)],
            Vector2.Zero,
            Colour.White
        );
        painter.CoverSurroundings(Inside, Head, Foot);
    }

    Quad SideAt(float x, float width) =>
        new(Side.Region(), new(x, Inside.Y, width, Inside.Height), Head, Foot);

    /// <summary>Fades from left to right.</summary>
    static Picture Side =>
        Picture.Of("Side of the rays", SideWidth, 16, drawing =>
            drawing.At(
                new(0, drawing.Height),
                () =>
                    drawing.Fill(
                        Shape.Box(0, 0, drawing.Height, drawing.Width),
                        Colour.White,
                        Colour.White.WithAlpha(0)
                    ),
                degrees: -90
            )
        );

    static Vector2[] MakeCorners()
    {
        var corners = new Vector2[Rays * 2 + 1];
        corners[0] = Source;
        for (var i = 0; i < Rays * 2; i++)
        {
            var way = Maths.Direction((i + 0.5f) * 180 / Rays);
            corners[i + 1] = Source + Length * new Vector2(way.X, way.Y * 9 / 16);
        }
        return corners;
    }
}
