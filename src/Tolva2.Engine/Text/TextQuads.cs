using System.Runtime.InteropServices;

namespace Tolva2.Engine;

/// <summary>Makes the textured rectangles that show a text.</summary>
static class TextQuads
{
    const float CapitalHeight = 0.714f;

    public static void MakeQuads(
        List<PlacedLetter> letters,
        TextStyle style,
        float fontSize,
        List<Quad> quads
    )
    {
        quads.Clear();
        var shrunk = fontSize / style.Size;
        var hasOutline = style.OutlineWidth > 0 || style.OutlineExtrusion > 0;
        if (hasOutline && style.OutlineColour is { } outline)
            foreach (ref readonly var letter in CollectionsMarshal.AsSpan(letters))
                AddOutline(
                    letter,
                    outline,
                    style.OutlineWidth * shrunk,
                    style.OutlineExtrusion * shrunk,
                    quads
                );
        foreach (ref readonly var letter in CollectionsMarshal.AsSpan(letters))
            if (letter.Sprite is { } sprite)
                quads.Add(MakeSpriteQuad(letter, sprite, style));
            else
                AddLetterFill(letter, style, quads);
    }

    static void AddOutline(
        in PlacedLetter letter,
        Colour colour,
        float width,
        float extrusion,
        List<Quad> quads
    )
    {
        if (letter.Font is null)
            return;
        var image = GlyphCache.Get(letter.Font, letter.Glyph, letter.Size, width, extrusion);
        if (!image.IsEmpty)
            quads.Add(new(image.Region, image.GetLetterArea(letter), colour));
    }

    static void AddLetterFill(in PlacedLetter letter, TextStyle style, List<Quad> quads)
    {
        var image = GlyphCache.Get(letter.Font!, letter.Glyph, letter.Size);
        if (image.IsEmpty)
            return;
        var area = image.GetLetterArea(letter);
        var colour = letter.Colour ?? style.Colour;
        if (image.HasOwnColours)
            quads.Add(new(image.Region, area, Colour.White.WithAlpha(colour.A)));
        else if (letter.Colour is null && style.BottomTint != Colour.White)
        {
            var bottom = colour * style.BottomTint;
            quads.Add(
                new(
                    image.Region,
                    area,
                    bottom.Mix(colour, GetHeightFraction(letter, area.Top)),
                    bottom.Mix(colour, GetHeightFraction(letter, area.Y))
                )
            );
        }
        else
            quads.Add(new(image.Region, area, colour));
    }

    /// <summary>Returns how high y is within a letter: 0 on the baseline or below, 1 at the top of capitals or above.</summary>
    static float GetHeightFraction(in PlacedLetter letter, float y)
    {
        var line = letter.Position.Y + letter.Offset.Y;
        return Math.Clamp((y - line) / (CapitalHeight * letter.Size), 0, 1);
    }

    static Quad MakeSpriteQuad(in PlacedLetter letter, Picture sprite, TextStyle style)
    {
        var place = letter.Position + letter.Offset;
        var area = new Rect(place.X, place.Y, letter.Width, letter.Size * TextPieces.SpriteHeight);
        return sprite.MakeQuad(area, Colour.White.WithAlpha(style.Colour.A));
    }
}
