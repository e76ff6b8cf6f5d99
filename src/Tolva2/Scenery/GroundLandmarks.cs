using System.Runtime.InteropServices;
using Tolva2.Geometry;
using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>
/// Forests, lakes and rocks on the ground, by which players recognise a place. They have the colours of the ground and no outline,
/// because nobody can collect them or run into them.
/// </summary>
sealed class GroundLandmarks
{
    /// <summary>Width and height of the squares in which one grove can be, in world units.</summary>
    const float GroveSpacing = 3.3f;
    const float MaxGroveOffset = 1.3f;

    /// <summary>Forests cover the ground above this height (see <see cref="SurfaceTones.GetHeight"/>).</summary>
    const float ForestHeight = 1.1f;
    const float ForestDensity = 0.9f;

    /// <summary>Width and height of the regions that have one lake or group of rocks, in world units.</summary>
    const float RegionSize = 27;
    const float LakeShare = 0.5f;

    /// <summary>How many places in a region are tried. The lowest of them that is free gets the lake or the rocks.</summary>
    const int TriedPlaces = 24;

    const float LakeWidth = 13;

    /// <summary>Distances from the edge of the ground and from roads, in world units.</summary>
    static readonly (float Edge, float Road) GroveDistances = (4.5f, 2.2f);
    static readonly (float Edge, float Road) RockDistances = (7, 4.5f);
    static readonly (float Edge, float Road) LakeDistances = (9, 6.5f);

    const float WaterTint = 0.6f;
    static readonly RandomRange GroveWidths = (4.6f, 6.4f);
    static readonly Vector2 PictureSize = new(240, 140);

    /// <summary>Green that is in the plants of every climate.</summary>
    static readonly Colour Leaves = "#6CC66F";

    /// <summary>Grey that darkens the sides of plants.</summary>
    static readonly Colour SideShade = "#C0C6D2";

    /// <summary>Feet and sizes of the plants in a picture of leafy trees, which touch each other.</summary>
    static readonly (float X, float Y, float Size)[] DensePlants =
    [
        (92, 66, 42),
        (152, 70, 46),
        (54, 94, 44),
        (118, 96, 50),
        (190, 98, 48),
        (88, 128, 46),
        (152, 132, 50),
    ];

    /// <summary>Feet and sizes of the plants in a picture of other plants.</summary>
    static readonly (float X, float Y, float Size)[] LoosePlants =
    [
        (140, 74, 44),
        (62, 94, 54),
        (190, 112, 60),
        (114, 132, 46),
    ];

    readonly List<Landmark> _landmarks = [];

    enum Kind
    {
        Lake,
        Stones,
        Grove,
    }

    static Shape LakeShape =>
        Shape.Parse(
            "M 14 76 C 8 44 40 42 62 30 C 88 12 118 34 142 22 C 176 6 232 26 228 62 C 226 84 198 82 190 98 C 178 124 132 128 108 112 C 84 100 76 124 50 118 C 26 112 16 96 14 76 Z"
        );

    static readonly Picture Shore = Draw(nameof(Shore), drawing =>
        drawing.Stroke(LakeShape, Colour.White, 11)
    );

    static readonly Picture Lake = Draw(nameof(Lake), drawing =>
    {
        drawing.Fill(LakeShape, "#CFD8DC");
        drawing.DrawInside(LakeShape, () =>
        {
            drawing.Fill(LakeShape.Transformed(0, 7), Colour.White);
            var ripple = Shape.Parse("M 0 0 q 8 -5 16 0 q 8 5 16 0");
            foreach (var (x, y) in ((float, float)[])[(64, 62), (150, 50), (128, 92)])
                drawing.Stroke(ripple.Transformed(x, y), "#DCE8EA", 4);
        });
    });

    static readonly Picture Stones = Draw(nameof(Stones), drawing =>
    {
        DrawStone(drawing, 84, 52, 30);
        DrawStone(drawing, 146, 62, 40);
        DrawStone(drawing, 96, 92, 20);
        DrawStone(drawing, 194, 96, 15);
    });

    static readonly Picture Trees = DrawGrove(nameof(Trees), DensePlants, (drawing, x, y, size) =>
    {
        drawing.Fill(Shape.Circle(x, y - size * 0.66f, size * 0.64f), SideShade);
        drawing.Fill(Shape.Circle(x, y - size * 0.8f, size * 0.6f), "#E4E8EC");
        drawing.Fill(Shape.Circle(x - size * 0.08f, y - size * 0.94f, size * 0.4f), Colour.White);
    });

