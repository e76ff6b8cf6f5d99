using Tolva2.Ui;

namespace Tolva2.World;

/// <summary>Pictures of the countries' flags. They are drawn from the colours and simple shapes in flags.json.</summary>
public static class Flags
{
    public const float Width = 150;
    public const float Height = 100;

    /// <summary>Outline of cloth that waves, with a soft right edge.</summary>
    const string ClothOutline =
        "M 0 0 H 138 Q 150 0 149 13 C 144 36 152 62 148 87 Q 147 100 135 100 H 0 Z";

    const float CornerRadius = 20;
    const float BorderWidth = 8;

    /// <summary>Width of the white rim around cloth, in the units of <see cref="Width"/>.</summary>
    const float RimWidth = 7;

    /// <summary>How much paler than other pictures of the flag cloth is, from 0 to 1.</summary>
    const float ClothPaleness = 0.12f;

    static readonly Lazy<FlagTable> LoadedTable = new(() =>
        DataFiles.Load<FlagTable>("flags.json")
    );

    /// <summary>Returns the flag of a country, or logs an error and returns null if the country has none.</summary>
    public static Picture? GetFlag(string countryCode)
    {
        if (LoadedTable.Value.Flags.ContainsKey(countryCode))
            return Picture.GetOrMake($"Flag {countryCode}", Width, Height, drawing =>
                Draw(drawing, countryCode)
            );
        Log.Error($"No atlas data found for country code: {countryCode}");
        return null;
    }

    /// <summary>Returns the flag with rounded corners, a border and a shadow, so that it is visible on any background.</summary>
    public static Picture GetBorderedFlag(string countryCode) =>
        Picture.GetOrMake(
            $"Badge with the flag {countryCode}",
            Width,
            Height,
            drawing =>
            {
                var cloth = Shape.Box(0, 0, Width, Height, CornerRadius);
                drawing.DrawShadow(cloth, Palette.Ink.WithAlpha(0.3f), 6, 8);
                drawing.Stroke(cloth, Palette.GroundSide, BorderWidth * 2 + 6);
                drawing.Stroke(cloth, Colour.White, BorderWidth * 2);
                drawing.DrawInside(cloth, () => Draw(drawing, countryCode));
            },
            overhang: 24
        );

    /// <summary>Returns the flag as flat cloth with a white rim and a soft right edge, for flags that wave.</summary>
    public static Picture GetCloth(string countryCode) =>
        Picture.GetOrMake(
            $"Cloth of the flag {countryCode}",
            Width,
            Height,
            drawing =>
            {
                var outline = Shape.Parse(ClothOutline);
                drawing.Stroke(outline, Colour.White, 2 * RimWidth);
                drawing.DrawInside(outline, () => Draw(drawing, countryCode));
                drawing.Fill(outline, Colour.White.WithAlpha(ClothPaleness));
            },
            overhang: RimWidth + 1
        );

    /// <summary>Draws a flag with its upper left corner at the origin.</summary>
    public static void Draw(DrawingContext drawing, string countryCode) =>
        drawing.DrawAt(
            Vector2.Zero,
            () =>
                new FlagPainter(drawing, LoadedTable.Value.Flags, LoadedTable.Value.Shapes).Paint(
                    countryCode
                ),
            scale: Height / FlagPainter.Height
        );

    sealed record FlagTable(Dictionary<string, string> Shapes, Dictionary<string, string[]> Flags);
}
