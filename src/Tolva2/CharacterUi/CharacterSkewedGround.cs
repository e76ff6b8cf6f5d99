using Tolva2.Ui;

namespace Tolva2.CharacterUi;

/// <summary>
/// Round floor below the pedestals, which fades out towards its edge. Its lines rotate by 90 degrees when the player turns to the
/// next hero.
/// </summary>
public sealed class CharacterSkewedGround() : Element("Ground")
{
    const int LinesCount = 5;
    const int LinesCenterIndex = 2;

    /// <summary>Height of the floor as a fraction of its width, because it is seen from the side.</summary>
    const float Tilt = 0.34f;

    /// <summary>Height of the floor's centre relative to the centre of this element, as a fraction of its height.</summary>
    const float FloorY = -0.16f;

    const float LineWidth = 0.0035f;

    /// <summary>Strength of the perspective: how much narrower the floor is at its far side than in the middle.</summary>
    const float Depth = 0.3f;

    /// <summary>Length of the lines as a fraction of the floor's width. The perspective must not move them off the floor.</summary>
    const float MaxRadius = 0.94f;

    static readonly Colour GroundColour = Palette.Ink.WithAlpha(0.3f);
    static readonly Colour LineColour = Colour.White.WithAlpha(0.26f);

    float _quarterTurns;

    public void SetRotation(float quarterTurns)
    {
        if (_quarterTurns == quarterTurns)
            return;
        _quarterTurns = quarterTurns;
        Redraw();
    }

    protected override bool UsesDrawCache => true;

    protected override void Draw(Painter painter)
    {
        var centre = LocalArea.Centre + new Vector2(0, FloorY * Height);
        var size = new Vector2(Width, Width * Tilt);
        var area = Rect.Around(centre, size);
        painter.Add(FloorDisc, area, GroundColour);
        // The lines are cut out of the same picture, so that they fade out with the floor.
        var quad = FloorDisc.MakeQuad(area, Colour.White);
        for (var i = 0; i < LinesCount * 2; i++)
            DrawLine(painter, quad, _quarterTurns * 90 + i / LinesCount * 90, i % LinesCount);
    }

    static void DrawLine(Painter painter, in Quad floor, float degrees, int index)
    {
        var (along, aside) = (Maths.Direction(degrees), Maths.Direction(degrees + 90));
        var offset = (index - LinesCenterIndex) * 2f / (LinesCount + 1);
        var half = MaxRadius * MathF.Sqrt(1 - offset * offset);
        Span<Vector2> corners = stackalloc Vector2[4];
        for (var corner = 0; corner < 4; corner++)
        {
            var end = corner is 0 or 3 ? -half : half;
            var edge = offset + (corner < 2 ? -LineWidth : LineWidth);
            var point = along * end + aside * edge;
            var projected = new Vector2(point.X * (1 - Depth * point.Y), -point.Y);
            // Corners are fractions of the floor's size, measured from its upper left corner.
            corners[corner] = new Vector2(0.5f) + projected / 2;
        }
        painter.AddTriangles(floor, corners, [0, 1, 2, 0, 2, 3], LineColour);
    }

    static Picture FloorDisc =>
        Picture.GetOrMake(
            "Floor",
            300,
            102,
            drawing =>
                drawing.FillRadialGradient(
                    Shape.Ellipse(150, 51, 149, 50),
                    Colour.White,
                    Colour.White.WithAlpha(0)
                ),
            resolutionScale: 0.35f
        );
}