    static readonly Picture Firs = DrawGrove(nameof(Firs), LoosePlants, (drawing, x, y, size) =>
    {
        DrawTier(0.16f, 0.62f, 0.95f, SideShade);
        DrawTier(0.24f, 0.56f, 0.92f, Colour.White);
        DrawTier(0.56f, 0.5f, 0.86f, SideShade);
        DrawTier(0.64f, 0.44f, 0.84f, Colour.White);

        void DrawTier(float bottom, float halfWidth, float height, Colour colour)
        {
            var tier = Shape.Polygon(
                new(x, y - size * (bottom + height)),
                new(x + size * halfWidth, y - size * bottom),
                new(x - size * halfWidth, y - size * bottom)
            );
            drawing.Stroke(tier, colour, size * 0.14f);
            drawing.Fill(tier, colour);
        }
    });

    static readonly Picture Cacti = DrawGrove(nameof(Cacti), LoosePlants, (drawing, x, y, size) =>
    {
        foreach (var (down, colour) in ((float, Colour)[])[(0, SideShade), (-5, Colour.White)])
        {
            DrawStem(new(0, -0.1f), new(0, -1.25f), 0.36f);
            DrawStem(new(0, -0.45f), new(0.5f, -0.45f), 0.24f);
            DrawStem(new(0.5f, -0.45f), new(0.5f, -0.85f), 0.24f);
            DrawStem(new(0, -0.65f), new(-0.46f, -0.65f), 0.24f);
            DrawStem(new(-0.46f, -0.65f), new(-0.46f, -1), 0.24f);

            void DrawStem(Vector2 from, Vector2 to, float width) =>
                drawing.Stroke(
                    Shape.Polygon(from * size, to * size).Transformed(x, y + down),
                    colour,
                    width * size
                );
        }
    });

    static readonly Picture Palms = DrawGrove(nameof(Palms), LoosePlants, (drawing, x, y, size) =>
    {
        drawing.Stroke(
            Shape.Polygon(new(x, y), new(x + size * 0.1f, y - size * 0.9f)),
            SideShade,
            size * 0.17f
        );
        foreach (var (down, colour) in ((float, Colour)[])[(0, SideShade), (-6, Colour.White)])
            for (var degrees = -200f; degrees < 40; degrees += 44)
            {
                var top = new Vector2(x + size * 0.1f, y - size * 0.95f + down);
                var tip = top + Maths.Direction(degrees) * new Vector2(size * 0.72f, size * 0.5f);
                drawing.Stroke(Shape.Polygon(top, tip), colour, size * 0.24f);
            }
    });

    /// <summary>Places the landmarks. A ground with the same outline always gets the same ones.</summary>
    public void Place(Vector2[] ground)
    {
        _landmarks.Clear();
        var dice = new Dice(7);
        var bounds = Bounds.Of(ground);
        for (var y = bounds.Min.Y; y < bounds.Max.Y; y += RegionSize)
        for (var x = bounds.Min.X; x < bounds.Max.X; x += RegionSize)
        {
            var isLake = dice.Chance(LakeShare);
            var distances = isLake ? LakeDistances : RockDistances;
            if (FindLowPlace(new(x, y), ground, distances, dice) is not { } place)
                continue;
            if (isLake)
                AddLake(place, dice);
            else
                AddRocks(place, dice);
        }
        for (var y = bounds.Min.Y; y < bounds.Max.Y; y += GroveSpacing)
        for (var x = bounds.Min.X; x < bounds.Max.X; x += GroveSpacing)
        {
            var place = new Vector2(x, y) + dice.PickPointInUnitCircle() * MaxGroveOffset;
            if (
                SurfaceTones.GetHeight(place) > ForestHeight
                && dice.Chance(ForestDensity)
                && IsFree(place, ground, GroveDistances)
            )
                Add(Kind.Grove, place, GroveWidths.Pick(dice), dice);
        }
        // Those that are farther down cover those behind them.
        _landmarks.Sort(static (one, other) => other.Place.Y.CompareTo(one.Place.Y));
    }

    /// <summary>Returns a free place in the middle of a region, or null if there is none below the hills.</summary>
    static Vector2? FindLowPlace(
        Vector2 regionCorner,
        Vector2[] ground,
        (float Edge, float Road) distances,
        Dice dice
    )
    {
        var (lowestHeight, lowestPlace) = (ForestHeight / 2, (Vector2?)null);
        for (var i = 0; i < TriedPlaces; i++)
        {
            // Not near the border to the next region, which may have a lake there.
            var offset = new Vector2(0.25f) + new Vector2(dice.Next(), dice.Next()) / 2;
            var place = regionCorner + offset * RegionSize;
            var height = SurfaceTones.GetHeight(place);
            if (height < lowestHeight && IsFree(place, ground, distances))
                (lowestHeight, lowestPlace) = (height, place);
        }
        return lowestPlace;
    }

