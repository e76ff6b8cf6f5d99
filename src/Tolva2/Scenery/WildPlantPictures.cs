using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>Groups of plants that grow on ground which nobody owns.</summary>
static class WildPlantPictures
{
    static readonly Colour Wood = "#B98A62";

    /// <summary>Feet and sizes of plants that touch each other.</summary>
    static readonly (float X, float Y, float Size)[] Dense =
    [
        (92, 66, 42),
        (152, 70, 46),
        (54, 94, 44),
        (118, 96, 50),
        (190, 98, 48),
        (88, 128, 46),
        (152, 132, 50),
    ];

    /// <summary>Feet and sizes of plants with some space between them.</summary>
    static readonly (float X, float Y, float Size)[] Loose =
    [
        (140, 74, 44),
        (62, 94, 54),
        (190, 112, 60),
        (114, 132, 46),
    ];

    /// <summary>Feet and sizes of large plants that stand far apart.</summary>
    static readonly (float X, float Y, float Size)[] Few = [(72, 100, 74), (172, 130, 84)];

    public static readonly LandmarkPicture Trees = Make("Trees", Dense, DrawTree);

    public static readonly LandmarkPicture BloomingTrees = Make(
        "Blooming trees",
        Dense,
        DrawTree,
        isInBloom: true
    );

    public static readonly LandmarkPicture Orchard = Make("Orchard", Loose, DrawFruitTree);

    public static readonly LandmarkPicture BloomingOrchard = Make(
        "Blooming orchard",
        Loose,
        DrawFruitTree,
        isInBloom: true
    );

    public static readonly LandmarkPicture Firs = Make("Firs", Loose, (plant, leaves) =>
        DrawFir(plant, leaves)
    );

    public static readonly LandmarkPicture SnowyFirs = Make("Snowy firs", Loose, (plant, leaves) =>
    {
        DrawFir(plant, leaves);
        plant.FillTriangle(
            0.14f,
            Colour.White,
            new(0, 1.48f),
            new(0.25f, 1.06f),
            new(-0.25f, 1.06f)
        );
    });

    public static readonly LandmarkPicture Cypresses = Make("Cypresses", Loose, (plant, leaves) =>
    {
        plant.FillEllipse(0, 0.72f, 0.32f, 0.78f, Shade(leaves));
        plant.FillEllipse(-0.03f, 0.82f, 0.27f, 0.72f, leaves);
        plant.FillEllipse(-0.09f, 0.98f, 0.12f, 0.42f, leaves.Lighter(0.18f));
    });

    public static readonly LandmarkPicture Acacias = Make("Acacias", Few, (plant, leaves) =>
    {
        plant.Stroke(0.13f, Wood, new(0, 0.05f), new(0.02f, 0.4f), new(-0.3f, 0.72f));
        plant.Stroke(0.13f, Wood, new(0.02f, 0.4f), new(0.3f, 0.72f));
        plant.FillEllipse(0, 0.76f, 0.74f, 0.26f, Shade(leaves));
        plant.FillEllipse(0, 0.84f, 0.72f, 0.24f, leaves);
        plant.FillEllipse(-0.1f, 0.91f, 0.46f, 0.13f, leaves.Lighter(0.18f));
    });

    public static readonly LandmarkPicture Palms = Make("Palms", Loose, (plant, leaves) =>
    {
        plant.Stroke(0.17f, Wood, new(0, 0), new(0.1f, 0.9f));
        foreach (var (up, colour) in ((float, Colour)[])[(0.95f, Shade(leaves)), (1.07f, leaves)])
            for (var degrees = -200f; degrees < 40; degrees += 44)
            {
                var top = new Vector2(0.1f, up);
                var tip = Maths.Direction(degrees) * new Vector2(0.62f, -0.5f);
                plant.Stroke(0.24f, colour, top, top + tip);
            }
    });

    public static readonly LandmarkPicture Cacti = Make("Cacti", Loose, (plant, leaves) =>
    {
        foreach (var (up, colour) in ((float, Colour)[])[(0, Shade(leaves)), (0.1f, leaves)])
        {
            var offset = new Vector2(0, up);
            plant.Stroke(
                0.36f,
                colour,
                offset + new Vector2(0, 0.1f),
                offset + new Vector2(0, 1.25f)
            );
            DrawArm(0.5f, 0.45f, 0.85f);
            DrawArm(-0.46f, 0.65f, 1);

            void DrawArm(float x, float bottom, float top) =>
                plant.Stroke(
                    0.24f,
                    colour,
                    offset + new Vector2(0, bottom),
                    offset + new Vector2(x, bottom),
                    offset + new Vector2(x, top)
                );
        }
    });

    public static readonly LandmarkPicture Agaves = Make("Agaves", Loose, (plant, leaves) =>
    {
        foreach (var (up, colour) in ((float, Colour)[])[(0.1f, Shade(leaves)), (0.2f, leaves)])
            for (var degrees = 10; degrees <= 170; degrees += 32)
                plant.Stroke(
                    0.22f,
                    colour,
                    new(0, up),
                    new Vector2(0, up) + Maths.Direction(degrees) * new Vector2(0.62f, 0.7f)
                );
    });

