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
    /// <summary>How far it reaches above the cube, where that is much; the cube itself is 70 wide.</summary>
    public float Height { get; init; }

    /// <summary>Of a crown, where this is in its usual place.</summary>
    public CrownSeat? Crown { get; init; }

    /// <summary>Its shape on a figure that turns; without this one that of its kind.</summary>
    public SkinForm? Form { get; init; }

    static readonly Dictionary<string, SkinPart> Known = new[]
    {
        (SkinForm.Ear, Ears.All),
        (SkinForm.Back, Backs.All),
        (SkinForm.Ear, Beasts.All),
        (SkinForm.Face, Marks.All),
        (SkinForm.Face, Faces.All),
        (SkinForm.Hat, Hats.All),
        (SkinForm.Belt, Clothes.All),
        (SkinForm.Hat, Costumes.All),
    }
        .SelectMany(kind => kind.All.Select(part => part with { Form = part.Form ?? kind.Item1 }))
        .ToDictionary(part => part.Name);

    public static SkinPart Find(string name) =>
        Known.GetValueOrDefault(name)
        ?? throw new InvalidDataException($"No part of a skin is called '{name}'");

    public static SkinPart Behind(
        Action<SkinPen> draw,
        Colour? colour = null,
        float height = 0,
        SkinForm? form = null,
        CrownSeat? crown = null
    ) => Make(SkinLayer.Behind, draw, colour, height, form) with { Crown = crown };

    public static SkinPart Mark(
        Action<SkinPen> draw,
        Colour? colour = null,
        SkinForm? form = null
    ) => Make(SkinLayer.Marks, draw, colour, height: 0, form);

    public static SkinPart Front(
        Action<SkinPen> draw,
        Colour? colour = null,
        float height = 0,
        SkinForm? form = null,
        CrownSeat? crown = null
    ) => Make(SkinLayer.Front, draw, colour, height, form) with { Crown = crown };

    /// <summary>A part is called like the method that draws it.</summary>
    static SkinPart Make(
        SkinLayer layer,
        Action<SkinPen> draw,
        Colour? colour,
        float height,
        SkinForm? form
    ) => new(draw.Method.Name, layer, colour, draw) { Height = height, Form = form };
}
