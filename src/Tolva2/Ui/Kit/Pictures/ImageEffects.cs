namespace Tolva2.Ui;

/// <summary>Effects that slant or fade pictures and texts. The size of the element stays the same.</summary>
[UnusedInGame(Reason = "no picture is slanted")]
public static class ImageEffects
{
    /// <summary>Slants a picture around its centre. The upper edge moves right by x, and the right edge moves up by y.</summary>
    public static Image ShearAboutCentre(this Image image, float x, float y)
    {
        image.QuadModifier = quads =>
        {
            foreach (ref var quad in quads)
                ShearQuad(ref quad, image.LocalArea, 2 * new Vector2(x, y), pivot: new(0.5f));
        };
        return image;
    }

    /// <summary>Slants a picture around a pivot.</summary>
    /// <param name="shear">How far the upper edge moves right of the lower one, and the right edge above the left one.</param>
    /// <param name="pivot">The point that does not move, from (0, 0) at the lower left of the picture to (1, 1).</param>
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

    /// <summary>Slants each letter of a text around a pivot in the letter's own rectangle.</summary>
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

    /// <summary>Makes a picture more and more transparent towards its lower edge.</summary>
    public static Image AddTransparencyGradient(this Image image)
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
