using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>
/// Pictures of the plants and flags on the player's land. They are white and grey, so that they can have the colour of any land.
/// Each one stands on the middle of its lower edge.
/// </summary>
static class PlantPictures
{
    const float Width = 84;
    const float Height = 96;
    const float Middle = Width / 2;

    /// <summary>How much lighter than the land the plants are, from 0 to 1. They must not be mistaken for pickups.</summary>
    const float PlantLightness = 0.4f;
    const float FlagLightness = 0.9f;

    static readonly Colour Side = "#9AA6CC";
    static readonly Colour Shaded = "#DDE4F8";

    /// <summary>How many of all plants are flags instead.</summary>
    const float FlagShare = 0.05f;

    static readonly Picture[] Plants = [DrawFlower(), DrawGrass(), DrawBush(), DrawTree()];
    static readonly Picture Flag = DrawFlag();

    /// <summary>Returns a random index for <see cref="Get"/>.</summary>
    public static int PickIndex() =>
        Dice.Effects.Between(0, 1) < FlagShare ? Plants.Length : Dice.Effects.Next(Plants.Length);

    /// <summary>Returns a picture, and how much lighter than the land it must be drawn.</summary>
    public static (Picture Picture, float Lightness) Get(int index) =>
        index < Plants.Length ? (Plants[index], PlantLightness) : (Flag, FlagLightness);

    static Picture DrawFlower() => Draw("Flower", 20, drawing =>
        {
            DrawPetals(drawing, 74, Side);
            DrawPetals(drawing, 67, Colour.White);
            drawing.Fill(Shape.Circle(Middle, 67, 7), Side);
        });

    static Picture DrawGrass() => Draw("Grass", 20, drawing =>
        {
            foreach (
                var blade in (string[])
                    ["M 38 84 Q 34 68 22 60", "M 46 84 Q 50 68 62 60", "M 42 84 L 42 52"]
            )
            {
                drawing.Stroke(Shape.Parse(blade).Transformed(0, 5), Side, 11);
                drawing.Stroke(Shape.Parse(blade), Colour.White, 11);
            }
        });

    static Picture DrawBush() => Draw("Bush", 34, drawing =>
        {
            DrawBall(drawing, 24, 73, 15);
            DrawBall(drawing, 60, 74, 14);
            DrawBall(drawing, Middle, 64, 21);
        });

    static Picture DrawTree() => Draw("Tree", 26, drawing =>
        {
            drawing.Fill(Shape.Box(37, 60, 10, 29, 5), Side.Darker(0.25f));
            DrawBall(drawing, Middle, 38, 28);
        });

    static Picture DrawFlag() => Draw("Flag", 14, drawing =>
        {
            drawing.Stroke(Shape.Parse("M 30 88 L 30 22"), Side, 7);
            var cloth = Shape.Parse("M 33 20 Q 50 12 72 30 Q 54 36 33 52 Z");
            drawing.Fill(cloth.Transformed(0, 5), Side);
            drawing.Fill(cloth, Colour.White);
        });

    static void DrawPetals(DrawingContext drawing, float y, Colour colour)
    {
        for (var degrees = -90; degrees < 270; degrees += 72)
        {
            var petal = new Vector2(Middle, y) + Maths.Direction(degrees) * 12;
            drawing.Fill(Shape.Circle(petal.X, petal.Y, 9), colour);
        }
    }

    static void DrawBall(DrawingContext drawing, float x, float y, float radius)
    {
        drawing.Fill(Shape.Circle(x, y + radius * 0.24f, radius), Side);
        drawing.Fill(Shape.Circle(x, y, radius), Colour.White, Shaded);
    }

    static Picture Draw(string name, float shadowRadius, Action<DrawingContext> draw) =>
        Picture.GetOrMake($"Land {name}", Width, Height, drawing =>
        {
            drawing.FillRadialGradient(
                Shape.Ellipse(Middle + 3, Height - 9, shadowRadius * 1.2f, 9),
                Palette.Ink.WithAlpha(0.4f),
                Palette.Ink.WithAlpha(0)
            );
            draw(drawing);
        });
}