    public static readonly LandmarkPicture Bushes = Make("Bushes", Loose, DrawBush);

    public static readonly LandmarkPicture Heather = Make(
        "Heather",
        Dense,
        (plant, leaves) =>
        {
            DrawBush(plant, leaves);
            foreach (
                var (x, up) in ((float, float)[])[(-0.28f, 0.45f), (0.05f, 0.58f), (0.28f, 0.38f)]
            )
                plant.FillCircle(x, up, 0.1f, leaves.Lighter(0.5f));
        },
        isInBloom: true
    );

    static void DrawTree(Plant plant, Colour leaves)
    {
        plant.FillCircle(0, 0.66f, 0.64f, Shade(leaves));
        plant.FillCircle(0, 0.8f, 0.6f, leaves);
        plant.FillCircle(-0.16f, 0.94f, 0.38f, leaves.Lighter(0.2f));
    }

    static void DrawFruitTree(Plant plant, Colour leaves)
    {
        plant.Stroke(0.2f, Wood, new(0, 0.1f), new(0, 0.6f));
        plant.FillCircle(0, 0.8f, 0.5f, Shade(leaves));
        plant.FillCircle(0, 0.9f, 0.46f, leaves);
        plant.FillCircle(-0.14f, 1, 0.26f, leaves.Lighter(0.25f));
    }

    static void DrawBush(Plant plant, Colour leaves)
    {
        plant.FillEllipse(0, 0.3f, 0.6f, 0.4f, Shade(leaves));
        plant.FillEllipse(0, 0.4f, 0.57f, 0.37f, leaves);
        plant.FillEllipse(-0.16f, 0.5f, 0.32f, 0.2f, leaves.Lighter(0.2f));
    }

    static void DrawFir(Plant plant, Colour leaves)
    {
        DrawTier(0.16f, 0.62f, 0.95f, Shade(leaves));
        DrawTier(0.24f, 0.56f, 0.92f, leaves);
        DrawTier(0.56f, 0.5f, 0.86f, Shade(leaves));
        DrawTier(0.64f, 0.44f, 0.84f, leaves.Lighter(0.15f));

        void DrawTier(float bottom, float halfWidth, float height, Colour colour)
        {
            var top = new Vector2(0, bottom + height);
            var left = new Vector2(-halfWidth, bottom);
            plant.FillTriangle(0.14f, colour, top, new(halfWidth, bottom), left);
            // The side on which the light falls.
            plant.FillTriangle(0.06f, colour.Lighter(0.18f), top, new(-0.12f, bottom), left);
        }
    }

    static LandmarkPicture Make(
        string name,
        (float X, float Y, float Size)[] places,
        Action<Plant, Colour> draw,
        bool isInBloom = false
    ) => new(name, (4.6f, 6.4f), (drawing, ground) =>
        {
            var landscape = ground.Landscape;
            var colour = isInBloom ? landscape.Blossoms ?? landscape.Leaves : landscape.Leaves;
            foreach (var (x, y, size) in places)
                SlantedShadow.Draw(
                    drawing,
                    Shape.Ellipse(x, y, 0.4f * size, 0.2f * size),
                    size,
                    ground.Shadow
                );
            foreach (var (x, y, size) in places)
                draw(new(drawing, new(x, y), size), colour);
        });

    /// <summary>Returns the colour of the lower side of leaves. It is stronger instead of greyer.</summary>
    static Colour Shade(Colour leaves) => leaves.Mix(leaves * leaves, 0.4f);

    /// <summary>Draws one plant. All lengths are fractions of its size, and its foot is at 0, 0.</summary>
    readonly record struct Plant(DrawingContext Drawing, Vector2 Foot, float Size)
    {
        public void FillCircle(float x, float up, float radius, Colour colour) =>
            FillEllipse(x, up, radius, radius, colour);

        public void FillEllipse(float x, float up, float radiusX, float radiusY, Colour colour)
        {
            var centre = Place(new(x, up));
            Drawing.Fill(Shape.Ellipse(centre.X, centre.Y, radiusX * Size, radiusY * Size), colour);
        }

        public void Stroke(float width, Colour colour, params ReadOnlySpan<Vector2> points)
        {
            for (var i = 1; i < points.Length; i++)
                Drawing.Stroke(
                    Shape.Polygon(Place(points[i - 1]), Place(points[i])),
                    colour,
                    width * Size
                );
        }

        public void FillTriangle(float rounding, Colour colour, Vector2 a, Vector2 b, Vector2 c)
        {
            var triangle = Shape.Polygon(Place(a), Place(b), Place(c));
            Drawing.Stroke(triangle, colour, rounding * Size);
            Drawing.Fill(triangle, colour);
        }

        Vector2 Place(Vector2 point) => Foot + new Vector2(point.X, -point.Y) * Size;
    }
}
