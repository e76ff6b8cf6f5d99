namespace Tolva2.CountryUi;

/// <summary>Shows the left part of a picture. The right end of that part is a wavy line.</summary>
sealed class CountryWaveView(string name) : Element(name)
{
    const int Steps = 32;
    const float Waves = 2.5f;
    const float WaveHeight = 0.012f;

    /// <summary>Distance from both sides of the picture at which the waves become flat, as a fraction of its width.</summary>
    const float CalmFraction = 0.04f;

    /// <summary>How many wavelengths the waves move when <see cref="WaveOffset"/> grows by 1.</summary>
    const float TurnsPerOffset = 0.05f;

    static readonly int[] Triangles =
    [
        .. Enumerable
            .Range(0, Steps)
            .SelectMany(i => (int[])[i * 2, i * 2 + 1, i * 2 + 2, i * 2 + 1, i * 2 + 3, i * 2 + 2]),
    ];

    public Picture? Picture { get; set; }

    /// <summary>How much of the picture's width is visible, from 0 to 1.</summary>
    public float VisibleFraction { get; set; }

    /// <summary>How far the waves have moved along the edge of the visible part. 20 is one wavelength.</summary>
    public float WaveOffset { get; set; }

    protected override void Draw(Painter painter)
    {
        if (Picture is null || VisibleFraction <= 0)
            return;
        var height =
            WaveHeight
            * Math.Clamp(Math.Min(VisibleFraction, 1 - VisibleFraction) / CalmFraction, 0, 1);
        Span<Vector2> places = stackalloc Vector2[Steps * 2 + 2];
        for (var i = 0; i <= Steps; i++)
        {
            var y = (float)i / Steps;
            var wave = MathF.Sin((y * Waves + WaveOffset * TurnsPerOffset) * MathF.Tau);
            places[i * 2] = new(0, y);
            places[i * 2 + 1] = new(Math.Min(1, VisibleFraction) + wave * height, y);
        }
        painter.AddTriangles(
            Picture.MakeQuad(LocalArea, Colour.White),
            places,
            Triangles,
            Colour.White
        );
    }
}
