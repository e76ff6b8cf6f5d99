using Tolva2.Presentation;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.LevelEnd;

/// <summary>Island on which the result, the prizes and the button stand together in a wide window.</summary>
sealed class ResultIslandView : Element
{
    const float IslandWidth = 985;

    /// <summary>Distance of the island from the upper edge of this element. The splat reaches beyond the island there.</summary>
    const float TopMargin = 120;
    const float BottomMargin = 20;
    const float Thickness = 34;
    const float BeachWidth = 24;
    const float MeadowInset = 70;

    /// <summary>How far the outline is from an ellipse, for which this would be 2. Larger numbers make it more like a box.</summary>
    const float Squareness = 3.6f;
    const int OutlineSteps = 160;
    const float Overhang = 70;

    static readonly Colour Grass = "#C3EE8C";
    static readonly Colour LightGrass = "#D6F5A6";
    static readonly Colour Sand = "#FFEFC4";
    static readonly Colour SandSide = "#C69A5B";

    /// <summary>Plants in both lower corners, with the distance of their feet from the corner and their scales.</summary>
    static readonly (Picture Picture, Vector2 Foot, float Scale)[] Plants =
    [
        (DecorationPictures.Palm(), new(92, 168), 1.5f),
        (DecorationPictures.Bush(), new(168, 92), 0.85f),
    ];

    readonly Image _ground = new("Ground");

    public ResultIslandView()
        : base("Result island")
    {
        IgnoresPointer = true;
        Add(_ground);
        foreach (var side in (int[])[-1, 1])
        foreach (var (picture, foot, scale) in Plants)
            AddPlant(picture, side * (IslandWidth / 2 - foot.X), foot.Y, scale);
    }

    /// <summary>Fits the island to the height of the texts, prizes and buttons on it.</summary>
    public void FitTo(float height)
    {
        SetSize(new(IslandWidth, height));
        var size = new Vector2(IslandWidth, height - TopMargin - BottomMargin);
        _ground.Picture = GetGround(size);
        _ground.SetSize(size);
        _ground.On(Bottom, y: BottomMargin + size.Y / 2);
    }

    void AddPlant(Picture picture, float x, float y, float scale)
    {
        var plant = new Image(picture.Name) { Picture = picture };
        plant.SetSize(picture.Size * scale);
        Add(plant.On(Bottom, x, y + plant.Height / 2));
    }

    static Picture GetGround(Vector2 size) =>
        Picture.GetOrMake(
            $"Result island {size.Y}",
            size.X,
            size.Y,
            drawing =>
            {
                var land = MakeOutline(size, Thickness);
                var foot = land.Transformed(0, Thickness);
                drawing.Stroke(foot, Colour.White.WithAlpha(0.2f), 110);
                drawing.Stroke(foot, Colour.White.WithAlpha(0.45f), 40);
                drawing.DrawShadow(foot, Palette.Ink.WithAlpha(0.25f), 12, 18);
                drawing.DrawSide(land, Thickness, SandSide);
                drawing.Fill(land, Grass);
                drawing.DrawInside(land, () =>
                {
                    drawing.Fill(MakeOutline(size, MeadowInset + Thickness), LightGrass);
                    drawing.Stroke(land, Sand, 2 * BeachWidth);
                    drawing.Stroke(land, Colour.White, 10);
                });
            },
            overhang: Overhang
        );

    /// <summary>Makes a rounded box with a few soft bays.</summary>
    static Shape MakeOutline(Vector2 size, float inset)
    {
        var points = new Vector2[OutlineSteps];
        var radii = size / 2 - new Vector2(inset);
        for (var i = 0; i < OutlineSteps; i++)
        {
            var direction = Maths.Direction(i * 360f / OutlineSteps);
            var angle = i * MathF.Tau / OutlineSteps;
            var bays = 1 + 0.016f * MathF.Sin(5 * angle + 0.6f) + 0.01f * MathF.Sin(8 * angle);
            points[i] = size / 2 + radii * bays * new Vector2(Bend(direction.X), Bend(direction.Y));
        }
        return Shape.Polygon(points);

        static float Bend(float part) =>
            MathF.CopySign(MathF.Pow(MathF.Abs(part), 2 / Squareness), part);
    }
}
