namespace Tolva2.Ui;

/// <summary>Pictures and words out of their upright shape. Their boxes stay as they are.</summary>
[UnusedInGame(Reason = "no picture of the game leans")]
public static class ImageEffects
{
    /// <summary>Pushes the upper edge to the right and the right edge up, and the opposite ones as far the other way.</summary>
    public static Image ShearAboutCentre(this Image image, float x, float y)
    {
        image.QuadModifier = quads =>
        {
            foreach (ref var quad in quads)
                ShearQuad(ref quad, image.LocalArea, 2 * new Vector2(x, y), pivot: new(0.5f));
        };
        return image;
    }

    /// <summary>Leans a picture.</summary>
    /// <param name="shear">How far the upper edge goes to the right, and the right one up.</param>
    /// <param name="pivot">The point that stays, in shares from the lower left corner.</param>
    public static Image Shear(this Image image, Vector2 shear, Vector2 pivot = default)
    {
        image.QuadModifier = quads =>
        {
            foreach (ref var quad in quads)
            {
                ShearQuad(ref quad, image.LocalArea, shear with { Y = 0 }, pivot);
                ShearQuad(ref quad, image.LocalArea, shear with { X = 0 }, pivot);
            }
        };
        return image;
    }

    /// <summary>Leans each letter about its own box.</summary>
    public static Label Shear(this Label label, Vector2 shear, Vector2 pivot = default)
    {
        label.QuadModifier = letters =>
        {
            foreach (ref var letter in letters)
            {
                var size = letter.UpperRight - letter.LowerLeft;
                ShearQuad(
                    ref letter,
                    new(letter.LowerLeft.X, letter.LowerLeft.Y, size.X, size.Y),
                    shear,
                    pivot
                );
            }
        };
        return label;
    }

    /// <summary>Lets a picture vanish towards its foot.</summary>
    public static Image FadeOutDownwards(this Image image)
    {
        image.QuadModifier = quads =>
        {
            var area = image.LocalArea;
            foreach (ref var quad in quads)
            {
                quad.TopColour = quad.TopColour.WithAlpha(AlphaAt(quad.UpperLeft.Y));
                quad.BottomColour = quad.BottomColour.WithAlpha(AlphaAt(quad.LowerLeft.Y));
            }

            float AlphaAt(float y) => Maths.InverseLerp(area.Y, area.Top, y);
        };
        return image;
    }

    static void ShearQuad(ref Quad quad, Rect box, Vector2 shear, Vector2 pivot)
    {
        if (box.Width <= 0 || box.Height <= 0)
            return;
        var still = new Vector2(box.X, box.Y) + pivot * box.Size;
        Move(ref quad.UpperLeft);
        Move(ref quad.UpperRight);
        Move(ref quad.LowerRight);
        Move(ref quad.LowerLeft);

        void Move(ref Vector2 corner)
        {
            var way = (corner - still) / box.Size;
            corner += shear * new Vector2(way.Y, way.X);
        }
    }
}
