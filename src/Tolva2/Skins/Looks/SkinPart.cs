namespace Tolva2.Skins;

/// <summary>Where a part is drawn, from the back to the front.</summary>
public enum SkinLayer
{
    /// <summary>Behind the cube, so that only what looks out is seen.</summary>
    Behind,

    /// <summary>On its face, below the eyes.</summary>
    Markings,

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
    public CrownPlacement? Crown { get; init; }

    /// <summary>Its shape on a figure that turns; without this one that of its kind.</summary>
    public SkinPartForm? Form { get; init; }

    static readonly Dictionary<string, SkinPart> Known = new[]
    {
        (SkinPartForm.Ear, EarParts.All),
        (SkinPartForm.Back, BackParts.All),
        (SkinPartForm.Ear, HeroParts.All),
        (SkinPartForm.Face, MarkingParts.All),
        (SkinPartForm.Face, FaceParts.All),
        (SkinPartForm.Hat, HatParts.All),
        (SkinPartForm.Belt, ClothingParts.All),
        (SkinPartForm.Hat, CostumeParts.All),
    }
        .SelectMany(kind => kind.All.Select(part => part with { Form = part.Form ?? kind.Item1 }))
        .ToDictionary(part => part.Name);

    public static SkinPart Find(string name) =>
        Known.GetValueOrDefault(name)
        ?? throw new InvalidDataException($"No part of a skin is called '{name}'");

    public static SkinPart MakeBehind(
        Action<SkinPen> draw,
        Colour? colour = null,
        float height = 0,
        SkinPartForm? form = null,
        CrownPlacement? crown = null
    ) => Make(SkinLayer.Behind, draw, colour, height, form) with { Crown = crown };

    public static SkinPart MakeMarking(
        Action<SkinPen> draw,
        Colour? colour = null,
        SkinPartForm? form = null
    ) => Make(SkinLayer.Markings, draw, colour, height: 0, form);

    public static SkinPart MakeFront(
        Action<SkinPen> draw,
        Colour? colour = null,
        float height = 0,
        SkinPartForm? form = null,
        CrownPlacement? crown = null
    ) => Make(SkinLayer.Front, draw, colour, height, form) with { Crown = crown };

    /// <summary>A part is called like the method that draws it.</summary>
    static SkinPart Make(
        SkinLayer layer,
        Action<SkinPen> draw,
        Colour? colour,
        float height,
        SkinPartForm? form
    ) => new(draw.Method.Name, layer, colour, draw) { Height = height, Form = form };
}
