using System.Numerics;
using System.Runtime.InteropServices;

namespace Tolva2.Engine;

/// <summary>Turns placed letters into quads.</summary>
static class TextQuads
{
    /// <summary>Between the line and the top of capitals a gradient runs from one colour to the other.</summary>
    const float HeightOfCapitals = 0.714f;

    public static void Make(
        List<PlacedLetter> letters,
        TextStyle style,
        float fontSize,
        List<Quad> quads
    )
    {
        quads.Clear();
        var shrunk = fontSize / style.Size;
        if (style.Outline is { } outline)
            foreach (ref readonly var letter in CollectionsMarshal.AsSpan(letters))
                AddOutline(
                    letter,
                    outline,
                    style.OutlineWidth * shrunk,
                    style.Drop * shrunk,
                    quads
                );
        foreach (ref readonly var letter in CollectionsMarshal.AsSpan(letters))
            if (letter.Sprite is { } sprite)
                quads.Add(SpriteQuad(letter, sprite, style));
            else
                AddFace(letter, style, quads);
    }

    static void AddOutline(
        in PlacedLetter letter,
        Colour colour,
        float width,
        float drop,
        List<Quad> quads
    )
    {
        if (letter.Font is null)
            return;
        var image = Glyphs.Get(letter.Font, letter.Glyph, letter.Size, width, drop);
        if (!image.IsEmpty)
            quads.Add(new(image.Region, image.AreaAt(letter), colour, colour));
    }

    static void AddFace(in PlacedLetter letter, TextStyle style, List<Quad> quads)
    {
        var image = Glyphs.Get(letter.Font!, letter.Glyph, letter.Size);
        if (image.IsEmpty)
            return;
        var area = image.AreaAt(letter);
        var (top, bottom) = (letter.Colour ?? style.Colour, letter.Colour ?? style.Colour);
        if (letter.Colour is null && style.FootColour is { } foot)
        {
            var (line, height) = (letter.Place.Y + letter.Offset.Y, HeightOfCapitals * letter.Size);
            top = foot.Mix(style.Colour, Math.Clamp((area.Top - line) / height, 0, 1));
            bottom = foot.Mix(style.Colour, Math.Clamp((area.Y - line) / height, 0, 1));
        }
        quads.Add(new(image.Region, area, top, bottom));
    }

    static Quad SpriteQuad(in PlacedLetter letter, Picture sprite, TextStyle style)
    {
        var place = letter.Place + letter.Offset;
        var area = new Area(place.X, place.Y, letter.Width, letter.Size * TextPieces.SpriteHeight);
        return sprite.QuadIn(area, Colour.White.WithAlpha(style.Colour.A));
    }
}
