namespace Tolva2.Skins;

/// <summary>Where a skin part is drawn, from back to front.</summary>
public enum SkinLayer
{
    /// <summary>Behind the cube, so that only what sticks out is visible.</summary>
    Behind,

    /// <summary>Painted on the face. The eyes are drawn over it.</summary>
    Markings,

    /// <summary>In front of the cube and its eyes.</summary>
    Front,
}

/// <summary>
/// Something that a character's cube wears, such as ears, a hat or a smile. Skins and outfits refer to it by name.
/// </summary>
/// <param name="DefaultColour">Colour of the part if a skin sets none, or null for the colour of the cube.</param>
sealed record SkinPart(
    string Name,
    SkinLayer Layer,
    Colour? DefaultColour,
    Action<SkinPartPainter> Draw
)
{
    /// <summary>How far the part reaches above the cube, which is 70 wide. 0 if it hardly does.</summary>
    public float Height { get; init; }

    /// <summary>Place for a crown, or null if it can be in the middle, on top of the head or hat.</summary>
    public CrownPlacement? Crown { get; init; }

    /// <summary>
    /// How the part looks in 3D. Parts that set nothing get the default of their list, so this is not null after
    /// <see cref="Find"/>.
    /// </summary>
    public SkinPartMeshOptions? MeshOptions { get; init; }

    static readonly Dictionary<string, SkinPart> PartsByName = new[]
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
        PartsByName.GetValueOrDefault(name)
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

    /// <summary>Makes a part that has the name of the method that draws it.</summary>
    static SkinPart Make(
        SkinLayer layer,
        Action<SkinPartPainter> draw,
        Colour? colour,
        float height,
        SkinPartMeshOptions? meshOptions
    ) => new(draw.Method.Name, layer, colour, draw) { Height = height, MeshOptions = meshOptions };
}
