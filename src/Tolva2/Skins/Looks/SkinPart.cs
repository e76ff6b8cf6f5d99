namespace Tolva2.Skins;

/// <summary>Where a part is drawn, from the back to the front.</summary>
public enum SkinLayer
{
    /// <summary>Behind the cube, so that only what looks out is seen.</summary>
    Behind,

    /// <summary>On its face, below the eyes.</summary>
    Marks,

    /// <summary>Over the eyes.</summary>
    Front,
}

/// <summary>Something that a cube wears, under the name by which the table of skins calls it.</summary>
/// <param name="Colour">Where the table gives none; without this one it is the colour of the cube.</param>
sealed record SkinPart(string Name, SkinLayer Layer, Colour? Colour, Action<SkinPen> Draw)
{
    static readonly Dictionary<string, SkinPart> Known = new[]
    {
        Ears.All,
        Backs.All,
        Marks.All,
        Faces.All,
        Hats.All,
        Clothes.All,
    }
        .SelectMany(parts => parts)
        .ToDictionary(part => part.Name);

    public static SkinPart Find(string name) =>
        Known.GetValueOrDefault(name)
        ?? throw new InvalidDataException($"No part of a skin is called '{name}'");

    public static SkinPart Behind(string name, Colour? colour, Action<SkinPen> draw) =>
        new(name, SkinLayer.Behind, colour, draw);

    public static SkinPart Mark(string name, Colour? colour, Action<SkinPen> draw) =>
        new(name, SkinLayer.Marks, colour, draw);

    public static SkinPart Front(string name, Colour? colour, Action<SkinPen> draw) =>
        new(name, SkinLayer.Front, colour, draw);
}
