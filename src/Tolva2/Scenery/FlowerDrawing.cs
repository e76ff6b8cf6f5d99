namespace Tolva2.Scenery;

/// <summary>Draws simple flowers, which grow on the ground and on land.</summary>
static class FlowerDrawing
{
    const int PetalCount = 5;

    /// <summary>Draws round petals around the middle of a flower.</summary>
    /// <param name="distance">Distance between the middle of the flower and that of each petal.</param>
    /// <param name="degrees">Direction of the first petal. At -90, it is at the top.</param>
    /// <param name="flatness">Height of the flower as a fraction of its width, for flowers that are seen at an angle.</param>
    public static void DrawPetals(
        this DrawingContext drawing,
        Vector2 middle,
        float distance,
        float petalRadius,
        Colour colour,
        float degrees = -90,
        float flatness = 1
    )
    {
        for (var i = 0; i < PetalCount; i++)
        {
            var direction = Maths.Direction(i * 360f / PetalCount + degrees);
            var petal = middle + direction * distance * new Vector2(1, flatness);
            drawing.Fill(Shape.Circle(petal.X, petal.Y, petalRadius), colour);
        }
    }
}