    void AddLake(Vector2 middle, Dice dice)
    {
        Add(Kind.Lake, middle, LakeWidth, dice);
        Add(Kind.Stones, middle + new Vector2(5.4f, -3), 3.4f, dice);
        Add(Kind.Grove, middle + new Vector2(-4.6f, 3.4f), 5, dice);
        Add(Kind.Grove, middle + new Vector2(-1, 4.2f), 4, dice);
    }

    void AddRocks(Vector2 middle, Dice dice)
    {
        Add(Kind.Stones, middle, 8, dice);
        Add(Kind.Stones, middle + new Vector2(4.5f, 1.6f), 6, dice);
        Add(Kind.Stones, middle + new Vector2(-2, 3), 5, dice);
        Add(Kind.Grove, middle + new Vector2(2, 3.6f), 5, dice);
    }

    void Add(Kind kind, Vector2 place, float width, Dice dice)
    {
        var scale = width / PictureSize.X;
        var pose =
            Matrix4x4.CreateScale(dice.Chance(0.5f) ? scale : -scale, scale, 1)
            * Matrix4x4.CreateTranslation(place.WithZ(0));
        _landmarks.Add(new(kind, place, pose));
    }

    /// <param name="view">Area that the camera sees, or null to draw all landmarks.</param>
    public void Draw(DrawList list, GroundColours colours, Bounds? view)
    {
        var water = colours.SecondTop.Mix(Palette.WaterTop, WaterTint);
        var stone = colours.Top.Mix(colours.Side, 0.45f);
        var plant = GetPlantColour(colours);
        var grove = GetGrove(colours.Mark);
        var visible = view?.Grown(LakeWidth / 2);
        foreach (ref readonly var landmark in CollectionsMarshal.AsSpan(_landmarks))
        {
            if (visible?.Contains(landmark.Place) is false)
                continue;
            switch (landmark.Kind)
            {
                case Kind.Lake:
                    list.AddPicture(
                        Shore,
                        PictureSize,
                        landmark.Pose,
                        colours.Beach ?? colours.MarkColour
                    );
                    list.AddPicture(Lake, PictureSize, landmark.Pose, water);
                    break;
                case Kind.Grove when grove is not null:
                    list.AddPicture(grove, PictureSize, landmark.Pose, plant);
                    break;
                case Kind.Stones:
                    list.AddPicture(Stones, PictureSize, landmark.Pose, stone);
                    break;
            }
        }
    }

    /// <summary>Returns the plants of the climate in which the ground has these marks, or null if nothing grows there.</summary>
    public static Picture? GetGrove(GroundMark mark) =>
        mark switch
        {
            GroundMark.Grass => Trees,
            GroundMark.Flower => Palms,
            GroundMark.Ripple => Cacti,
            GroundMark.Snowflake => Firs,
            _ => null,
        };

    /// <summary>Returns the colour of groves.</summary>
    public static Colour GetPlantColour(GroundColours ground) =>
        ground.MarkColour.Mix(Leaves, 0.5f).Mix(ground.SecondTop, 0.2f);

    static bool IsFree(Vector2 place, Vector2[] ground, (float Edge, float Road) distances)
    {
        var roads = Roads.GetDistances(place);
        if (Math.Min(roads.X, roads.Y) < distances.Road)
            return false;
        for (var degrees = 0; degrees < 360; degrees += 45)
            if (!MeshUtils.IsPointInside(place + Maths.Direction(degrees) * distances.Edge, ground))
                return false;
        return true;
    }

    static void DrawStone(DrawingContext drawing, float x, float y, float radius)
    {
        drawing.Fill(Shape.Ellipse(x, y + radius * 0.22f, radius, radius * 0.72f), "#D6D6D6");
        drawing.Fill(Shape.Ellipse(x, y, radius, radius * 0.7f), Colour.White);
    }

    /// <param name="drawPlant">Draws a plant that stands on the point x and y. "size" is about its height.</param>
    static Picture DrawGrove(
        string name,
        (float X, float Y, float Size)[] plants,
        Action<DrawingContext, float, float, float> drawPlant
    ) => Draw(name, drawing =>
        {
            foreach (var (x, y, size) in plants)
                drawPlant(drawing, x, y, size);
        });

    static Picture Draw(string name, Action<DrawingContext> draw) =>
        Picture.GetOrMake($"Ground {name}", PictureSize.X, PictureSize.Y, draw);

    readonly record struct Landmark(Kind Kind, Vector2 Place, Matrix4x4 Pose);
}
