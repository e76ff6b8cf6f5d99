namespace Tolva2.World;

/// <summary>The flags of the countries, drawn from a table of colours and simple shapes.</summary>
public static class Flags
{
    public const float Width = 150;
    public const float Height = 100;

    static readonly Lazy<Table> Drawn = new(() => DataFiles.Read<Table>("flags.json"));

    /// <summary>The flag of a country; none for a code that has none.</summary>
    public static Picture? Of(string code)
    {
        if (Drawn.Value.Flags.ContainsKey(code))
            return Picture.Of($"Flag {code}", Width, Height, drawing => Draw(drawing, code));
        Log.Error($"No atlas data found for country code: {code}");
        return null;
    }

    /// <summary>Draws a flag with its upper left corner at the origin.</summary>
    public static void Draw(Drawing drawing, string code) =>
        drawing.At(
            Vector2.Zero,
            () => new FlagPainter(drawing, Drawn.Value.Flags, Drawn.Value.Shapes).Paint(code),
            scale: Height / FlagPainter.Height
        );

    sealed record Table(Dictionary<string, string> Shapes, Dictionary<string, string[]> Flags);
}
