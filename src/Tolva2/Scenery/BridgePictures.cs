using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>Small wooden bridges over the rivers of the ground, one picture for each direction of the path.</summary>
static class BridgePictures
{
    /// <summary>Width of the whole picture, in world units.</summary>
    const float Width = 12;

    /// <summary>Difference between the directions of two pictures, in degrees.</summary>
    const float Step = 6;

    const int MaxSteps = 5;

    const float HalfLength = 78;
    const float HalfDeckWidth = 19;
    const float ArchHeight = 12;
    const float BeamHeight = 7;
    const float RailHeight = 15;
    const int Planks = 12;

    /// <summary>Number of planks from one post to the next.</summary>
    const int PostSpacing = 3;

    static readonly Vector2 Middle = new(120, 78);
    static readonly Vector2 ShadowOffset = new(14, 16);

    static readonly Colour Plank = "#E9BE8C";
    static readonly Colour OtherPlank = "#DFAF7B";
    static readonly Colour Beam = "#A9774F";
    static readonly Colour Post = "#B98A62";
    static readonly Colour Rail = "#F6D9AE";

    static readonly LandmarkPicture[] Pictures =
    [
        .. from step in Enumerable.Range(-MaxSteps, 2 * MaxSteps + 1)
        select new LandmarkPicture(
            $"Bridge {step}",
            (Width, Width),
            (drawing, _) => Draw(drawing, step * Step),
            IsFlat: true
        ),
    ];

    public static LandmarkPicture Get(float degrees) =>
        Pictures[Math.Clamp((int)MathF.Round(degrees / Step), -MaxSteps, MaxSteps) + MaxSteps];

    static void Draw(DrawingContext drawing, float degrees)
    {
        var along = Maths.Direction(-degrees);
        var nearer = Maths.Direction(90 - degrees);
        drawing.Fill(
            Shape.Polygon(
                GetFoot(1, -1) + ShadowOffset,
                GetFoot(Planks - 2, -1) + ShadowOffset,
                GetFoot(Planks - 2, 1) + ShadowOffset,
                GetFoot(1, 1) + ShadowOffset
            ),
            Palette.Ink.WithAlpha(0.26f)
        );
        for (var i = 0; i < Planks; i++)
            DrawPlank(i);
        DrawRail(-1);
        DrawRail(1);

        Vector2 GetFoot(int plank, float side) =>
            Middle
            + along * (HalfLength * (2f * plank / Planks - 1))
            + nearer * (HalfDeckWidth * side);

        Vector2 GetPoint(int plank, float side, float height = 0)
        {
            var distance = 2f * plank / Planks - 1;
            height += ArchHeight * (1 - distance * distance);
            return GetFoot(plank, side) - new Vector2(0, height);
        }

        void DrawPlank(int i)
        {
            var (left, right) = (GetPoint(i, 1), GetPoint(i + 1, 1));
            var down = new Vector2(0, BeamHeight);
            drawing.Fill(Shape.Polygon(left, right, right + down, left + down), Beam);
            var plank = Shape.Polygon(GetPoint(i, -1), GetPoint(i + 1, -1), right, left);
            drawing.Fill(plank, i % 2 == 0 ? Plank : OtherPlank);
            drawing.Stroke(Shape.Polygon(GetPoint(i, -1), left), Post.WithAlpha(0.5f), 1.5f);
        }

        void DrawRail(float side)
        {
            for (var i = 0; i <= Planks; i += PostSpacing)
                drawing.Stroke(
                    Shape.Polygon(GetPoint(i, side), GetPoint(i, side, RailHeight)),
                    Post,
                    6
                );
            foreach (var (lift, colour) in ((float, Colour)[])[(-2.5f, Post), (0, Rail)])
                for (var i = 0; i < Planks; i++)
                    drawing.Stroke(
                        Shape.Polygon(
                            GetPoint(i, side, RailHeight + lift),
                            GetPoint(i + 1, side, RailHeight + lift)
                        ),
                        colour,
                        5
                    );
        }
    }
}
