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
/// <param name="DefaultColour">Where the table gives none; without this one it is the colour of the cube.</param>
sealed record SkinPart(
    string Name,
    SkinLayer Layer,
    Colour? DefaultColour,
    Action<SkinPartPainter> Draw
)
{
    /// <summary>How far it reaches above the cube, where that is much; the cube itself is 70 wide.</summary>
    public float Height { get; init; }

    /// <summary>Of a crown, where this is in its usual place.</summary>
    public CrownPlacement? Crown { get; init; }

    /// <summary>Its shape on a figure that turns; without this one that of its kind.</summary>
    public SkinPartMeshOptions? MeshOptions { get; init; }

    static readonly Dictionary<string, SkinPart> Known = new[]
    {
        (SkinPartMeshOptions.Ear, EarParts.All),
        (SkinPartMeshOptions.Back, BackParts.All),
        (SkinPartMeshOptions.Ear, HeroParts.All),
        (SkinPartMeshOptions.Face, MarkingParts.All),
        (SkinPartMeshOptions.Face, FaceParts.All),
        (SkinPartMeshOptions.Hat, HatParts.All),
        (SkinPartMeshOptions.Belt, ClothingParts.All),
        (SkinPartMeshOptions.Hat, CostumeParts.All),
    }
        .SelectMany(kind =>
            kind.All.Select(part => part with { MeshOptions = part.MeshOptions ?? kind.Item1 })
        )
        .ToDictionary(part => part.Name);

    public static SkinPart Find(string name) =>
        Known.GetValueOrDefault(name)
        ?? throw new InvalidDataException($"No part of a skin is called '{name}'");

    public static SkinPart MakePartBehindBody(
        Action<SkinPartPainter> draw,
        Colour? colour = null,
        float height = 0,
        SkinPartMeshOptions? meshOptions = null,
        CrownPlacement? crown = null
    ) => Make(SkinLayer.Behind, draw, colour, height, meshOptions) with { Crown = crown };

    public static SkinPart MakeMarking(
        Action<SkinPartPainter> draw,
        Colour? colour = null,
        SkinPartMeshOptions? meshOptions = null
    ) => Make(SkinLayer.Markings, draw, colour, height: 0, meshOptions);

    public static SkinPart MakePartInFrontOfBody(
        Action<SkinPartPainter> draw,
        Colour? colour = null,
        float height = 0,
        SkinPartMeshOptions? meshOptions = null,
        CrownPlacement? crown = null
    ) => Make(SkinLayer.Front, draw, colour, height, meshOptions) with { Crown = crown };

    /// <summary>A part is called like the method that draws it.</summary>
    static SkinPart Make(
        SkinLayer layer,
        Action<SkinPartPainter> draw,
        Colour? colour,
        float height,
        SkinPartMeshOptions? meshOptions
    ) => new(draw.Method.Name, layer, colour, draw) { Height = height, MeshOptions = meshOptions };
}
